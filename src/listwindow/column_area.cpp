#include "listwindow/column_area.h"

#include <algorithm>

#include "model/columns.h"
#include "platform/drawing/gdi.h"

namespace {

std::vector<ShownColumn> VisibleColumns(const CWindowListColumns& columns) {
    std::vector<ShownColumn> shown;
    for (auto* column = columns.NextVisible(nullptr); column; column = columns.NextVisible(column)) {
        shown.push_back({column->GetIndex(), column, 0, column->width});
    }
    return shown;
}

// Stands the columns side by side and picks those that can be seen in the area.
void Fill(ColumnArea& area, std::vector<ShownColumn> columns, long left) {
    area.all = std::move(columns);
    for (ShownColumn& column : area.all) {
        column.left = left;
        left = column.Right();
        if (column.Right() > area.rect.left && column.left < area.rect.right) area.columns.push_back(column);
    }
}

long WidthOf(const std::vector<ShownColumn>& columns) {
    long width = 0;
    for (const ShownColumn& column : columns) width += column.width;
    return width;
}

}  // namespace

ColumnAreas PlaceColumns(const CWindowListColumns& columns, const ColumnPlacing& placing) {
    std::vector<ShownColumn> scrolled = VisibleColumns(columns);
    const auto lockedCount = std::clamp<ptrdiff_t>(placing.lockedCount, 0, std::ssize(scrolled));
    const auto firstLocked = placing.rightToLeft ? scrolled.end() - lockedCount : scrolled.begin();
    const std::vector<ShownColumn> locked(firstLocked, firstLocked + lockedCount);
    scrolled.erase(firstLocked, firstLocked + lockedCount);

    ColumnAreas areas;
    areas.locked.rect = areas.scrolled.rect = placing.rows;
    areas.locked.whole = areas.scrolled.whole = placing.rows;
    const long lockedWidth = std::min<long>(WidthOf(locked), Width(placing.rows));
    if (placing.rightToLeft) {
        areas.locked.rect.left = areas.scrolled.rect.right = placing.rows.right - lockedWidth;
    } else {
        areas.locked.rect.right = areas.scrolled.rect.left = placing.rows.left + lockedWidth;
    }

    const long unused = std::max(Width(areas.scrolled.rect) - WidthOf(scrolled), 0L);
    const long start = areas.scrolled.rect.left + (placing.rightToLeft ? unused : 0);
    Fill(areas.locked, locked, areas.locked.rect.left);
    Fill(areas.scrolled, std::move(scrolled), start - placing.scrolledBy);
    return areas;
}

void FitColumnsToWidth(CWindowListColumns& columns, long width) {
    if (width <= 0) return;
    if (columns.GetCount() == 1) return columns.SetWidth(*columns.GetColumn(0), width);

    long fixed = 0, sizable = 0;
    for (const ShownColumn& shown : VisibleColumns(columns)) {
        (shown.column->allowSizing ? sizable : fixed) += shown.width;
    }
    const long room = width - fixed;
    CWindowListColumnInfo* last = columns.PrevSizable(nullptr);
    if (!last || room <= 0 || sizable <= 0 || sizable == room) return;

    // Measuring a column fires events, whose handlers may remove the last one.
    for (auto* column = columns.NextSizable(nullptr); column && column != last; column = columns.NextSizable(column)) {
        columns.SetWidth(*column, MulDiv(column->width, room, sizable));
    }
    // It takes what rounding and limits left over.
    columns.SetWidth(*last, width - (columns.GetVisibleWidth() - last->width));
}

void FitColumnsToContent(CWindowListColumns& columns) {
    for (auto* column = columns.NextVisible(nullptr); column; column = columns.NextVisible(column)) {
        if (column->widthAutoResize) columns.SetWidth(*column, 0);
    }
}

CKeepColumnWidths::CKeepColumnWidths(CWindowListColumns& columns) {
    for (long index = 0; index < columns.GetCount(); index++) {
        m_widths.emplace_back(columns.Share(index), columns.GetColumn(index)->width);
    }
}

CKeepColumnWidths::~CKeepColumnWidths() {
    for (const auto& [column, width] : m_widths) column->width = width;
}
