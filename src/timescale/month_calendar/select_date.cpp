/*
 * Runs the calendar as a popup with a message loop of its own, which lasts as long as the window.
 * A pick destroys the window through onPicked, and so do a key, a click elsewhere or a change of
 * focus or foreground; m_isChosen tells the two apart.
 */
#include "timescale/month_calendar/select_date.h"

#include "platform/dpi.h"
#include "platform/drawing/gdi.h"
#include "platform/tooltip/placement.h"
#include "platform/window/message_pump.h"

CSelectDate::CSelectDate(ILook& look, IInput& input) : CCalendarWindow(look, input), m_input(input) {
    Frame().SetBorders({.outer = LTGRAY_BRUSH, .hasShadow = true});
    onPicked = [this](PickedBy) {
        m_isChosen = true;
        DestroyWindow();
    };
}

bool CSelectDate::TrackPopup(HWND owner, POINT topRight) {
    constexpr int Room = 8, Any = 100;
    const SIZE month = GetSizeOfOneMonth(), inside = Frame().GetClientSize(Any, Any);
    // The frame is asked what it leaves of a 100 by 100 window; the difference is its borders. If
    // 96 remain, 4 are added.
    const SIZE size = {month.cx + DPIScaleX(Room) + Any - inside.cx, month.cy + DPIScaleY(Room) + Any - inside.cy};
    const RECT wanted = {topRight.x - size.cx, topRight.y, topRight.x, topRight.y + size.cy};
    m_isChosen = false;
    if (!Create(owner, KeepWithin(wanted, WorkAreaAt(topRight)), WS_POPUP, WS_EX_TOPMOST | WS_EX_TOOLWINDOW))
        return false;
    SetWindowPos(GetWindow(), HWND_TOPMOST, 0, 0, 0, 0,
                 SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE | SWP_FRAMECHANGED | SWP_SHOWWINDOW);

    const HWND focus = GetFocus(), foreground = GetForegroundWindow();
    CMessagePump pump(GetWindow(), m_input);
    for (MSG message; GetWindow();) {
        const Pumped pumped = pump.Next(message, INFINITE);
        const bool hasLeft = GetFocus() != focus || GetForegroundWindow() != foreground;
        // A message that closes the popup is not dispatched, so the click or key has no further
        // effect.
        if (pumped == Pumped::Ended || hasLeft || (pumped == Pumped::Message && ClosesIt(message))) {
            DestroyWindow();
        } else if (pumped == Pumped::Message) {
            Dispatch(message);
        }
    }
    return m_isChosen;
}

bool CSelectDate::ClosesIt(const MSG& message) const {
    switch (message.message) {
        case WM_KEYDOWN:
        case WM_SYSKEYDOWN:
            return true;
        case WM_LBUTTONDOWN:
        case WM_LBUTTONDBLCLK:
        case WM_RBUTTONDOWN:
        case WM_RBUTTONDBLCLK:
        case WM_MBUTTONDOWN:
        case WM_MBUTTONDBLCLK:
        case WM_NCLBUTTONDOWN:
        case WM_NCRBUTTONDOWN:
            // Clicks on the calendar itself go through to it.
            return message.hwnd != GetWindow();
    }
    return false;
}

std::optional<LRESULT> CSelectDate::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    // Activation by a click would change focus or foreground, and the loop in TrackPopup would
    // close the calendar before a day is picked.
    if (message == WM_MOUSEACTIVATE) return MA_NOACTIVATE;
    return CCalendarWindow::ProcessWindowMessage(message, wParam, lParam);
}
