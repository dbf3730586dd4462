#include "listwindow/header/resize_line.h"

#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/window/map_rect.h"

static void DrawDots(HDC dc, const RECT& rect) {
    constexpr long Dot = 2;
    for (long y = rect.top; y < rect.bottom; y += 2 * Dot) FillSolid(dc, {rect.left, y, rect.right, y + Dot}, 0);
}

CResizeLine::CResizeLine(HWND list, const RECT& rows, long beginning)
    : m_list(list), m_rows(rows), m_edge(list, DrawDots), m_beginning(list, track::SolidColour(0)) {
    if (beginning > rows.left) Show(m_beginning, beginning - 1);
}

void CResizeLine::ShowEdge(long x) { Show(m_edge, x - 1); }

void CResizeLine::Show(track::CDragWidget& line, long x) {
    if (x < m_rows.left || x >= m_rows.right) return line.Hide();
    line.ShowAt(OnScreen(m_list, {x, m_rows.top, x + 1, m_rows.bottom}));
}
