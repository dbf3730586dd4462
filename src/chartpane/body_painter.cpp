#include "chartpane/body_painter.h"

#include "bars/links/links_bars.h"
#include "chartpane/row_grounds.h"
#include "chartpane/time_painter.h"
#include "chartpane/window_pane.h"
#include "chartpane/zone_painter.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"

void PaintChartBody(HDC dc, const RECT& body, CWindowPane& chart) {
    if (IsRectEmpty(&body)) return;
    PROTECTDELETEDOBJECT protect;  // owners that draw their bars may remove items
    const CIntersectClipRect onlyBody(dc, body);
    const ChartSettings& settings = chart.settings;
    CViewTimeScaleLevels& scale = chart.time.scale;
    SetTextColor(dc, ColourValue(settings.foreColor));

    chart.RowBars().Arrange(body, scale.Layout());  // rows may get another height by it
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
    time.PaintSelectedDates(dc, body, chart.selectedDates);

    const bool areLinesBehind = scale.settings.gridLineStyle & ovGridLinesBehind;
    if (areLinesBehind) time.PaintUnitLines(dc, body, rows);
    chart.Links().Arrange(body, scale.Layout(), rows);
    const bool areLinksBehind = chart.Host().Links().settings.AreBehindBars();
    if (areLinksBehind) chart.Links().Paint(dc);
    chart.RowBars().Paint(dc, body, scale.Layout(), rows, grounds);
    if (!areLinksBehind) chart.Links().Paint(dc);
    grounds.PaintLines(dc, scale.settings.gridLineStyle);
    if (!areLinesBehind) time.PaintUnitLines(dc, body, rows);

    zones.Paint(dc, body, true);
    time.PaintToday(dc, body, rows);
    time.PaintNow(dc, body);
}
