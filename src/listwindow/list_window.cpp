#include "listwindow/list_window.h"

#include <utility>

#include "platform/window/messages.h"

bool CWindowList::Open(HWND parent, const RECT& place) {
    static const CWindowClass kind({.name = L"TrovelList", .style = CS_DBLCLKS});
    if (!Create(kind, parent, place, WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS | WS_CLIPCHILDREN)) return false;
    m_refresh.SetWindow(GetWindow());
    return true;
}

void CWindowList::Draw(HDC dc, const RECT& bounds) { FillRect(dc, &bounds, GetSysColorBrush(COLOR_WINDOW)); }

std::optional<LRESULT> CWindowList::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
        case WM_PAINT:
            OnPaint();
            return 0;
        case WM_ERASEBKGND:
            return 1;
        case WM_GETDLGCODE:
            return DLGC_WANTARROWS | DLGC_WANTCHARS;
        case WM_SETFOCUS:
            m_notifications.OnFocus(true);
            return 0;
        case WM_KILLFOCUS:
            m_notifications.OnFocus(false);
            return 0;
        case WM_DESTROY:
            m_refresh.SetWindow(nullptr);
            return std::nullopt;
    }
    if (message >= WM_MOUSEFIRST && message <= WM_MBUTTONDBLCLK) return OnMouse(message, PointFromParam(lParam));
    if (message >= WM_KEYFIRST && message <= WM_SYSKEYUP) return OnKey(message, wParam, lParam);
    if (message == message::Refresh) {
        InvalidateRect(GetWindow(), nullptr, FALSE);
        return 0;
    }
    return std::nullopt;
}

std::optional<LRESULT> CWindowList::OnMouse(UINT message, POINT point) {
    const CWindowWatch window(*this);
    auto press = [&](MouseButton button) {
        m_pressed = button;
        m_notifications.OnMouseDown(button, point);
        if (!window.IsGone()) SetFocus(GetWindow());
    };
    auto release = [&](MouseButton button, void (IListNotifications::*click)()) {
        RECT client;
        GetClientRect(GetWindow(), &client);
        const bool isClick = std::exchange(m_pressed, {}) == button && PtInRect(&client, point);
        m_notifications.OnMouseUp(button, point);
        if (isClick && click && !window.IsGone()) (m_notifications.*click)();
    };
    switch (message) {
        case WM_MOUSEMOVE:
            m_notifications.OnMouseMove(point);
            break;
        case WM_LBUTTONDOWN:
            press(LeftButton);
            break;
        case WM_RBUTTONDOWN:
            press(RightButton);
            break;
        case WM_MBUTTONDOWN:
            press(MiddleButton);
            break;
        case WM_LBUTTONUP:
            release(LeftButton, &IListNotifications::OnClick);
            break;
        case WM_RBUTTONUP:
            release(RightButton, &IListNotifications::OnRClick);
            break;
        case WM_MBUTTONUP:
            release(MiddleButton, nullptr);
            break;
        case WM_LBUTTONDBLCLK:
            m_notifications.OnDblClick(point);
            break;
    }
    return 0;
}

std::optional<LRESULT> CWindowList::OnKey(UINT message, WPARAM wParam, LPARAM lParam) {
    short key = static_cast<short>(wParam);
    switch (message) {
        case WM_KEYDOWN:
            m_notifications.OnKeyDown(key);
            return 0;
        case WM_KEYUP:
            m_notifications.OnKeyUp(key);
            return 0;
        case WM_CHAR:
            m_notifications.OnKeyPress(key);
            return 0;
        case WM_SYSKEYDOWN:
            m_notifications.OnKeyDown(key);
            break;
        case WM_SYSKEYUP:
            m_notifications.OnKeyUp(key);
            break;
    }
    return std::nullopt;
}

void CWindowList::OnPaint() {
    PAINTSTRUCT paint;
    HDC dc = BeginPaint(GetWindow(), &paint);
    RECT client;
    GetClientRect(GetWindow(), &client);
    Draw(dc, client);
    EndPaint(GetWindow(), &paint);
}
