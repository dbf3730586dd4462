/*
 * Paints the list in one pass: first the bands that are strips, then the three bands of rows over
 * the locked and the scrolled columns, and last what must lie on top of the rows. The layout
 * supplies the places, and strips and rows outside the context's clipping are skipped before any
 * work is done. Each area of rows is clipped to its own rectangle, so a cell can't draw into its
 * neighbours.
 */
#include "listwindow/list_painter.h"

#include "appearance/scroll_strip.h"
#include "cells/cell_texts.h"
#include "cells/row_painter.h"
#include "listwindow/header/header_settings.h"
#include "listwindow/list_band.h"
#include "listwindow/list_layout.h"
#include "listwindow/window_look.h"
#include "platform/drawing/drag_frame.h"
#include "platform/drawing/drawing_scopes.h"
#include "platform/drawing/pattern_line.h"

namespace {

void PaintStrip(HDC dc, IListBand& strip, const RECT& rect, const ColumnAreas& columns) {
    if (!RectVisible(dc, &rect)) return;
    const CIntersectClipRect onlyStrip(dc, rect);
    strip.Paint(dc, rect, columns);
}

void FillBackground(HDC dc, const IListLook& look, const ColumnArea& area, CPictureDisplay* picture) {
    const ListSettings& settings = look.Settings();
    // Locked columns keep their own colour even when there is a picture.
    if (area.locked || !picture || !picture->GetPicture()) {
        const OLE_COLOR colour = area.locked ? settings.backColorLock : settings.backColor;
        return DrawGround(look.Elements(), colour, settings.backColor, dc, area.rect);
    }
    // One picture display serves every band of rows, and their heights differ, so the size is set
    // again before each use.
    picture->SetSize(Width(area.rect), Height(area.rect));
    picture->PaintAt(dc, area.rect, area.rect.left, area.rect.top);
}

}  // namespace

void PaintRowsOver(HDC dc, CCellTexts& texts, const CRowGeometry& rows, ColumnArea area, CPictureDisplay* picture) {
    // The area is a copy: its columns give left and right, the rows give top and bottom. So one
    // ColumnArea serves all bands.
    area.rect.top = area.whole.top = rows.Area().top;
    area.rect.bottom = area.whole.bottom = rows.Area().bottom;
    if (IsRectEmpty(&area.rect) || !RectVisible(dc, &area.rect)) return;

    const CIntersectClipRect onlyArea(dc, area.rect);
    FillBackground(dc, texts.Look(), area, picture);
    if (area.columns.empty()) return;
    PaintRows(texts, dc, rows, area);
    PaintBelowLastRow(texts, dc, rows, area);
}

void PaintEdgeAbove(HDC dc, const ListSettings& settings, const RECT& lockedBottom) {
    if (IsRectEmpty(&lockedBottom) || !settings.HasRowLines()) return;
    DrawLineH(dc, lockedBottom.left, lockedBottom.right, lockedBottom.top, ColourValue(settings.gridLineColor),
              PatternOfHLines(settings.gridLineStyle));
}

void PaintAboveChart(HDC dc, const ListAreas& areas, const IListLook& look, const HeaderSettings& header) {
    const RECT rect = {areas.chart.left, areas.sortBar.top, areas.chart.right, areas.sortBar.bottom};
    if (IsRectEmpty(&rect) || !RectVisible(dc, &rect)) return;
    DrawGround(look.Elements(), header.sortBar.backColor, look.Settings().backColor, dc, rect);
}

void PaintList(HDC dc, CListLayout& layout, CWindowLook& look, CCellTexts& cells, int scrolledBy) {
    const CTextContext texts(dc, look.Font());
    const ListAreas areas = layout.Areas();
    const ColumnAreas columns = layout.Columns();
    for (const ListBand& band : layout.Bands()) PaintStrip(dc, band.strip, areas.*band.place, columns);
    for (const RowBand band : {RowBand::Top, RowBand::Scrolled, RowBand::Bottom}) {
        const CRowGeometry rows = layout.Rows(band);
        // Only scrolled rows had their pixels moved; locked ones keep their dots at origin 0.
        const CBrushOrigin inStep(dc, 0, band == RowBand::Scrolled ? scrolledBy : 0);
        PaintRowsOver(dc, cells, rows, columns.locked, &look.picture);
        PaintRowsOver(dc, cells, rows, columns.scrolled, &look.picture);
    }
    // After the rows, which would otherwise cover the frame.
    PaintDragFrame(dc, look.dragFrame, areas.rows);
    PaintEdgeAbove(dc, look.settings, areas.lockedBottom);
    if (!layout.Bar(ovHScroll).isShown) PaintScrollStrip(dc, look, areas.horizontalBar);
}
