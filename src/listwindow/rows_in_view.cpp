#include "listwindow/rows_in_view.h"

#include "listwindow/list_layout.h"

std::optional<CRowGeometry> FindRowsWith(CListLayout& layout, const CWindowListItem& item) {
    for (const RowBand band : {RowBand::Top, RowBand::Bottom, RowBand::Scrolled}) {
        CRowGeometry rows = layout.Rows(band);
        if (rows.Of(item)) return rows;
    }
    return std::nullopt;
}
