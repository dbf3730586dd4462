#include "listwindow/rows/cell_place.h"

#include <algorithm>

#include "listwindow/list_layout.h"
#include "listwindow/list_look.h"
#include "listwindow/rows/row_cells.h"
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

SeenCell FindSeenCell(const IListLook& look, CListLayout& layout, const CWindowListCell& cell) {
    for (const RowBand band : {RowBand::Top, RowBand::Bottom, RowBand::Scrolled}) {
        const CRowGeometry rows = layout.Rows(band);
        for (ColumnArea area : {layout.Columns().locked, layout.Columns().scrolled}) {
            area.rect.top = rows.Area().top;
            area.rect.bottom = rows.Area().bottom;
            SeenCell found = {.room = GetCellRect(look, rows, area, cell, CellPart::WithoutTree)};
            if (look.Settings().HasColumnLines()) found.room.right--;
            if (IntersectRect(&found.seen, &found.room, &area.rect)) return found;
        }
    }
    return {};
}
