/*
 * Stacks rows from top to bottom within an area and answers which row lies at a height or where an
 * item stands. The factories differ in where the rows come from: the visible items from a top item
 * on, a locked band, or spans worked out elsewhere. Pitches, not heights, decide where the next
 * row begins, so the grid lines are counted in.
 */
#include "model/row_geometry.h"

#include <algorithm>
#include <utility>

#include "model/items.h"
#include "model/list_owner.h"

// A host may ask for any height: places on the screen must stay numbers that can be added up.
static long HeightOnScreen(long height) {
    constexpr long Tallest = 0x7FFF;
    return std::min(height, Tallest);
}

long RowPitch(const CWindowListItems& items, long height) {
    height = HeightOnScreen(height);
    const GridLinesEnum lines = items.GetOwner().GetDrawGridLines();
    // A row without height gets no line either, so it takes no room; 20 with horizontal lines
    // becomes 21.
    return height && lines != ovNoLines && lines != ovVLines ? height + 1 : height;
}

const CItemList& LockedItems(CWindowListItems& items, RowBand band) {
    return items.Locked().Of(band == RowBand::Top ? 0 : 2);
}

long GetLockedHeight(CWindowListItems& items, RowBand band) {
    long height = 0;
    for (const CWindowListItem* item : LockedItems(items, band)) height += RowPitch(items, item->height);
    return height;
}

RowSpan SpanOf(CWindowListItem& item, long top, long height) {
    return {&item, top, HeightOnScreen(height), RowPitch(item.GetItems(), height)};
}

void CRowGeometry::Add(CWindowListItem& item) {
    // Rows without height are left out, so Of gives null for them.
    if (item.height > 0) m_rows.push_back(SpanOf(item, Bottom(), item.height));
}

CRowGeometry CRowGeometry::OfScrolling(const RECT& area, CWindowListItem* topItem, long offset) {
    CRowGeometry rows(area, area.top + offset, false);
    // In an area from 0 to 100 with offset -5 and pitches of 21, the tops are -5, 16, 37, 58 and
    // 79. The fifth row ends at 100, and the walk stops.
    for (CWindowListItem* item = topItem; item && rows.Bottom() < area.bottom; item = GetNextVisible(*item)) {
        rows.Add(*item);
    }
    return rows;
}

CRowGeometry CRowGeometry::OfLocked(CWindowListItems& items, const RECT& area, RowBand band) {
    CRowGeometry rows(area, area.top, true);
    for (CWindowListItem* item : LockedItems(items, band)) rows.Add(*item);
    return rows;
}

CRowGeometry CRowGeometry::OfGiven(const RECT& area, std::vector<RowSpan> rows) {
    CRowGeometry given(area, rows.empty() ? area.top : rows.front().top, false);
    given.m_rows = std::move(rows);
    return given;
}

const RowSpan* CRowGeometry::At(long y) const {
    if (y < m_area.top || y >= m_area.bottom) return nullptr;
    // The first line of pixels of a scrolling row belongs to the row above, where there is one.
    if (!m_isLocked && y > m_start) y--;
    const auto holds = [y](const RowSpan& row) { return y >= row.top && y < row.Bottom(); };
    const auto found = std::find_if(m_rows.begin(), m_rows.end(), holds);
    // Points into m_rows, so it is valid only as long as this geometry is.
    return found == m_rows.end() ? nullptr : &*found;
}

const RowSpan* CRowGeometry::Of(const CWindowListItem& item) const {
    const auto found =
        std::find_if(m_rows.begin(), m_rows.end(), [&item](const RowSpan& row) { return row.item == &item; });
    return found == m_rows.end() ? nullptr : &*found;
}

CRowGeometry CRowGeometry::MovedTo(long left, long right, long down) const {
    CRowGeometry moved = *this;
    moved.m_area = {left, m_area.top + down, right, m_area.bottom + down};
    // Start and rows move by as much as the area, or At and Bottom would no longer fit it.
    moved.m_start += down;
    for (RowSpan& row : moved.m_rows) row.top += down;
    return moved;
}
