#include "platform/window/painted_window.h"

#include "platform/window/window_paint.h"

std::optional<LRESULT> CPaintedWindow::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    if (message == WM_ERASEBKGND) return 1;
    if (message != WM_PAINT) return CUnkWindowImpl::ProcessWindowMessage(message, wParam, lParam);
    const CWindowPaint paint(GetWindow());
    Paint(paint, paint.Client());
    return 0;
}
