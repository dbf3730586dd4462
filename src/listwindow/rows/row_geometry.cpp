#include "listwindow/rows/row_geometry.h"

#include <algorithm>

#include "listwindow/list_look.h"
#include "model/items.h"
#include "platform/drawing/gdi.h"

// A host may ask for any height: places on the screen must stay numbers that can be added up.
static long HeightOnScreen(long height) {
    constexpr long Tallest = 0x7FFF;
    return std::min(height, Tallest);
}

long RowPitch(const IListLook& look, long height) {
    height = HeightOnScreen(height);
    const GridLinesEnum lines = look.Settings().drawGridLines;
    return height && lines != ovNoLines && lines != ovVLines ? height + 1 : height;
}

long GetLockedHeight(const IListLook& look, long alignment) {
    long height = 0;
    for (const CWindowListItem* item : look.Items().Locked().Of(alignment)) height += RowPitch(look, item->height);
    return height;
}

void CRowGeometry::Add(const IListLook& look, CWindowListItem& item) {
    if (item.height > 0) m_rows.push_back({&item, Bottom(), HeightOnScreen(item.height), RowPitch(look, item.height)});
}

CRowGeometry CRowGeometry::OfScrolling(const IListLook& look, const RECT& area, CWindowListItem* topItem, long offset) {
    CRowGeometry rows(area, area.top + offset, false);
    for (CWindowListItem* item = topItem; item && rows.Bottom() < area.bottom; item = GetNextVisible(*item)) {
        rows.Add(look, *item);
    }
    return rows;
}

CRowGeometry CRowGeometry::OfLocked(const IListLook& look, const RECT& area, long alignment) {
    CRowGeometry rows(area, area.top, true);
    for (CWindowListItem* item : look.Items().Locked().Of(alignment)) rows.Add(look, *item);
    return rows;
}

const RowSpan* CRowGeometry::At(long y) const {
    if (y < m_area.top || y >= m_area.bottom) return nullptr;
    // The first line of pixels of a scrolling row belongs to the row above, where there is one.
    if (!m_isLocked && y > m_start) y--;
    const auto holds = [y](const RowSpan& row) { return y >= row.top && y < row.Bottom(); };
    const auto found = std::find_if(m_rows.begin(), m_rows.end(), holds);
    return found == m_rows.end() ? nullptr : &*found;
}

const RowSpan* CRowGeometry::Of(const CWindowListItem& item) const {
    const auto found =
        std::find_if(m_rows.begin(), m_rows.end(), [&item](const RowSpan& row) { return row.item == &item; });
    return found == m_rows.end() ? nullptr : &*found;
}
