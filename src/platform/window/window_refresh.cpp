#include "platform/window/window_refresh.h"

#include <utility>
#include <vector>

#include "platform/window/map_rect.h"
#include "platform/window/messages.h"

namespace {

// Removes what waits of a message for the window, and answers the wParams joined.
WPARAM TakeWaiting(HWND window, UINT message) {
    WPARAM flags = 0;
    std::vector<MSG> ofChildren;  // PeekMessage hands them out too
    MSG waiting;
    while (PeekMessageW(&waiting, window, message, message, PM_REMOVE | PM_NOYIELD)) {
        if (waiting.message == WM_QUIT) {
            PostQuitMessage(static_cast<int>(waiting.wParam));
            break;
        }
        if (waiting.hwnd == window) {
            flags |= waiting.wParam;
        } else {
            ofChildren.push_back(waiting);
        }
    }
    for (const MSG& other : ofChildren) PostMessageW(other.hwnd, other.message, other.wParam, other.lParam);
    return flags;
}

void PostOnce(HWND window, UINT message) {
    if (window) PostMessageW(window, message, TakeWaiting(window, message), 0);
}

}  // namespace

void CWindowLockRefresh::OnRefresh(Refresh what) {
    if (IsRefreshLocked() || !m_window) return;
    WPARAM flags = static_cast<WPARAM>(what);
    if (std::exchange(m_mayWait, true)) flags |= TakeWaiting(m_window, message::Refresh);
    PostMessageW(m_window, message::Refresh, flags, 0);
}

bool CWindowLockRefresh::IsChildVisible(HWND child) const {
    const auto pending = m_shows.find(child);
    return pending != m_shows.end() ? pending->second : (GetWindowLongPtrW(child, GWL_STYLE) & WS_VISIBLE) != 0;
}

RECT CWindowLockRefresh::GetChildRect(HWND child) const {
    const auto pending = m_moves.find(child);
    return pending == m_moves.end() ? PlaceInParent(child) : pending->second;
}

void CWindowLockRefresh::ShowChild(HWND child, bool show) {
    if (IsChildVisible(child) == show) return;
    m_shows[child] = show;
    PostOnce(m_window, message::ApplyShowChildren);
}

void CWindowLockRefresh::MoveChild(HWND child, const RECT& rect) {
    const RECT current = GetChildRect(child);
    if (EqualRect(&current, &rect)) return;
    m_moves[child] = rect;
    PostOnce(m_window, message::ApplyMoveChildren);
}

// Both take the changes first: a child that is shown or moved may ask for more.
void CWindowLockRefresh::ApplyShowChildren() {
    for (const auto& [child, show] : std::exchange(m_shows, {})) ShowWindow(child, show ? SW_SHOW : SW_HIDE);
}

void CWindowLockRefresh::ApplyMoveChildren() {
    for (const auto& [child, rect] : std::exchange(m_moves, {})) {
        MoveWindow(child, rect.left, rect.top, rect.right - rect.left, rect.bottom - rect.top, TRUE);
    }
}
