/*
 * Walks over a view and tells for each page which parts of it go where. The constructor settles
 * whether the list's columns are repeated on each page and where the walk begins. Each CutPage
 * then puts together up to four parts, the header and the rows of both the repeated columns and
 * the rest, and moves m_next on. IsDone speaks of the page that was cut last, so CutPage comes
 * first.
 */
#include "exchange/print/page_cutter.h"

#include <algorithm>
#include <cmath>

#include "exchange/print/paper_view.h"

namespace {

constexpr double LargestShare = 0.75;

// What is larger than the page is cut, so that every page moves on.
template <class Edge>
LONG EndOfPage(LONG from, LONG room, LONG end, Edge edgeBefore) {
    if (end - from <= room) return end;
    const LONG edge = edgeBefore(from + room);
    // From 200 with room for 100, an edge at 280 ends the page there. If the last edge is still at
    // 200, the item is cut at 300, as the walk would otherwise stand still.
    return edge > from ? edge : from + room;
}

}  // namespace

CPageCutter::CPageCutter(const IPaperView& view, double columnsOnEveryPage) : m_view(view) {
    const bool hasChart = view.Size().cx > view.ListWidth();
    if (hasChart && columnsOnEveryPage) {
        const bool isPosition = columnsOnEveryPage < 0;
        // The limit leaves at least a quarter of the page's width to the chart.
        m_shareOfColumns = isPosition ? LargestShare : std::min(columnsOnEveryPage, LargestShare);
        // -3 becomes position 2, counted from 0. The bound keeps huge numbers within the range of
        // int.
        if (isPosition) m_firstColumn = view.ColumnStart(static_cast<int>(std::min(-columnsOnEveryPage - 1, 1e6)));
    }
    // Repeated columns are added to each page separately, so the walk begins at the chart;
    // otherwise it begins at the left edge and cuts the list like the chart. The header is
    // separate in both cases.
    m_next = m_start = {m_shareOfColumns ? view.ListWidth() : 0, view.HeaderHeight()};
}

std::vector<PagePart> CPageCutter::CutPage(SIZE page) {
    const SIZE size = m_view.Size();
    // A header that would fill the page is left out, so that there is room for rows.
    const LONG header = m_view.HeaderHeight() < page.cy ? m_view.HeaderHeight() : 0;
    const LONG share = static_cast<LONG>(page.cx * m_shareOfColumns);
    // Half of a page of 1,000 is 500, but a list of 300 takes only 300 and leaves 700 to the
    // chart. Without a share this is 0, and the parts for the columns are empty and dropped below.
    const LONG columns = std::min<LONG>(share, m_view.ListWidth() - m_firstColumn);
    const LONG firstColumn = m_view.IsRightToLeft() ? m_view.ListWidth() - columns : m_firstColumn;
    const LONG right =
        EndOfPage(m_next.x, std::max(page.cx - columns, 1L), size.cx, [&](LONG end) { return m_view.ColumnEdge(end); });
    const LONG bottom =
        EndOfPage(m_next.y, std::max(page.cy - header, 1L), size.cy, [&](LONG end) { return m_view.RowEdge(end); });

    std::vector<PagePart> parts;
    const auto add = [&](const RECT& part, POINT place) {
        if (!IsRectEmpty(&part)) parts.push_back({part, place});
    };
    add({firstColumn, 0, firstColumn + columns, header}, {0, 0});
    add({m_next.x, 0, right, header}, {columns, 0});
    add({firstColumn, m_next.y, firstColumn + columns, bottom}, {0, header});
    add({m_next.x, m_next.y, right, bottom}, {columns, header});

    // To the right while there is width left, then back to the first x and down to where these
    // rows ended.
    m_next = right < size.cx ? POINT{right, m_next.y} : POINT{m_start.x, bottom};
    m_isDone = m_view.IsOnePage() || (right >= size.cx && bottom >= size.cy);
    return parts;
}
