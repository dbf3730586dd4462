// A window that a control of others fills, and that hears its events.
#pragma once

#include <memory>

#include "platform/hosting/control_events.h"
#include "platform/hosting/hosted_control.h"
#include "platform/window/timer.h"
#include "platform/window/window.h"

// The control is there from the beginning; it gets a window when it is shown for the first time, and stays as it is
// when that window ends with its parent.
class CWindowEventContainer : public CUnkWindowImpl, protected IControlHolder {
public:
    CWindowEventContainer(const CWindowClass& kind, const std::wstring& identifier, const std::wstring& license);
    ~CWindowEventContainer() override;
    // Deletes it, or lets it go on without a window in sight until the event that the control is in is over: few
    // controls expect their end there.
    static void End(CWindowEventContainer* container);

    ComPtr<IDispatch> GetControl() const;                             // null when it couldn't be made
    HWND GetControlWindow() const { return m_control->GetWindow(); }  // null while it isn't active
    // The style counts when its window is made.
    bool ShowIn(HWND parent, const RECT& place, DWORD style = WS_CHILD | WS_CLIPSIBLINGS | WS_CLIPCHILDREN);
    void Move(const RECT& place);
    void Hide(HWND parent);  // which keeps the window
    void ReturnFocus();      // to the parent, before it is hidden: nobody would have the keys
    void TakeFocus() { m_control->TakeFocus(); }
    bool TakeKey(MSG& message) { return m_control->TakeKey(message); }

protected:
    virtual void OnEvent(const CMethodInformation& event, DISPPARAMS& arguments) = 0;
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    const CWindowClass& m_kind;
    std::unique_ptr<CHostedControl> m_control;
    ComPtr<CControlSinkImpl> m_sink;
    CTimer m_ending{[this] { End(this); }};
};
