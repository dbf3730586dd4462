// How far the columns scroll sideways: by pixels, or from one column to the next.
#pragma once

#include <climits>
#include <cstddef>
#include <utility>
#include <vector>

struct ColumnSlice {
    size_t column;
    long left = 0;  // pixels from the left edge of the column
    long right = LONG_MAX;
};

// The columns that scroll, side by side. Positions are the pixels that are scrolled out on the left.
class CColumnScroll {
public:
    explicit CColumnScroll(std::vector<long> widths) : m_widths(std::move(widths)) {}

    // Where scrolling by whole columns ends up: a step of one pixel to the right leads to the next column.
    long Snap(long from, long to) const { return to == from + 1 ? EdgeAfter(from) : EdgeAt(to); }
    long EdgeAt(long position) const;  // the left edge of the column that lies there
    long EdgeAfter(long position) const;

    // Where the slice is wholly in view with the least scrolling; one wider than the view shows its beginning.
    long PositionToShow(const ColumnSlice& slice, long position, long view, bool byColumns) const;

private:
    std::vector<long> m_widths;
};
