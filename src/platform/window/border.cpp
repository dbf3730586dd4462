#include "platform/window/border.h"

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
