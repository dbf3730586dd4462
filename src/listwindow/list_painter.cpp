#include "listwindow/list_painter.h"

#include "appearance/scroll_strip.h"
#include "cells/row_painter.h"
#include "listwindow/list_band.h"
#include "listwindow/list_layout.h"
#include "listwindow/window_look.h"
#include "platform/drawing/drag_frame.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/pattern_line.h"

namespace {

void PaintStrip(HDC dc, IListBand& strip, const RECT& rect, const ColumnAreas& columns) {
    if (!RectVisible(dc, &rect)) return;
    const CIntersectClipRect onlyStrip(dc, rect);
    strip.Paint(dc, rect, columns);
}

void FillBackground(HDC dc, CWindowLook& look, const ColumnArea& area, const RECT& rect) {
    if (area.locked || !look.picture.GetPicture()) {
        const OLE_COLOR colour = area.locked ? look.settings.backColorLock : look.settings.backColor;
        return DrawGround(look.elements, colour, look.settings.backColor, dc, rect);
    }
    look.picture.SetSize(Width(area.rect), Height(area.rect));
    look.picture.PaintAt(dc, rect, area.rect.left, area.rect.top);
}

void PaintRowsOver(HDC dc, CWindowLook& look, CCellTexts& texts, const CRowGeometry& rows, ColumnArea area) {
    area.rect.top = area.whole.top = rows.Area().top;
    area.rect.bottom = area.whole.bottom = rows.Area().bottom;
    if (IsRectEmpty(&area.rect) || !RectVisible(dc, &area.rect)) return;

    const CIntersectClipRect onlyArea(dc, area.rect);
    FillBackground(dc, look, area, area.rect);
    if (area.columns.empty()) return;
    PaintRows(texts, dc, rows, area);
    PaintBelowLastRow(texts, dc, rows, area);
}

// Locked rows at the bottom have no line of another row above them.
void PaintEdgeAbove(HDC dc, const ListSettings& settings, const RECT& band) {
    if (IsRectEmpty(&band) || !settings.HasRowLines()) return;
    DrawLineH(dc, band.left, band.right, band.top, ColourValue(settings.gridLineColor),
              PatternOfHLines(settings.gridLineStyle));
}

}  // namespace

void PaintList(HDC dc, CListLayout& layout, CWindowLook& look, CCellTexts& texts, int scrolledBy) {
    const CSavedContext saved(dc);
    SelectObject(dc, look.Font());
    SetBkMode(dc, TRANSPARENT);

    const ListAreas areas = layout.Areas();
    const ColumnAreas columns = layout.Columns();
    for (const ListBand& band : layout.Bands()) PaintStrip(dc, band.strip, areas.*band.place, columns);
    for (const RowBand band : {RowBand::Top, RowBand::Scrolled, RowBand::Bottom}) {
        const CRowGeometry rows = layout.Rows(band);
        SetBrushOrgEx(dc, 0, band == RowBand::Scrolled ? scrolledBy : 0, nullptr);
        PaintRowsOver(dc, look, texts, rows, columns.locked);
        PaintRowsOver(dc, look, texts, rows, columns.scrolled);
    }
    // The sort bar ends where the chart begins, and the chart begins below it.
    const RECT corner = {areas.chart.left, areas.sortBar.top, areas.chart.right, areas.sortBar.bottom};
    if (!IsRectEmpty(&corner)) DrawGround(look.elements, look.settings.backColor, look.settings.backColor, dc, corner);
    PaintDragFrame(dc, look.dragFrame, areas.rows);
    PaintEdgeAbove(dc, look.settings, areas.lockedBottom);
    if (!layout.Bar(ovHScroll).isShown) PaintScrollStrip(dc, look, areas.horizontalBar);
}
