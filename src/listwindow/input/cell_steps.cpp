#include "listwindow/input/cell_steps.h"

#include <climits>

#include "model/columns.h"
#include "model/items.h"
#include "model/merged_cells.h"

namespace {

// As the focus comes to it from a side.
CWindowListCell* Enter(CWindowListItem& item, const CWindowListColumnInfo* column, Side from) {
    CWindowListCell* cell = column ? item.GetCell(column->GetIndex()) : nullptr;
    if (!cell) return nullptr;
    CWindowListCell& master = MasterOf(*cell);
    return from == Side::Left ? &master : &master.GetInnerCell(LONG_MAX);
}

}  // namespace

CWindowListCell& MasterOf(CWindowListCell& cell) {
    CWindowListCell* master = cell.GetItem().GetCell(cell.Attributes().merge);
    return master ? *master : cell;
}

long DepthOf(const CWindowListCell& piece) {
    long depth = 0;
    for (const CWindowListCell* outer = piece.GetParentCell(); outer; outer = outer->GetParentCell()) depth++;
    return depth;
}

CWindowListCell* CellBeside(CWindowListCell& cell, Side side) {
    const bool toRight = side == Side::Right;
    if (CWindowListCell* piece = toRight ? cell.GetInner() : cell.GetParentCell()) return piece;
    CWindowListItem& item = cell.GetItem();
    if (item.IsDivider()) return nullptr;  // its one cell is the row

    const CWindowListCell& whole = cell.GetSplitRoot();
    const CWindowListColumnInfo* column = whole.GetColumn();
    if (const auto span = GetMergedSpan(whole)) column = toRight ? span->last : span->first;
    const CWindowListColumns& columns = item.GetItems().GetColumns();
    return Enter(item, toRight ? columns.NextVisible(column) : columns.PrevVisible(column),
                 toRight ? Side::Left : Side::Right);
}

CWindowListCell* CellAtEnd(CWindowListItem& item, Side side) {
    const CWindowListColumns& columns = item.GetItems().GetColumns();
    if (item.IsDivider()) return Enter(item, columns.GetColumn(item.Row().divider), side);
    return Enter(item, side == Side::Left ? columns.NextVisible(nullptr) : columns.PrevVisible(nullptr), side);
}

bool TakesFocus(const CWindowListCell& cell) { return cell.IsEnabled(); }
