#include "chartpane/body_painter.h"

#include "bars/chart_model.h"
#include "bars/links/links_bars.h"
#include "chartpane/row_bars.h"
#include "chartpane/row_grounds.h"
#include "chartpane/shown_links.h"
#include "chartpane/time_painter.h"
#include "chartpane/window_pane.h"
#include "chartpane/zone_painter.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"

// The bar that the mouse creates, which may stand below the last row.
static void PaintNewBar(HDC dc, const RECT& body, const ScaleLayout& scale, const CShownRows& rows,
                        const std::optional<PulledBar>& pulled, long heightBelow) {
    const auto range = pulled && !pulled->key ? scale.RangeToX(pulled->dates.start, pulled->dates.end) : std::nullopt;
    if (!range) return;
    const auto paint = [&](long rowTop, long rowHeight, const RECT& area) {
        constexpr int BarHeight = 11;
        const CIntersectClipRect inArea(dc, {body.left, area.top, body.right, area.bottom});
        const long top = rowTop + (rowHeight - BarHeight) / 2;
        RECT frame = {body.left + range->left, top, body.left + range->right, top + BarHeight};
        DrawFocusRect(dc, &frame);
        InflateRect(&frame, -1, -1);
        DrawFocusRect(dc, &frame);
    };
    if (pulled->item < 0) {
        const CRowGeometry& scrolled = rows.Of(RowBand::Scrolled);
        return paint(scrolled.Bottom() - (pulled->item + 1) * heightBelow, heightBelow, scrolled.Area());
    }
    rows.ForEach([&](const RowSpan& row, const RECT& area) {
        if (row.item->GetHandle() == pulled->item) paint(row.top, row.height, area);
    });
}

void PaintChartBody(HDC dc, const RECT& body, CWindowPane& chart) {
    if (IsRectEmpty(&body)) return;
    PROTECTDELETEDOBJECT protect;  // owners that draw their bars may remove items
    const CSharedLayer layers;
    const CIntersectClipRect onlyBody(dc, body);
    const ChartSettings& settings = chart.settings;
    CViewTimeScaleLevels& scale = chart.time.scale;
    SetTextColor(dc, ColourValue(settings.foreColor));

    chart.RowBars().Arrange(body, scale.Layout(), chart.pulled);  // rows may get another height by it
    const CShownRows rows(chart.Host());
    const CRowGrounds grounds(chart.Host(), settings, chart.rowColours, rows, body);
    CTimePainter time(chart.time, settings, chart.Host().Look().Elements());

    if (chart.picture.GetPicture()) {
        chart.picture.SetSize(Width(body), Height(body));
        chart.picture.PaintAt(dc, body, body.left, body.top);
    }
    const CZonePainter zones(chart.markedZones, scale.Layout(), chart.Host().Look(), settings.backColor);
    zones.Paint(dc, body, false);
    time.PaintMagnifiedUnits(dc, body);
    grounds.PaintColours(dc);
    time.PaintNonworkingTime(dc, body, rows, chart.daysOff);
    time.PaintSelectedDates(dc, body, chart.selectedDates, scale.Layout());

    const bool areLinesBehind = scale.settings.gridLineStyle & ovGridLinesBehind;
    if (areLinesBehind) time.PaintUnitLines(dc, body, rows);
    grounds.PaintLines(dc, scale.settings.gridLineStyle);  // links may run along them; bars stay between them
    chart.Links().Arrange(body, scale.Layout(), rows);
    const bool areLinksBehind = chart.Model().links.settings.AreBehindBars();
    if (areLinksBehind) chart.Links().Paint(dc);
    chart.RowBars().Paint(dc, body, scale.Layout(), rows, grounds, chart.pulled);
    if (!areLinesBehind) time.PaintUnitLines(dc, body, rows);
    if (!areLinksBehind) chart.Links().Paint(dc);

    PaintNewBar(dc, body, scale.Layout(), rows, chart.pulled, chart.Host().Surroundings().rowHeight);
    zones.Paint(dc, body, true);
    time.PaintToday(dc, body, rows);
    time.PaintNow(dc, body);
}
