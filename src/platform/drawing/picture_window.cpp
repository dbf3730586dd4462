/*
 * A child window that shows one value, either a picture or an OLE object, on the window colour.
 * SetValue copies the value, finds out which of the two it is and asks for a repaint; WM_PAINT
 * then draws it inside a small margin.
 */
#include "platform/drawing/picture_window.h"

#include <ole2.h>

#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/picture.h"
#include "platform/window/window_paint.h"

bool CPictureWindow::Create(HWND parent, const RECT& rect) {
    static const CWindowClass kind({.name = L"Kimbaret.Trovel.Picture"});
    return CUnkWindowImpl::Create(kind, parent, rect, WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS | WS_CLIPCHILDREN);
}

void CPictureWindow::SetValue(const VARIANT& value) {
    m_value = CVariant(value);
    // Both are cleared first, since DrawValue prefers the picture and would go on showing an old
    // one over a new object.
    m_picture.Reset();
    m_object.Reset();
    if (m_value.Type() == VT_DISPATCH && m_value.Get().pdispVal) {
        m_value.Get().pdispVal->QueryInterface(IID_PPV_ARGS(&m_picture));
    } else {
        m_object = CreateStoredObject(m_value);
    }
    // The value may be set before Create. InvalidateRect with a null window would repaint the
    // windows of the whole desktop.
    if (GetWindow()) InvalidateRect(GetWindow(), nullptr, TRUE);
}

SIZE CPictureWindow::GetPictureExtent(SIZE given) const {
    constexpr int IconWidth = 32;
    if (!m_picture) return given;
    SHORT type = PICTYPE_NONE;
    m_picture->get_Type(&type);
    if (type == PICTYPE_ICON) given.cx = IconWidth;
    const SIZE size = PictureSize(m_picture.Get());
    // A width of 0 would divide by zero, so the given height stays then.
    if (size.cx > 0) given.cy = given.cx * size.cy / size.cx;
    return given;
}

std::optional<LRESULT> CPictureWindow::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
        case WM_ERASEBKGND:
            // Claims the background as erased: OnPaint fills the whole client area, and erasing it
            // before would flicker.
            return 1;
        case WM_PAINT:
            OnPaint();
            return 0;
    }
    return CUnkWindowImpl::ProcessWindowMessage(message, wParam, lParam);
}

void CPictureWindow::DrawValue(HDC dc, const RECT& rect) const {
    if (m_picture) {
        RenderPicture(dc, rect, m_picture.Get());
    } else if (m_object) {
        OleDraw(m_object.Get(), DVASPECT_CONTENT, dc, &rect);
    }
}

void CPictureWindow::OnPaint() {
    constexpr int Margin = 2;
    const CWindowPaint paint(GetWindow());
    FillSolid(paint, paint.Client(), GetSysColor(COLOR_WINDOW));
    RECT inner = paint.Client();
    // Negative amounts shrink the rectangle: 100 by 60 leaves 96 by 56 for the value.
    InflateRect(&inner, -Margin, -Margin);
    DrawValue(paint, inner);
}
