#include "platform/track/auto_scroll.h"

#include <algorithm>

namespace track {
namespace {

RECT VirtualScreen() {
    const int left = GetSystemMetrics(SM_XVIRTUALSCREEN);
    const int top = GetSystemMetrics(SM_YVIRTUALSCREEN);
    return {left, top, left + GetSystemMetrics(SM_CXVIRTUALSCREEN), top + GetSystemMetrics(SM_CYVIRTUALSCREEN)};
}

}  // namespace

unsigned GetOutCode(POINT point, const RECT& rect) {
    if (IsRectEmpty(&rect)) return 0;
    unsigned code = 0;
    if (point.x < rect.left) code |= OutLeft;
    if (point.y < rect.top) code |= OutAbove;
    if (point.x >= rect.right) code |= OutRight;
    if (point.y >= rect.bottom) code |= OutBelow;
    return code;
}

unsigned GetSidesBeyond(HWND window, POINT point, const RECT& part) {
    unsigned sides = GetOutCode(point, part);
    ClientToScreen(window, &point);
    const auto endsAt = [&](LONG x, LONG y) {
        return !MonitorFromPoint({point.x + x, point.y + y}, MONITOR_DEFAULTTONULL);
    };
    if (endsAt(-1, 0)) sides |= OutLeft;
    if (endsAt(1, 0)) sides |= OutRight;
    if (endsAt(0, -1)) sides |= OutAbove;
    if (endsAt(0, 1)) sides |= OutBelow;
    return sides;
}

RECT GetScrollZone(const RECT& window, const RECT& screen, const ScrollSpeed& speed) {
    const LONG room = (speed.steps + 1) * speed.unit;
    return {std::max(window.left, screen.left + room), std::max(window.top, screen.top + room),
            std::min(window.right, screen.right - room), std::min(window.bottom, screen.bottom - room)};
}

DWORD GetScrollDelay(POINT point, const RECT& zone, const ScrollSpeed& speed) {
    const LONG distance =
        std::max({0L, zone.left - point.x, zone.top - point.y, point.x - zone.right, point.y - zone.bottom});
    return speed.stepTime * (speed.steps - std::min<LONG>(distance / speed.unit, speed.steps));
}

bool CAutoScroll::Step(POINT cursor, ULONGLONG now) {
    RECT window = {};
    GetWindowRect(m_window, &window);
    const RECT zone = GetScrollZone(m_settings.within.value_or(window), VirtualScreen(), m_settings.speed);
    const unsigned allowed =
        (m_settings.horizontal ? OutLeft | OutRight : 0u) | (m_settings.vertical ? OutAbove | OutBelow : 0u);
    const unsigned sides = GetOutCode(cursor, zone) & allowed;
    if (sides != m_sides) m_pace = {};
    m_sides = sides;
    // However far away the mouse starts, there is time to see where the scrolling leads.
    const auto pause = [&](int scrolls, ULONGLONG) -> DWORD {
        return scrolls == 1 ? m_settings.speed.stepTime * m_settings.speed.steps
                            : GetScrollDelay(cursor, zone, m_settings.speed);
    };
    if (!sides || !m_pace.Step(now, pause)) return false;
    bool hasScrolled = false;
    if (sides & OutLeft) hasScrolled |= ScrollSideways(SB_LINEUP);
    if (sides & OutAbove) hasScrolled |= ScrollUpDown(SB_LINEUP);
    if (sides & OutRight) hasScrolled |= ScrollSideways(SB_LINEDOWN);
    if (sides & OutBelow) hasScrolled |= ScrollUpDown(SB_LINEDOWN);
    return hasScrolled;
}

bool CAutoScroll::OnKey(WPARAM key) const {
    switch (key) {
        case VK_PRIOR:
            return ScrollUpDown(SB_PAGEUP);
        case VK_NEXT:
            return ScrollUpDown(SB_PAGEDOWN);
        case VK_UP:
            return ScrollUpDown(SB_LINEUP);
        case VK_DOWN:
            return ScrollUpDown(SB_LINEDOWN);
        case VK_LEFT:
            return ScrollSideways(SB_LINEUP);
        case VK_RIGHT:
            return ScrollSideways(SB_LINEDOWN);
    }
    return false;
}

bool CAutoScroll::ScrollSideways(WORD code) const {
    if (!m_settings.horizontal) return false;
    const HWND bar = GetDlgItem(m_window, HorizontalBarIdentifier);
    SendMessageW(m_window, WM_HSCROLL, code, reinterpret_cast<LPARAM>(bar));
    return true;
}

bool CAutoScroll::ScrollUpDown(WORD code) const {
    if (!m_settings.vertical) return false;
    const bool isDown = code == SB_LINEDOWN || code == SB_PAGEDOWN;
    if (m_settings.mayScroll && !m_settings.mayScroll(isDown)) return false;
    const HWND bar = GetDlgItem(m_window, VerticalBarIdentifier);
    SendMessageW(m_window, WM_VSCROLL, code, reinterpret_cast<LPARAM>(bar));
    return true;
}

}  // namespace track
