/*
 * Lays out the rows in view as if the lifted ones were gone, then opens a gap of their height
 * where they would come down. One walk from the top item places rows under each other until the
 * area is full. A second one over the collected rows finds the gap, and the rows from there on
 * move down.
 */
#include "model/lifted_rows.h"

#include <algorithm>

#include "model/items.h"

RowsAroundGap CloseUp(CWindowListItems& items, const RECT& area, const CWindowListItem* top, long offset,
                      const LiftedRows& lifted, const std::function<void(CWindowListItem&)>& measure) {
    CRowOrder& order = items.Rows();
    const auto rowOf = [&](HITEM handle) {
        const CWindowListItem* item = items.FindItem(handle);
        return item ? order.RowOf(*item) : -1;
    };
    const long first = rowOf(lifted.first), last = rowOf(lifted.last);
    const long topRow = top ? order.RowOf(*top) : 0;
    long row = topRow;
    const auto skipLifted = [&] {
        if (first >= 0 && row >= first && row <= last) row = last + 1;
    };

    RowsAroundGap around;
    std::vector<RowSpan>& rows = around.rows;
    std::vector<long> numbers;
    long bottom = area.top + offset;
    for (skipLifted(); bottom < area.bottom && row < order.Count(); row++, skipLifted()) {
        CWindowListItem* item = order.At(row);
        if (measure) measure(*item);
        if (item->height <= 0) continue;
        rows.push_back(SpanOf(*item, bottom, item->height));
        numbers.push_back(row);
        bottom = rows.back().Bottom();
    }
    const CWindowListItem* next = order.At(row);
    // Scrolled to its end, the list has no room for the gap unless it goes on a little.
    const long missing = bottom + lifted.height - area.bottom;
    if (!next && topRow > 0 && missing > 0) {
        for (RowSpan& span : rows) span.top -= missing;
        bottom -= missing;
    }

    const long from = rowOf(lifted.firstInReach), to = rowOf(lifted.lastInReach);
    size_t gap = 0;
    // Rows above the reach are passed in any case, those in it once the held top is at their
    // middle: for a row at 40 with a pitch of 20, 50 passes it and 49 doesn't.
    while (gap < rows.size() && numbers[gap] <= to &&
           (numbers[gap] < from || lifted.top >= rows[gap].top + rows[gap].pitch / 2)) {
        gap++;
    }
    around.below = gap < rows.size() ? rows[gap].item->GetHandle() : next ? next->GetHandle() : 0;
    around.top = gap < rows.size() ? rows[gap].top : bottom;
    around.bottom = bottom + lifted.height;
    for (size_t i = gap; i < rows.size(); i++) rows[i].top += lifted.height;
    std::erase_if(rows, [&](const RowSpan& span) { return span.top >= area.bottom; });
    return around;
}
