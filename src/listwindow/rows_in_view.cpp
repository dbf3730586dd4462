#include "listwindow/rows_in_view.h"

#include "listwindow/list_layout.h"
#include "model/items.h"

namespace {

bool IsScrolledOutAbove(CListLayout& layout, const CWindowListItem& item) {
    const long top = layout.Position().Here().row;
    return top > 0 && !layout.HasLifted() && item.GetItems().Rows().RowOf(item) < top;
}

}  // namespace

std::optional<CRowGeometry> FindRowsWith(CListLayout& layout, const CWindowListItem& item) {
    for (const RowBand band : {RowBand::Top, RowBand::Bottom, RowBand::Scrolled}) {
        // Screen readers ask for all rows, one by one.
        if (band == RowBand::Scrolled && IsScrolledOutAbove(layout, item)) break;
        CRowGeometry rows = layout.Rows(band);
        if (rows.Of(item)) return rows;
    }
    return std::nullopt;
}
