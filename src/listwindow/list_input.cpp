/*
 * Sorts the mouse and key messages of the list window into acts on its header, bars and rows and
 * events for the host. A press is noted in m_pressed and used up by the next release, which
 * decides whether there was a click. Host handlers may destroy the window, so the mouse methods
 * hold a CWindowWatch and ask it before they go on.
 */
#include "listwindow/list_input.h"

#include <utility>

#include "listwindow/list_band.h"
#include "listwindow/list_window.h"
#include "listwindow/row_press.h"

void CListInput::OnMouse(UINT message, POINT point) {
    switch (message) {
        case WM_MOUSEMOVE:
            m_list.Header().OnMouseMove(point);
            return m_notifications.OnMouseMove(point);
        case WM_LBUTTONDOWN:
            return OnButtonDown(LeftButton, point);
        case WM_RBUTTONDOWN:
            return OnButtonDown(RightButton, point);
        case WM_MBUTTONDOWN:
            return OnButtonDown(MiddleButton, point);
        case WM_LBUTTONUP:
            return OnButtonUp(LeftButton, point);
        case WM_RBUTTONUP:
            return OnButtonUp(RightButton, point);
        case WM_MBUTTONUP:
            return OnButtonUp(MiddleButton, point);
        case WM_LBUTTONDBLCLK:
            return OnDoubleClick(point);
    }
}

void CListInput::OnButtonDown(PressedButton button, POINT point) {
    const CWindowWatch window(m_list);
    // Noted before the host is told, so a release that arrives while its handler runs finds the
    // press.
    m_pressed = button;
    m_notifications.OnMouseDown(button, point);
    if (!window.IsGone()) SetFocus(m_list.GetWindow());
    if (!window.IsGone() && button == LeftButton) Press(point);
}

void CListInput::OnButtonUp(PressedButton button, POINT point) {
    const CWindowWatch window(m_list);
    RECT client;
    GetClientRect(m_list.GetWindow(), &client);
    // Settled before OnMouseUp, whose handler may change everything. Any release empties
    // m_pressed, even one that doesn't match: left down, right down, left up is no click.
    const bool isClick = std::exchange(m_pressed, {}) == button && PtInRect(&client, point);
    m_notifications.OnMouseUp(button, point);
    if (!isClick || window.IsGone()) return;
    if (button == LeftButton) m_notifications.OnClick();
    if (button == RightButton) m_notifications.OnRClick();
}

// Windows sends this in place of the second button-down, so m_pressed stays empty and the release
// after it makes no second OnClick. The sort bar still gets it as a press, or every other quick
// click there would be lost.
void CListInput::OnDoubleClick(POINT point) {
    const CWindowWatch window(m_list);
    const ListAreas areas = m_list.Layout().Areas();
    if (PtInRect(&areas.header, point)) m_list.Header().OnDoubleClick(point);
    if (PtInRect(&areas.sortBar, point)) Press(point);
    if (!window.IsGone()) m_notifications.OnDblClick(point);
}

void CListInput::Press(POINT point) {
    CListLayout& layout = m_list.Layout();
    const ListAreas areas = layout.Areas();
    const std::pair<IListBand*, RECT> bands[] = {{layout.parts.header, areas.header},
                                                 {layout.parts.sortBar, areas.sortBar},
                                                 {layout.parts.filterBar, areas.filterBar}};
    // The first band under the point takes the press; an absent band is null and is passed over.
    // Only then are the rows tried.
    for (const auto& [band, rect] : bands) {
        if (band && PtInRect(&rect, point)) return band->OnLButtonDown(point, rect, layout.Columns());
    }
    const HitInfo hit = m_list.HitTest(point);
    if (hit.item) PressRow(m_list.Model().items, hit);
}

bool CListInput::OnKey(UINT message, WPARAM key) {
    short told = static_cast<short>(key);
    switch (message) {
        case WM_KEYDOWN:
        case WM_SYSKEYDOWN:
            m_notifications.OnKeyDown(told);
            // Keys pressed with Alt go on to the system, which needs them for menus and Alt+F4.
            return message == WM_KEYDOWN;
        case WM_KEYUP:
        case WM_SYSKEYUP:
            m_notifications.OnKeyUp(told);
            return message == WM_KEYUP;
        case WM_CHAR:
            m_notifications.OnKeyPress(told);
            return true;
    }
    return false;
}
