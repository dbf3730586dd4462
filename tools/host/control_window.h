// A window that shows one control and is its form: it starts, sizes and ends it.
#pragma once

#include "host/control_site.h"
#include "platform/window/window.h"

class CControlWindow final : public CUnkWindowImpl {
public:
    CControlWindow();
    ~CControlWindow() override;

    IUnknown* Control() const { return m_control.Get(); }
    ComPtr<IDispatch> Automation() const;

    // As form designers do: the control loses its window and stays as it is; then it gets a new one.
    void Deactivate();
    void Activate();

    // Within this window's client area events and members count their positions: the control's, or else the form's.
    HWND Inside() const;

    void Resize(int width, int height);
    void TakeFocus();

    // The active control sees keys before they become messages: true when it used this one.
    bool TakeKey(MSG& message);

private:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;
    LRESULT OnPaint();
    void OnSize();
    HWND ControlWindow() const;

    ComPtr<IUnknown> m_control;
    ComPtr<IOleObject> m_object;
    ComPtr<CControlSite> m_site;
};
