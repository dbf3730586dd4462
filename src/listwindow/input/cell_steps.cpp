/*
 * Lists the cells of a row in the order in which the focus passes them. The list is built from one
 * edge, with merged cells as their master and split ones piece by piece; what lies beside a cell
 * is the rest of that list after it. Nothing is kept between calls, and the pointers lead to the
 * row's own cells, so a list is good only as long as they exist.
 */
#include "listwindow/input/cell_steps.h"

#include <algorithm>
#include <iterator>
#include <set>

#include "cells/row_parts.h"
#include "model/columns.h"
#include "model/items.h"
#include "model/merged_cells.h"

CWindowListCell& MasterOf(CWindowListCell& cell) {
    const auto span = GetMergedSpan(cell);
    return span ? *span->master : cell;
}

long DepthOf(const CWindowListCell& piece) {
    long depth = 0;
    for (const CWindowListCell* outer = piece.GetParentCell(); outer; outer = outer->GetParentCell()) depth++;
    return depth;
}

std::vector<CWindowListCell*> CellsFrom(CWindowListItem& item, Side edge) {
    const CWindowListColumns& columns = item.GetItems().GetColumns();
    std::vector<CWindowListCell*> cells;
    std::set<const CWindowListCell*> found;  // columns between merged cells leave their master in two places
    const auto add = [&](CWindowListCell* cell) {
        if (!cell || !found.insert(cell).second) return;
        for (; cell; cell = cell->GetInner()) cells.push_back(cell);
    };
    if (item.IsDivider()) {  // its one cell is the row
        add(item.GetCell(item.Row().divider));
    } else {
        for (const auto* column = columns.NextVisible(nullptr); column; column = columns.NextVisible(column)) {
            CWindowListCell* cell = item.GetCell(column->GetIndex());
            const auto span = cell ? GetMergedSpan(*cell) : std::nullopt;
            add(span ? span->master : cell);
            // Goes on behind the merged cells: with a span over the second to fourth columns, the
            // fifth is next.
            if (span) column = span->last;
        }
    }
    // This turns the pieces around too: A, B1, B2 becomes B2, B1, A.
    if (edge == Side::Right) std::ranges::reverse(cells);
    return cells;
}

std::vector<CWindowListCell*> CellsBeside(CWindowListCell& cell, Side side) {
    const bool toRight = side == Side::Right;
    // The list starts at the opposite edge, so that whatever follows the cell lies on the side
    // asked for, the nearest first.
    std::vector<CWindowListCell*> cells = CellsFrom(cell.GetItem(), toRight ? Side::Left : Side::Right);
    if (const auto at = std::ranges::find(cells, &cell); at != cells.end()) {
        cells.erase(cells.begin(), at + 1);
        return cells;
    }
    const CWindowListColumnInfo* hidden = cell.GetSplitRoot().GetColumn();
    if (!hidden || cell.GetItem().IsDivider()) return {};
    std::erase_if(cells, [&](const CWindowListCell* each) {
        // A cell that isn't listed, as in a hidden column, is placed by its column's position.
        // Hidden at 3 between cells at 1, 2, 4 and 5, it has 4 and 5 to its right, and 2 and 1 to
        // its left.
        const long steps = each->GetSplitRoot().GetColumn()->GetPosition() - hidden->GetPosition();
        return toRight ? steps <= 0 : steps >= 0;
    });
    return cells;
}

std::vector<CWindowListCell*> CellsAsRead(const CRowParts& parts, CWindowListItem& item, Side edge) {
    std::vector<CWindowListCell*> cells;
    for (CWindowListCell* cell : CellsFrom(item, edge))
        std::ranges::copy(parts.CellsIn(*cell), std::back_inserter(cells));
    return cells;
}

bool TakesFocus(const CWindowListCell& cell) { return cell.IsEnabled(); }
