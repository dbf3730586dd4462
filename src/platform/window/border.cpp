#include "platform/window/border.h"

#include <algorithm>

#include "typelib/ovtrovel.h"

void ShowBorder(HWND window, long appearance) {
    LONG_PTR style = GetWindowLongPtrW(window, GWL_STYLE) & ~WS_BORDER;
    LONG_PTR exStyle = GetWindowLongPtrW(window, GWL_EXSTYLE) & ~(WS_EX_CLIENTEDGE | WS_EX_DLGMODALFRAME);
    if (appearance == Flat) style |= WS_BORDER;
    if (appearance == Sunken) exStyle |= WS_EX_CLIENTEDGE;
    if (appearance == Raised) exStyle |= WS_EX_DLGMODALFRAME;
    SetWindowLongPtrW(window, GWL_STYLE, style);
    SetWindowLongPtrW(window, GWL_EXSTYLE, exStyle);
    SetWindowPos(window, nullptr, 0, 0, 0, 0,
                 SWP_NOMOVE | SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE | SWP_FRAMECHANGED);
}

std::optional<LRESULT> AnswerForBorder(HWND window, long appearance, UINT message, WPARAM wParam, LPARAM lParam) {
    if (appearance != Etched && appearance != Bump) return std::nullopt;
    if (message == WM_NCCALCSIZE) {
        constexpr int Thickness = 2;
        RECT& rect = *reinterpret_cast<RECT*>(lParam);  // also the first member of NCCALCSIZE_PARAMS
        rect = {rect.left + Thickness, rect.top + Thickness, std::max(rect.left + Thickness, rect.right - Thickness),
                std::max(rect.top + Thickness, rect.bottom - Thickness)};
        return wParam ? WVR_REDRAW : 0;
    }
    if (message != WM_NCPAINT) return std::nullopt;
    RECT rect;
    GetWindowRect(window, &rect);
    OffsetRect(&rect, -rect.left, -rect.top);
    if (const HDC dc = GetWindowDC(window)) {
        DrawEdge(dc, &rect, appearance == Etched ? EDGE_ETCHED : EDGE_BUMP, BF_RECT);
        ReleaseDC(window, dc);
    }
    return 0;
}

RECT PaintBorder(HDC dc, RECT rect, long appearance) {
    const auto frame = [&](int colour) {
        FrameRect(dc, &rect, GetSysColorBrush(colour));
        InflateRect(&rect, -1, -1);
    };
    if (appearance == Flat) frame(COLOR_WINDOWFRAME);
    if (appearance == Sunken) DrawEdge(dc, &rect, EDGE_SUNKEN, BF_RECT | BF_ADJUST);
    if (appearance == Etched) DrawEdge(dc, &rect, EDGE_ETCHED, BF_RECT | BF_ADJUST);
    if (appearance == Bump) DrawEdge(dc, &rect, EDGE_BUMP, BF_RECT | BF_ADJUST);
    if (appearance == Raised) {
        DrawEdge(dc, &rect, EDGE_RAISED, BF_RECT | BF_ADJUST);
        frame(COLOR_3DFACE);
    }
    return rect;
}
