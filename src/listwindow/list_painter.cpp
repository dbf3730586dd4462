#include "listwindow/list_painter.h"

#include "listwindow/list_band.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_look.h"
#include "platform/drawing/gdi.h"

namespace {

void PaintBand(HDC dc, IListBand* band, const RECT& rect, const ColumnAreas& columns) {
    if (!band || !RectVisible(dc, &rect)) return;
    const CIntersectClipRect onlyBand(dc, rect);
    band->Paint(dc, rect, columns);
}

void PaintRows(HDC dc, IRowsPainter& painter, const RowArea& rows, const ColumnArea& columns) {
    RECT place = rows.rect;
    place.left = columns.rect.left;
    place.right = columns.rect.right;
    if (IsRectEmpty(&place) || !RectVisible(dc, &place)) return;

    const CIntersectClipRect onlyPlace(dc, place);
    RECT free = place;
    for (const ShownRow& row : rows.rows) {
        const RECT rect = {place.left, row.top, place.right, row.Bottom()};
        if (RectVisible(dc, &rect)) painter.PaintRow(dc, row, columns);
        free.top = row.Bottom();
    }
    if (free.top < free.bottom && RectVisible(dc, &free)) painter.PaintFreeRoom(dc, free, columns);
}

}  // namespace

void PaintList(HDC dc, CListLayout& layout, const IListLook& look) {
    const CSavedContext saved(dc);
    SelectObject(dc, look.Font());
    SetBkMode(dc, TRANSPARENT);

    const ListAreas& areas = layout.Areas();
    const ColumnAreas& columns = layout.Columns();
    const ListParts& parts = layout.parts;
    PaintBand(dc, parts.header, areas.header, columns);
    PaintBand(dc, parts.sortBar, areas.sortBar, columns);
    for (const RowBand band : {RowBand::Top, RowBand::Scrolled, RowBand::Bottom}) {
        const RowArea rows = layout.Rows(band);
        PaintRows(dc, *parts.rows, rows, columns.locked);
        PaintRows(dc, *parts.rows, rows, columns.scrolled);
    }
    PaintBand(dc, parts.filterBar, areas.filterBar, columns);
}
