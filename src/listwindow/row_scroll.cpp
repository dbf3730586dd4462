#include "listwindow/row_scroll.h"

#include <algorithm>
#include <utility>

void CRowScroll::SetView(long height, ScrollEnd end) {
    m_view = std::max(height, 0L);
    m_end = end;
    const long top = std::clamp(m_top, 0L, MaxTop());
    if (top != m_top || (m_offset && m_rows.HeightOf(top) + m_offset <= 0)) m_offset = 0;
    m_top = top;
}

bool CRowScroll::DoAllFit() {
    long height = 0;
    for (long row = 0; height <= m_view; row++) {
        if (row >= m_rows.Count()) return true;  // measuring fires events, whose handlers may remove rows
        height += m_rows.HeightOf(row);
    }
    return false;
}

long CRowScroll::MaxTop() {
    if (m_end == ScrollEnd::FirstRow) return 0;
    const long last = std::max(m_rows.Count() - 1, 0L);
    return m_end == ScrollEnd::LastRow ? last : FirstFitting(last);
}

long CRowScroll::FirstFitting(long last) {
    if (last >= m_rows.Count()) return 0;
    long row = last;
    for (long room = m_view - m_rows.HeightOf(last); row > 0; row--) {
        room -= m_rows.HeightOf(row - 1);
        if (room < 0) break;
    }
    return row;
}

long CRowScroll::CountFitting() {
    long row = m_top;
    for (long room = m_view - m_offset; row < m_rows.Count(); row++) {
        room -= m_rows.HeightOf(row);
        if (room < 0) break;
    }
    return std::max(row - m_top, 1L);
}

long CRowScroll::TopToShow(long row) { return row < m_top ? row : std::max(m_top, FirstFitting(row)); }

void CRowScroll::MoveTo(long row, long offset) {
    m_top = std::clamp(row, 0L, MaxTop());
    m_offset = m_top == row && offset < 0 ? std::max(offset, std::min(1 - m_rows.HeightOf(m_top), 0L)) : 0;
}

bool CRowScroll::Pull(long distance) {
    if (m_end == ScrollEnd::FirstRow) return false;
    const long maxTop = MaxTop();
    m_offset += distance;
    while (m_offset < 0 && m_top < maxTop && m_rows.HeightOf(m_top) + m_offset < 0) {
        m_offset += m_rows.HeightOf(m_top++);
    }
    while (m_offset > 0 && m_top > 0) m_offset -= m_rows.HeightOf(--m_top);
    long least = m_offset;
    if (m_top >= maxTop) {
        least = m_view;
        for (long row = m_top; row < m_rows.Count() && least >= 0; row++) least -= m_rows.HeightOf(row);
    }
    const long reached = std::exchange(m_offset, std::clamp(m_offset, std::min(least, 0L), 0L));
    return m_offset == reached;
}

// The first one with a height from there on; beyond the rows where there is none.
long CRowScroll::FindSeen(long row, long step) {
    while (row >= 0 && row < m_rows.Count() && m_rows.HeightOf(row) <= 0) row += step;
    return row;
}

void CRowScroll::StepRow(bool down) { MoveTo(down ? FindSeen(FindSeen(m_top, 1) + 1, 1) : FindSeen(m_top - 1, -1)); }

void CRowScroll::StepDown(long line) {
    const bool isLast = m_top >= MaxTop();
    if (m_top >= m_rows.Count() || (isLast && m_rows.HeightOf(m_top) + m_offset <= m_view)) return;
    if (m_rows.HeightOf(m_top) + m_offset > line * 3 / 2) {
        m_offset -= line;
    } else if (!isLast) {
        StepRow(true);
    }
}

void CRowScroll::StepUp(long line) {
    if (m_offset < 0) {
        m_offset = std::min(m_offset + line, 0L);
    } else if (m_top > 0) {
        m_top = std::max(FindSeen(m_top - 1, -1), 0L);
        while (m_rows.HeightOf(m_top) + m_offset > line * 3 / 2) m_offset -= line;
    }
}
