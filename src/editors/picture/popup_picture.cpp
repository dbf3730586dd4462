#include "editors/picture/popup_picture.h"

#include "editors/cell_editor.h"
#include "model/editor/editor_settings.h"
#include "platform/drawing/colour.h"
#include "platform/window/window_paint.h"

HWND CPictureWindow::Open(HWND frame, long) {
    static const CWindowClass picture({.name = L"Kimbaret.Trovel.Picture"});
    Create(picture, frame, {}, WS_CHILD | WS_VISIBLE);
    return GetWindow();
}

void CPictureWindow::Show(const VARIANT& value) {
    m_picture = CPictureValue(value);
    const long width = m_host.Editor().Settings().dropDownMinWidth;
    const SIZE size = m_picture.GetExtent({width, width});
    MoveWindow(GetWindow(), 0, 0, size.cx, size.cy, TRUE);
}

std::optional<LRESULT> CPictureWindow::ProcessWindowMessage(UINT message, WPARAM, LPARAM) {
    if (message == WM_ERASEBKGND) return 1;
    if (message != WM_PAINT) return std::nullopt;
    constexpr int Margin = 2;
    const CWindowPaint paint(GetWindow());
    FillSolid(paint, paint.Client(), GetSysColor(COLOR_WINDOW));
    RECT inner = paint.Client();
    InflateRect(&inner, -Margin, -Margin);
    m_picture.Draw(paint, inner);
    return 0;
}
