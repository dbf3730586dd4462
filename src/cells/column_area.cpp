/*
 * Splits the visible columns into a locked run and a scrolled rest, divides the rows area between
 * them, and then gives the columns their left edges. Widths are settled first, because the locked
 * columns' total decides where the scrolled area begins. The columns are shared in held for as
 * long as the result lives, since the areas themselves have plain pointers.
 */
#include "cells/column_area.h"

#include <algorithm>

#include "model/columns.h"
#include "platform/drawing/gdi.h"

namespace {

std::vector<ShownColumn> VisibleColumns(const CWindowListColumns& columns, const std::map<long, long>& widths) {
    std::vector<ShownColumn> shown;
    for (auto* column = columns.NextVisible(nullptr); column; column = columns.NextVisible(column)) {
        const auto given = widths.find(column->GetIndex());
        const long width = given == widths.end() ? column->width : given->second;
        shown.push_back({column->GetIndex(), column, 0, ShownWidth(width)});
    }
    return shown;
}

// Stands the columns side by side and picks those that can be seen in the area.
void Fill(ColumnArea& area, std::vector<ShownColumn> columns, long left) {
    area.all = std::move(columns);
    for (ShownColumn& column : area.all) {
        column.left = left;
        left = column.Right();
        // Touching an edge from outside doesn't count as being in view. The left has been set by
        // now, so the copy in columns agrees with the one in all.
        if (column.Right() > area.rect.left && column.left < area.rect.right) area.columns.push_back(column);
    }
}

long WidthOf(const std::vector<ShownColumn>& columns) {
    long width = 0;
    for (const ShownColumn& column : columns) width += column.width;
    return width;
}

}  // namespace

long ShownWidth(long width) {
    constexpr long Widest = 1 << 16;
    // A negative width is shown as 0. The upper limit also keeps the sums of widths small.
    return std::clamp(width, 0L, Widest);
}

const ShownColumn* ColumnArea::Find(long index) const {
    const auto found = std::ranges::find(all, index, &ShownColumn::index);
    return found == all.end() ? nullptr : &*found;
}

ColumnAreas PlaceColumns(const CWindowListColumns& columns, const ColumnPlacing& placing) {
    std::vector<ShownColumn> scrolled = VisibleColumns(columns, placing.widths);
    std::vector<std::shared_ptr<CWindowListColumnInfo>> held;
    for (const ShownColumn& column : scrolled) held.push_back(columns.Share(column.index));
    // Locking 5 of 3 columns locks 3, and a negative count none, which keeps the iterators below
    // in range.
    const auto lockedCount = std::clamp<ptrdiff_t>(placing.lockedCount, 0, std::ssize(scrolled));
    const auto firstLocked = placing.rightToLeft ? scrolled.end() - lockedCount : scrolled.begin();
    // Copied before the erase, which makes the iterators invalid.
    const std::vector<ShownColumn> locked(firstLocked, firstLocked + lockedCount);
    scrolled.erase(firstLocked, firstLocked + lockedCount);

    ColumnAreas areas = {.held = std::move(held)};
    areas.locked.rect = areas.scrolled.rect = placing.rows;
    areas.locked.whole = areas.scrolled.whole = placing.rows;
    // Locked columns wider than the rows area are cut off at its width. The scrolled area is then
    // empty rather than turned inside out.
    const long lockedWidth = std::min<long>(WidthOf(locked), Width(placing.rows));
    if (placing.rightToLeft) {
        areas.locked.rect.left = areas.scrolled.rect.right = placing.rows.right - lockedWidth;
    } else {
        areas.locked.rect.right = areas.scrolled.rect.left = placing.rows.left + lockedWidth;
    }

    // From right to left, 200 pixels of columns in an area of 300 start 100 further right. Columns
    // that overflow the area leave nothing unused.
    const long unused = std::max(Width(areas.scrolled.rect) - WidthOf(scrolled), 0L);
    const long start = areas.scrolled.rect.left + (placing.rightToLeft ? unused : 0);
    Fill(areas.locked, locked, areas.locked.rect.left);
    // Scrolling moves these columns alone; the locked ones were placed without it.
    Fill(areas.scrolled, std::move(scrolled), start - placing.scrolledBy);
    return areas;
}
