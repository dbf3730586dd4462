/*
 * Tries each band of rows against the locked and then the scrolled columns, and returns the first
 * crossing in which the cell's rectangle shows. Both rectangles are empty where none does.
 */
#include "listwindow/seen_cell.h"

#include "listwindow/list_layout.h"

SeenCell FindSeenCell(const IListLook& look, CListLayout& layout, const CWindowListCell& cell, CellPart part) {
    for (const RowBand band : {RowBand::Top, RowBand::Bottom, RowBand::Scrolled}) {
        const CRowGeometry rows = layout.Rows(band);
        for (ColumnArea area : {layout.Columns().locked, layout.Columns().scrolled}) {
            // The column area brings left and right, the band top and bottom.
            area.rect.top = rows.Area().top;
            area.rect.bottom = rows.Area().bottom;
            SeenCell found = {.room = GetCellRect(look, rows, area, cell, part)};
            if (IntersectRect(&found.seen, &found.room, &area.rect)) return found;
        }
    }
    return {};
}
