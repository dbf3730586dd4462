/*
 * Finds the rectangle of a cell or of a row's expand button by going from the row to its cells in
 * one column area, and from there to what the tree leaves of the cell. Both searches first look
 * for the cell as a part inside another cell's format, then among the cells that stand by
 * themselves. A row or cell that isn't found gives an empty rectangle, which callers have to
 * expect.
 */
#include "cells/cell_place.h"

#include <algorithm>

#include "cells/list_look.h"
#include "cells/row_cells.h"
#include "model/cell.h"
#include "model/items.h"
#include "model/row_geometry.h"
#include "model/split_layout.h"
#include "platform/drawing/gdi.h"

namespace {

// Where another cell shows it as a part.
std::optional<RowCell> FindPart(CTreeLayout& layout, const CWindowListItem& item, const std::vector<RowCell>& cells,
                                const CWindowListCell& cell) {
    for (const RowCell& shown : cells) {
        if (shown.format.empty()) continue;
        const PlacedFormat format = PlaceFormatOf(layout, item, shown);
        auto part = GetPartCell(item, format, format.FindField(cell.GetColumnIndex()));
        // A field of the same column isn't enough: the part has to hold this very cell, compared
        // by address.
        if (part && part->cell == &cell) return part;
    }
    return std::nullopt;
}

std::optional<RowCell> FindWhole(const std::vector<RowCell>& cells, const CWindowListCell& cell) {
    const auto found = std::ranges::find_if(cells, [&cell](const RowCell& shown) {
        // A cell hidden under a merged one names that one's column in its merge attribute. With
        // merge 2 it is found as the merged cell of column 2, and so gets the whole merged
        // rectangle.
        const bool isCovered = shown.isMerged && shown.cell->GetColumnIndex() == cell.Attributes().merge;
        return shown.cell == &cell || isCovered;
    });
    return found == cells.end() ? std::nullopt : std::optional(*found);
}

}  // namespace

RECT GetCellRect(const IListLook& look, const CRowGeometry& rows, const ColumnArea& area, const CWindowListCell& cell,
                 CellPart part) {
    const RowSpan* row = rows.Of(cell.GetItem());
    if (!row) return {};
    CTreeLayout layout(look);
    const std::vector<RowCell> cells = GetRowCells(look, *row, area);
    std::optional<RowCell> found = FindPart(layout, *row->item, cells, cell.GetSplitRoot());
    // Has to be worked out before the second search fills found: a part inside a format has no
    // column line at its right to leave out.
    const long line = !found && look.Settings().HasColumnLines();  // at its right
    if (!found) found = FindWhole(cells, cell.GetSplitRoot());
    if (!found) return {};

    RECT rect = GetTreeCell(layout, *row->item, *found).content;
    if (found->cell->GetInner()) {
        // Pieces count from the left of the content. With content at 100, a piece at 20 that is 30
        // wide and a line of 1, the answer runs from 120 to 149. The tree isn't in it, whichever
        // part is asked for.
        for (const CellPiece& piece : LayoutSplit(*found->cell, Width(rect))) {
            const long left = rect.left + piece.left;
            if (piece.cell == &cell) return {left, rect.top, left + piece.width - line, rect.bottom};
        }
    }
    if (part == CellPart::Whole) {
        rect.left = found->rect.left;
        rect.right = found->rect.right;
    }
    rect.right -= line;
    return rect;
}

RECT GetExpandButtonRect(const IListLook& look, const CRowGeometry& rows, const ColumnArea& area,
                         const CWindowListItem& item) {
    const RowSpan* row = rows.Of(item);
    if (!row) return {};
    CTreeLayout layout(look);
    const std::vector<RowCell> cells = GetRowCells(look, *row, area);
    const CWindowListCell* inTree = item.GetCell(look.Items().settings.treeColumn);
    std::optional<RowCell> found = inTree ? FindPart(layout, item, cells, *inTree) : std::nullopt;
    if (!found) {
        // For a divider the first cell will do, as the test then holds for whatever cell comes
        // first.
        const auto whole =
            std::ranges::find_if(cells, [&item](const RowCell& shown) { return shown.isInTree || item.IsDivider(); });
        if (whole == cells.end()) return {};
        found = *whole;
    }
    const TreeCell tree = GetTreeCell(layout, item, *found);
    return tree.hasButton ? tree.button : RECT{};
}
