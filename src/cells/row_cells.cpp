#include "cells/row_cells.h"

#include "cells/divider.h"
#include "cells/list_look.h"
#include "model/column.h"
#include "model/item.h"
#include "model/items.h"
#include "model/merged_cells.h"
#include "model/row_geometry.h"

namespace {

RowCell CellUnder(const ShownColumn& column, CWindowListCell& cell, const RowSpan& row, const ListSettings& settings) {
    RowCell shown = {&cell, {column.left, row.top, column.Right(), row.Bottom()}, {settings.HasColumnLines(), row.pitch - row.height}};
    long first = column.index;
    if (const auto span = GetMergedSpan(cell)) {
        shown.cell = span->master;
        shown.rect.left -= span->widthBefore;
        shown.rect.right += span->widthBehind;
        shown.isMerged = true;
        first = span->first->GetIndex();
    }
    shown.isInTree = first == row.item->GetItems().settings.treeColumn;
    return shown;
}

}  // namespace

std::vector<RowCell> GetRowCells(const IListLook& look, const RowSpan& row, const ColumnArea& area) {
    if (row.item->IsDivider()) {
        CWindowListCell* cell = row.item->GetCell(row.item->Row().divider);
        if (!cell) return {};
        return {{cell, {area.whole.left, row.top, area.whole.right, row.Bottom()}, {0, row.pitch - row.height}}};
    }
    std::vector<RowCell> cells;
    cells.reserve(area.columns.size());
    for (const ShownColumn& column : area.columns) {
        const bool isCovered = !cells.empty() && cells.back().isMerged && column.left < cells.back().rect.right;
        CWindowListCell* cell = isCovered ? nullptr : row.item->GetCell(column.index);
        if (cell) cells.push_back(CellUnder(column, *cell, row, look.Settings()));
    }
    return cells;
}

TreeCell GetTreeCell(CTreeLayout& layout, const CWindowListItem& item, const RowCell& cell) {
    RECT room = cell.rect;
    room.bottom -= cell.grid.cy;
    if (!item.IsDivider()) return cell.isInTree ? layout.Layout(item, room) : TreeCell{.content = room};

    const CWindowListRowInfo& row = item.Row();
    room = DividerCaptionRoom(row, room);
    const bool isGroup = layout.Look().GroupColumnOf(item) >= 0;
    const bool isInTree = isGroup || row.divider == layout.Look().Items().settings.treeColumn;
    return isInTree ? layout.LayoutDivider(item, room, isGroup, cell.cell->GetHAlignment()) : TreeCell{.content = room};
}
