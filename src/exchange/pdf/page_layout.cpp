/*
 * Cuts a picture into a grid of parts, one for each page, and places them on the paper. The
 * constructor turns the paper if need be, then finds the step between pages and the columns and
 * rows; where it returns early, Count stays 0. PartOn and PlaceOn need a page below Count, as they
 * divide by the rows.
 */
#include "exchange/pdf/page_layout.h"

#include <algorithm>

namespace PDF {

namespace {

constexpr int MostPages = 50'000;

int PixelsOn(const CPDFUnit& printable, int picture) {
    // The smaller one is taken before the cast, so that huge paper can't overflow the int.
    return static_cast<int>(std::min<double>(printable.Pixels(), picture));
}

// Rounds up: 1000 pixels in steps of 400 take 3 pages, 800 take 2.
int PagesFor(int picture, int step) { return (picture - 1) / step + 1; }

}  // namespace

CPageLayout::CPageLayout(SIZE picture, const CPDFPaper& paper, Pages pages)
    : m_picture(picture), m_paper(paper), m_printable(paper.GetPrintableSize()), m_isFitted(pages == Pages::Fitted) {
    if (picture.cx <= 0 || picture.cy <= 0 || !m_printable.IsValid()) return;
    const bool isPaperUpright = m_printable.height.Pixels() > m_printable.width.Pixels();
    if (isPaperUpright != (picture.cx < picture.cy)) {
        m_paper.Rotate();
        m_printable = m_paper.GetPrintableSize();
    }
    m_step =
        m_isFitted ? picture : SIZE{PixelsOn(m_printable.width, picture.cx), PixelsOn(m_printable.height, picture.cy)};
    if (!m_step.cx || !m_step.cy) return;
    const int columns = PagesFor(picture.cx, m_step.cx), rows = PagesFor(picture.cy, m_step.cy);
    // Dividing avoids the overflow that columns * rows could have.
    if (columns > MostPages / rows) return;
    m_columns = columns;
    m_rows = rows;
}

RECT CPageLayout::PartOn(int page) const {
    // With 3 rows, page 4 is in column 1 and row 1.
    const LONG left = page / m_rows * m_step.cx, top = page % m_rows * m_step.cy;
    return {left, top, std::min(left + m_step.cx, m_picture.cx), std::min(top + m_step.cy, m_picture.cy)};
}

ImagePlace CPageLayout::PlaceOn(int page) const {
    const RECT part = PartOn(page);
    const double pixelsWide = part.right - part.left, pixelsHigh = part.bottom - part.top;
    double width = CPDFUnit(pixelsWide, Unit::Pixel).Points(), height = CPDFUnit(pixelsHigh, Unit::Pixel).Points();
    if (m_isFitted) {
        const double scale =
            std::min(m_printable.width.Points() / pixelsWide, m_printable.height.Points() / pixelsHigh);
        width = pixelsWide * scale;
        height = pixelsHigh * scale;
    }
    // PDF counts upwards from the lower edge, so the height is subtracted to hang the image from
    // the top margin.
    const double bottom = m_paper.size.height.Points() - m_paper.margins.top.Points() - height;
    // What is thinner than a point would vanish.
    return {static_cast<int>(m_paper.margins.left.Points()), static_cast<int>(bottom),
            std::max(1, static_cast<int>(width)), std::max(1, static_cast<int>(height))};
}

}  // namespace PDF
