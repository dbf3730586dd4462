// Where the rows on screen stand, and which of them lies at a height. The list and the chart beside it go by the same.
#pragma once

#include <windows.h>

#include <vector>

#include "model/item.h"

enum class RowBand { Top, Scrolled, Bottom };  // rows locked above and below stay where they are

struct RowSpan {
    CWindowListItem* item;
    long top;     // client pixels of the window that shows the row
    long height;  // of the item
    long pitch;   // with the grid line below it
    long Bottom() const { return top + pitch; }
};

RowSpan SpanOf(CWindowListItem& item, long top, long height);

// The rows of one band, from the first shown one to the last that is seen at all.
class CRowGeometry {
public:
    // The top item stands at the area's top, moved by the offset: below 0 its upper part is scrolled out.
    static CRowGeometry OfScrolling(const RECT& area, CWindowListItem* topItem, long offset);
    static CRowGeometry OfLocked(CWindowListItems& items, const RECT& area, RowBand band);
    static CRowGeometry OfGiven(const RECT& area, std::vector<RowSpan> rows);  // as they stand on paper, for instance

    const RECT& Area() const { return m_area; }
    const std::vector<RowSpan>& Rows() const { return m_rows; }
    long Bottom() const { return m_rows.empty() ? m_start : m_rows.back().Bottom(); }  // below the last row

    const RowSpan* At(long y) const;  // null where no row is
    const RowSpan* Of(const CWindowListItem& item) const;
    bool IsWhole(const RowSpan& row) const { return row.top >= m_area.top && row.Bottom() <= m_area.bottom; }

    // The same rows in another window, where they take the room from `left` to `right`.
    CRowGeometry MovedTo(long left, long right, long down) const;

private:
    CRowGeometry(const RECT& area, long start, bool isLocked) : m_area(area), m_start(start), m_isLocked(isLocked) {}
    void Add(CWindowListItem& item);

    RECT m_area;
    long m_start;  // the top of the first row
    bool m_isLocked;
    std::vector<RowSpan> m_rows;
};

long RowPitch(const CWindowListItems& items, long height);  // grid lines under the rows add a pixel
const CItemList& LockedItems(CWindowListItems& items, RowBand band);
long GetLockedHeight(CWindowListItems& items, RowBand band);
