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

long CColumnScroll::PositionToShow(size_t column, long position, long view, bool byColumns) const {
    const auto place = m_widths.begin() + static_cast<ptrdiff_t>(std::min(column, m_widths.size()));
    if (place == m_widths.end()) return position;
    const long left = std::accumulate(m_widths.begin(), place, 0L), right = left + *place;
    if (left >= position && right <= position + view) return position;
    if (left < position) return left;
    const long least = std::min(left, std::max(right - view, 0L));
    return byColumns && EdgeAt(least) != least ? EdgeAfter(least) : least;
}
