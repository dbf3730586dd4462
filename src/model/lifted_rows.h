// Rows that the mouse has lifted out of the list: the others close up, and a gap shows where they would come down.
#pragma once

#include <functional>
#include <vector>

#include "model/row_geometry.h"

struct LiftedRows {
    HITEM first = 0;  // of an unbroken part of the list
    HITEM last = 0;
    HITEM firstInReach = 0;  // the gap stays between these two
    HITEM lastInReach = 0;
    long height = 0;  // of the gap
    long top = 0;     // of what the mouse holds, in client pixels of the list
};

struct RowsAroundGap {
    std::vector<RowSpan> rows;  // in view
    HITEM below = 0;            // the row under the gap, in view or not; 0 at the end of the list
    long top = 0;               // of the gap
    long bottom = 0;            // of all in view, the gap included
};

// The top item stands at the area's top, moved by the offset. Each row is measured before its height counts. Without
// the first or the last lifted row, nothing is lifted.
RowsAroundGap CloseUp(CWindowListItems& items, const RECT& area, const CWindowListItem* top, long offset,
                      const LiftedRows& lifted, const std::function<void(CWindowListItem&)>& measure = {});
