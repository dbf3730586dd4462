#include "cells/cell_place.h"

#include <algorithm>

#include "cells/list_look.h"
#include "cells/row_cells.h"
#include "model/cell.h"
#include "model/row_geometry.h"
#include "model/split_layout.h"
#include "platform/drawing/gdi.h"

RECT GetCellRect(const IListLook& look, const CRowGeometry& rows, const ColumnArea& area, const CWindowListCell& cell,
                 CellPart part) {
    const RowSpan* row = rows.Of(cell.GetItem());
    if (!row) return {};
    const CWindowListCell& root = cell.GetSplitRoot();
    const std::vector<RowCell> cells = GetRowCells(look, *row, area);
    const auto found = std::find_if(cells.begin(), cells.end(), [&root](const RowCell& shown) {
        const bool isCovered = shown.isMerged && shown.cell->GetColumnIndex() == root.Attributes().merge;
        return shown.cell == &root || isCovered;
    });
    if (found == cells.end()) return {};

    CTreeLayout layout(look);
    RECT rect = GetTreeCell(layout, *row->item, *found).content;
    if (found->cell->GetInner()) {
        for (const CellPiece& piece : LayoutSplit(*found->cell, Width(rect))) {
            const long left = rect.left + piece.left;
            if (piece.cell == &cell) return {left, rect.top, left + piece.width, rect.bottom};
        }
    }
    if (part == CellPart::Whole) {
        rect.left = found->rect.left;
        rect.right = found->rect.right;
    }
    return rect;
}
