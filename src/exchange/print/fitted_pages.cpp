/*
 * Plays one recorded picture onto page after page, each time shifted so that another cell of the
 * grid falls onto the page.
 */
#include "exchange/print/fitted_pages.h"

#include <cmath>

#include "exchange/pictures/view_picture.h"
#include "platform/drawing/gdi.h"

CFittedPages::CFittedPages(IViewPicture& view, const PageGrid& grid)
    : m_picture(view), m_size(view.Size()), m_grid(grid) {}

bool CFittedPages::DrawNext(HDC dc, const RECT& page) {
    const int column = m_next % m_grid.columns, row = m_next / m_grid.columns;
    // With 2 columns, m_next = 3 is column 1 of row 1: the picture begins one page width to the
    // left of this page and one page height above it.
    const POINT corner = {page.left - column * Width(page), page.top - row * Height(page)};
    m_picture.Play(dc, {corner.x, corner.y, corner.x + std::lround(m_size.cx * m_grid.scale),
                        corner.y + std::lround(m_size.cy * m_grid.scale)});
    return ++m_next < m_grid.columns * m_grid.rows;
}
