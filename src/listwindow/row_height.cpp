#include "listwindow/row_height.h"

#include <algorithm>
#include <optional>

#include "listwindow/column_area.h"
#include "listwindow/list_look.h"
#include "listwindow/rows/cell_texts.h"
#include "listwindow/rows/divider.h"
#include "listwindow/rows/tree_layout.h"
#include "model/columns.h"
#include "model/items.h"
#include "model/merged_cells.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"

namespace {

long WidthFor(const IListLook& look, const ColumnArea& area, const ShownColumn& column, CWindowListCell& cell) {
    CWindowListItem& item = cell.GetItem();
    long width = column.width;
    if (item.Row().divider == column.index) {
        width = Width(area.whole);
    } else if (const auto span = GetMergedSpan(cell, look.Settings().countLockedColumns)) {
        width += span->widthBefore + span->widthBehind;
    }
    if (column.index == look.Items().settings.treeColumn) width -= CTreeLayout(look).GetIndentWidth(item);
    return std::max(width, 0L);
}

std::optional<long> HeightOfCells(CCellTexts& texts, const ColumnArea& area, CWindowListItem& item) {
    std::optional<long> height;
    for (const ShownColumn& column : area.columns) {
        CWindowListCell* cell = item.GetCell(column.index);
        if (!cell || cell->IsSingleLine()) continue;
        const long needed = MeasureCellHeight(texts, *cell, WidthFor(texts.Look(), area, column, *cell));
        height = std::max(height.value_or(0), needed);
    }
    return height;
}

long HeightOfDividerLine(const CWindowListRowInfo& row) {
    const long thickness = DividerThickness(row);
    if (row.divider < 0 || row.dividerLineAlignment == DividerCenter) return 0;
    return row.dividerLineAlignment == DividerBoth ? 2 * thickness + 1 : thickness;
}

}  // namespace

void FitRowHeight(CCellTexts& texts, const ColumnAreas& columns, CWindowListItem& item) {
    if (item.height <= 0) return;  // the host or a filter hides the row
    const ListSettings& settings = texts.Look().Settings();
    const CWindowListRowInfo& row = item.Row();
    const bool isSizable = row.allowSizing.value_or(settings.itemsAllowSizing != ovNoSizing);
    std::optional<long> needed;
    if (!isSizable && row.controlID.empty()) {
        needed = std::max(HeightOfCells(texts, columns.locked, item), HeightOfCells(texts, columns.scrolled, item));
    }
    if (needed) {
        long least = DPIScaleY(settings.defaultItemHeight);
        if (row.maxHeight >= 1) least = std::min(least, row.maxHeight);
        item.height = std::max(least, *needed) + HeightOfDividerLine(row);
    }
    item.height = std::max(item.height, row.minHeight);
}
