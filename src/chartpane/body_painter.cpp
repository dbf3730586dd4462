/*
 * Paints the body of one chart picture from back to front, so the order of the calls in
 * PaintChartBody decides what covers what. The background picture, the zones behind, the colours
 * of rows and the marked times come first, then lines, links, bars and columns, and last the new
 * bar, the zones in front and the markers of today and now. Unit lines and links each have two
 * possible places, before or after the bars, and settings choose one of them. The rows and the
 * arranged bars come from the caller, while the links are arranged here.
 */
#include "chartpane/body_painter.h"

#include "bars/chart_model.h"
#include "chartpane/chart_setup.h"
#include "chartpane/columns/chart_columns.h"
#include "chartpane/row_bars.h"
#include "chartpane/row_grounds.h"
#include "chartpane/shown_links.h"
#include "chartpane/time_painter.h"
#include "chartpane/zone_painter.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/picture_display.h"

// The bar that the mouse creates, which may stand below the last row.
static void PaintNewBar(HDC dc, const RECT& body, const ScaleLayout& scale, const CShownRows& rows,
                        const std::optional<PulledBar>& pulled, long pitchBelow) {
    // A pulled bar with a key is left out here. Without a range in pixels there is nothing to
    // frame either.
    const auto range = pulled && !pulled->key ? scale.RangeToX(pulled->dates.start, pulled->dates.end) : std::nullopt;
    if (!range) return;
    const auto paint = [&](long rowTop, long rowHeight, const RECT& area) {
        constexpr int BarHeight = 11;
        // The frame is cut to the area of its rows, so one that is partly scrolled away doesn't
        // run over the rows of another band.
        const CIntersectClipRect inArea(dc, {body.left, area.top, body.right, area.bottom});
        // Centred in the row: with a height of 18 it begins (18 - 11) / 2 = 3 pixels below the
        // top.
        const long top = rowTop + (rowHeight - BarHeight) / 2;
        RECT frame = {body.left + range->left, top, body.left + range->right, top + BarHeight};
        DrawFocusRect(dc, &frame);
        // A second frame one pixel further in makes the dotted line two pixels thick.
        InflateRect(&frame, -1, -1);
        DrawFocusRect(dc, &frame);
    };
    if (pulled->item < 0) {
        const CRowGeometry& scrolled = rows.Of(RowBand::Scrolled);
        // Negative items count the places below the last row: -1 starts right at its bottom, -2
        // one pitch lower.
        return paint(scrolled.Bottom() - (pulled->item + 1) * pitchBelow, pitchBelow, scrolled.Area());
    }
    rows.ForEach([&](const RowSpan& row, const RECT& area) {
        if (row.item->GetHandle() == pulled->item) paint(row.top, row.height, area);
    });
}

void PaintChartBody(HDC dc, const ChartPicture& picture) {
    const auto& [host, setup, scale, list, body, rows, bars, links, background, pulled] = picture;
    if (IsRectEmpty(&body)) return;
    const CSharedLayer layers;
    const CIntersectClipRect onlyBody(dc, body);
    const ChartSettings& settings = setup.settings;
    SetTextColor(dc, ColourValue(settings.foreColor));

    const CRowGrounds grounds(host, list, settings, setup.rowColours, rows, body);
    CTimePainter time(setup.time, scale, settings, host.Look().Elements());

    if (background && background->GetPicture()) {
        background->SetSize(Width(body), Height(body));
        background->PaintAt(dc, body, body.left, body.top);
    }
    const CZonePainter zones(setup.markedZones, scale.Layout(), host.Look(), settings.backColor);
    // The same zones are painted twice: false takes those behind the rows' content, true, near the
    // end, those in front.
    zones.Paint(dc, body, false);
    time.PaintMagnifiedUnits(dc, body);
    grounds.PaintColours(dc);
    time.PaintNonworkingTime(dc, body, rows, setup.daysOff);
    time.PaintSelectedDates(dc, body, setup.selectedDates, scale.Layout());

    const bool areLinesBehind = scale.settings.gridLineStyle & ovGridLinesBehind;
    if (areLinesBehind) time.PaintUnitLines(dc, body, rows);
    grounds.PaintLines(dc, scale.settings.gridLineStyle);  // links may run along them; bars stay between them
    // Both places where links may be painted need this, so it stands before the first of them and
    // is done once.
    links.Arrange(body, scale.Layout(), rows);
    const bool areLinksBehind = host.ChartModel().links.settings.AreBehindBars();
    if (areLinksBehind) links.Paint(dc);
    bars.Paint(dc, body, scale.Layout(), rows, grounds);
    if (!settings.columns.format.empty()) CChartColumns(host.Look(), settings.columns).Paint(dc, body, rows);
    if (!areLinesBehind) time.PaintUnitLines(dc, body, rows);
    if (!areLinksBehind) links.Paint(dc);

    PaintNewBar(dc, body, scale.Layout(), rows, pulled, RowPitch(host.Model().items, list.rowHeight));
    zones.Paint(dc, body, true);
    time.PaintToday(dc, body, rows);
    if (background) time.PaintNow(dc, body);  // on paper, where there is none, it would stand still
}
