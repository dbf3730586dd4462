/*
 * Shows two buttons, one above the other, and calls m_onStep with 1 or -1, once at the press and
 * then repeatedly while the button is held. The repeating runs in a mouse loop inside OnPress, so
 * that call lasts as long as the loop. m_pressed is the button drawn as pressed; ShowPressed
 * changes it and redraws at once.
 */
#include "editors/steps/spin_window.h"

#include <utility>

#include "appearance/look.h"
#include "appearance/skin/themed_parts.h"
#include "platform/accessibility/accessible.h"
#include "platform/drawing/colour.h"
#include "platform/window/messages.h"
#include "platform/window/mouse_loop.h"

bool CSpinWindow::Open(HWND parent) {
    static const CWindowClass spin({.name = L"Kimbaret.Trovel.Spin"});
    return Create(spin, parent, {}, WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS);
}

RECT CSpinWindow::RectOf(Button button) const {
    RECT rect;
    GetClientRect(GetWindow(), &rect);
    // A height of 21 gives 0 to 10 and 11 to 21: the odd row in the middle belongs to neither
    // button, so that both are equally high.
    const long height = rect.bottom;
    (button == Upper ? rect.bottom : rect.top) = button == Upper ? height / 2 : height / 2 + height % 2;
    return rect;
}

CSpinWindow::Button CSpinWindow::ButtonAt(POINT point) const {
    for (const Button button : {Upper, Lower}) {
        if (const RECT rect = RectOf(button); PtInRect(&rect, point)) return button;
    }
    return None;
}

std::optional<LRESULT> CSpinWindow::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
        case WM_LBUTTONDOWN:
        // The second of two quick presses comes as a double click and has to step too.
        case WM_LBUTTONDBLCLK:
            if (const Button button = ButtonAt(PointFromParam(lParam)); button != None) OnPress(button);
            return 0;
        case WM_GETOBJECT:
            return AnswerScreenReader(wParam, lParam, [this] {
                return MakeWindowElement(*this, L"Steps", [this]() -> std::vector<CElement::Ptr> {
                    return {MakeButton(L"Up", RectOf(Upper)), MakeButton(L"Down", RectOf(Lower))};
                });
            });
    }
    return CPaintedWindow::ProcessWindowMessage(message, wParam, lParam);
}

void CSpinWindow::ShowPressed(Button button) {
    if (std::exchange(m_pressed, button) != button)
        RedrawWindow(GetWindow(), nullptr, nullptr, RDW_INVALIDATE | RDW_UPDATENOW);
}

// The user's profile may hold other times.
void CSpinWindow::OnPress(Button button) {
    const UINT first = GetProfileIntW(L"Kimbaret", L"SpinToStart", 500);
    const UINT next = GetProfileIntW(L"Kimbaret", L"SpinNext", 100);
    const CWindowWatch window(*this);
    // Counted from before the first step, so the time that step takes is part of the wait.
    ULONGLONG due = m_input.Ticks() + first;
    ShowPressed(button);
    m_onStep(button == Upper ? 1 : -1);
    // The step may have destroyed the window, and the loop would then use members that are gone.
    if (window.IsGone()) return;
    const auto step = [&](POINT cursor) {
        ScreenToClient(GetWindow(), &cursor);
        const bool isOver = ButtonAt(cursor) == button;
        ShowPressed(isOver ? button : None);
        const ULONGLONG now = m_input.Ticks();
        // Off the button the steps pause but due stays as it is, so coming back after that time
        // steps at once.
        if (!isOver || now < due || !m_input.IsButtonDown(MouseButton::Primary)) return false;
        // Counted from now and not from due: a step made at 1530 instead of 1500 puts the next at
        // 1630 with the usual 100, and late ones aren't made up in a burst.
        due = now + next;
        m_onStep(button == Upper ? 1 : -1);
        return window.IsGone();
    };
    CaptureMouseLoop({.window = GetWindow(), .step = step}, m_input);
    if (!window.IsGone()) ShowPressed(None);
}

void CSpinWindow::Paint(HDC dc, const RECT& client) {
    FillSolid(dc, client, GetSysColor(COLOR_MENU));
    Draw(dc, Upper);
    Draw(dc, Lower);
}

void CSpinWindow::Draw(HDC dc, Button button) const {
    // The rows go by the value of Button, Upper and then Lower, the columns by not pressed and
    // pressed. None has no row, so it must not be passed here.
    static constexpr struct {
        BackgroundPartEnum background;
        ThemedPart themed;
        UINT classic;
    } Looks[2][2] = {{{ovSpinUpButtonUp, ThemedPart::SpinUp, DFCS_SCROLLUP},
                      {ovSpinUpButtonDown, ThemedPart::SpinUpPressed, DFCS_SCROLLUP | DFCS_PUSHED}},
                     {{ovSpinDownButtonUp, ThemedPart::SpinDown, DFCS_SCROLLDOWN},
                      {ovSpinDownButtonDown, ThemedPart::SpinDownPressed, DFCS_SCROLLDOWN | DFCS_PUSHED}}};
    const auto& look = Looks[button][m_pressed == button];
    RECT rect = RectOf(button);
    // A colour set for this state of the button comes first, then the theme, then the classic
    // frame.
    if (const OLE_COLOR colour = m_look.BackgroundOf(look.background)) {
        DrawColour(m_look.Elements(), colour, dc, rect);
    } else if (!DrawThemedPart(m_look.VisualThemes(), look.themed, dc, rect)) {
        DrawFrameControl(dc, &rect, DFC_SCROLL, look.classic);
    }
}
