// A window that shows one control and is its form: it starts, sizes and ends it.
#pragma once

#include "platform/hosting/hosted_control.h"
#include "platform/window/window.h"

class CControlWindow final : public CUnkWindowImpl {
public:
    CControlWindow();
    ~CControlWindow() override;

    IUnknown* Control() const { return m_control.Get(); }
    ComPtr<IDispatch> Automation() const { return m_control.Automation(); }

    // As form designers do: the control loses its window and stays as it is; then it gets a new one.
    void Deactivate();
    void Activate();

    // Within this window's client area events and members count their positions: the control's, or else the form's.
    HWND Inside() const;

    void Resize(int width, int height);
    void MoveTo(POINT inside);  // on the screen, where the control's inside then begins
    void TakeFocus();

    // The active control sees keys before they become messages: true when it used this one.
    bool TakeKey(MSG& message) { return m_control.TakeKey(message); }

private:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;
    LRESULT OnPaint();

    CHostedControl m_control;
};
