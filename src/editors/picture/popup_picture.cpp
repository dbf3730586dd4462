#include "editors/picture/popup_picture.h"

#include "editors/cell_editor.h"
#include "model/editor/editor_settings.h"
#include "platform/drawing/colour.h"

HWND CPictureWindow::Open(HWND frame, long) {
    static const CWindowClass picture({.name = L"Kimbaret.Trovel.Picture"});
    Create(picture, frame, {}, WS_CHILD | WS_VISIBLE);
    return GetWindow();
}

void CPictureWindow::Show(const VARIANT& value) {
    m_picture = CPictureValue(value, m_host.Editor().OriginOfTexts());
    const long width = m_host.Editor().Settings().dropDownMinWidth;
    const SIZE size = m_picture.GetExtent({width, width});
    MoveWindow(GetWindow(), 0, 0, size.cx, size.cy, TRUE);
}

void CPictureWindow::Paint(HDC dc, const RECT& client) {
    constexpr int Margin = 2;
    FillSolid(dc, client, GetSysColor(COLOR_WINDOW));
    RECT inner = client;
    InflateRect(&inner, -Margin, -Margin);
    m_picture.Draw(dc, inner);
}
