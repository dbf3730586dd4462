#include "chartpane/time_painter.h"

#include <algorithm>
#include <tuple>

#include "chartpane/chart_settings.h"
#include "chartpane/time_axis.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/hatch.h"
#include "timescale/scale/nonworking_bands.h"
#include "timescale/scale/scale_painter.h"

void CTimePainter::PaintHeader(HDC dc, const RECT& header) {
    const CSavedContext saved(dc);
    const CIntersectClipRect onlyHeader(dc, header);
    ::PaintHeader(dc, header, m_time.scale);
}

void CTimePainter::PaintBehindRows(HDC dc, const RECT& body) {
    if (IsRectEmpty(&body)) return;
    const CIntersectClipRect onlyBody(dc, body);
    PaintInsideZoomGrounds(dc, body, m_time.scale);
    PaintNonworkingTime(dc, body);
    if (m_settings.HasVLines()) PaintLevelGridLines(dc, body, m_time.scale);
    PaintNow(dc, body);
}

void CTimePainter::PaintNonworkingTime(HDC dc, const RECT& body) {
    for (const NonworkingBand& band : FindNonworkingBands(m_time.scale)) {
        const RECT rect = {body.left + band.x, body.top, body.left + band.x + band.width, body.bottom};
        const auto& [pattern, colour] =
            band.isHours ? std::tie(m_settings.nonworkingHoursPattern, m_settings.nonworkingHoursColor)
                         : std::tie(m_settings.nonworkingDaysPattern, m_settings.nonworkingDaysColor);
        FillHatch(dc, rect, pattern, ColourValue(colour));
    }
}

void CTimePainter::PaintNow(HDC dc, const RECT& body) {
    const CNowMark& now = m_time.now;
    if (!now.IsShown()) return;
    const ScaleLayout& layout = m_time.scale.Layout();
    const DatePlace start = layout.DateToX(now.GetStart()), end = layout.DateToX(now.GetEnd());
    if (start.side != DateSide::Inside) return;

    int x = start.x, width = end.side == DateSide::Inside ? std::max(end.x - start.x, 1) : 1;
    if (now.width > 0) {
        x -= (now.width - width) / 2;
        width = now.width;
    }
    const RECT mark = {body.left + x, body.top, body.left + x + width, body.bottom};
    DrawThrough(dc, mark, AlphaOf(now.transparency), [&](HDC layer) { DrawColour(m_elements, now.GetColor(), layer, mark); });
}
