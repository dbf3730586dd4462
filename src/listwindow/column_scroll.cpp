#include "listwindow/column_scroll.h"

#include <algorithm>
#include <numeric>

long CColumnScroll::EdgeAt(long position) const {
    long edge = 0;
    for (const long width : m_widths) {
        if (edge + width > position) return edge;
        edge += width;
    }
    return edge;
}

long CColumnScroll::EdgeAfter(long position) const {
    long edge = 0;
    for (const long width : m_widths) {
        if (edge > position) break;
        edge += width;
    }
    return edge;
}

long CColumnScroll::PositionToShow(const ColumnSlice& slice, long position, long view, bool byColumns) const {
    const auto place = m_widths.begin() + static_cast<ptrdiff_t>(std::min(slice.column, m_widths.size()));
    if (place == m_widths.end()) return position;
    const long start = std::accumulate(m_widths.begin(), place, 0L);
    const long left = start + slice.left, right = start + std::min(slice.right, *place);
    if (left >= position && right <= position + view) return position;
    if (left < position) return left;
    const long least = std::min(left, std::max(right - view, 0L));
    return byColumns && EdgeAt(least) != least ? EdgeAfter(least) : least;
}
