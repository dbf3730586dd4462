#include "platform/track/drag_widget.h"

#include "platform/drawing/caption.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"

namespace track {

CDragWidget::CDragWidget(HWND owner, Painter painter, const WidgetLook& look)
    : m_painter(std::move(painter)), m_ground(look.transparentColour.value_or(RGB(255, 255, 255))) {
    static const CWindowClass usual({.name = L"Kimbaret.DragWidget", .style = CS_HREDRAW | CS_VREDRAW});
    // Layered and transparent together: the system looks for what lies below when it looks for a drop target.
    Create(look.kind ? *look.kind : usual, owner, {}, WS_POPUP | WS_DISABLED,
           WS_EX_TOPMOST | WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE | WS_EX_LAYERED | WS_EX_TRANSPARENT);
    SetLayeredWindowAttributes(GetWindow(), m_ground, look.alpha,
                               LWA_ALPHA | (look.transparentColour ? LWA_COLORKEY : 0));
}

void CDragWidget::ShowAt(const RECT& screenRect) {
    if (IsRectEmpty(&screenRect)) return Hide();
    SetWindowPos(GetWindow(), HWND_TOPMOST, screenRect.left, screenRect.top, Width(screenRect), Height(screenRect),
                 SWP_NOACTIVATE | SWP_SHOWWINDOW);
    UpdateWindow(GetWindow());
}

void CDragWidget::Hide() {
    if (IsShown()) ShowWindow(GetWindow(), SW_HIDE);
}

void CDragWidget::Repaint() { RedrawWindow(GetWindow(), nullptr, nullptr, RDW_INVALIDATE | RDW_UPDATENOW); }

void CDragWidget::Paint(HDC dc, const RECT& client) {
    FillSolid(dc, client, m_ground);
    if (m_painter) m_painter(dc, client);
}

Painter SolidColour(COLORREF colour) {
    return [colour](HDC dc, const RECT& rect) { FillSolid(dc, rect, colour); };
}

void DrawWidgetCaption(HDC dc, const RECT& rect, ICaption& caption) {
    constexpr COLORREF FrameColour = RGB(0, 0, 255);
    constexpr COLORREF TextColour = RGB(240, 240, 240);
    constexpr int Padding = 2;
    constexpr int Rounding = 6;
    const CSavedContext saved(dc);
    SelectObject(dc, GetStockObject(DEFAULT_GUI_FONT));
    const SIZE size = caption.Measure(dc, 0);
    if (size.cx == 0 || 2 * Width(rect) <= 3 * size.cx || Height(rect) <= size.cy) return;

    const LONG left = rect.left + (Width(rect) - size.cx) / 2;
    const LONG top = rect.top + (Height(rect) - size.cy) / 2;
    const RECT place = {left, top, left + size.cx, top + size.cy};
    SelectObject(dc, GetStockObject(DC_BRUSH));
    SelectObject(dc, GetStockObject(DC_PEN));
    SetDCBrushColor(dc, FrameColour);
    SetDCPenColor(dc, FrameColour);
    RoundRect(dc, place.left - Padding, place.top - Padding, place.right + Padding, place.bottom + Padding, Rounding,
              Rounding);
    SetBkMode(dc, TRANSPARENT);
    SetTextColor(dc, TextColour);
    caption.Draw(dc, place, DT_LEFT);
}

}  // namespace track
