/*
 * Splits a press on the histogram band between its upper edge, a link in its text and the time
 * scale. What the first two leave goes to the header's gesture, with the point moved into the
 * header.
 */
#include "chartpane/histogram/histogram_press.h"

#include "chartpane/chart_areas.h"
#include "chartpane/histogram/histogram.h"
#include "chartpane/window_pane.h"
#include "platform/drawing/shared_images.h"

bool CHistogramPress::IsAt(POINT point) const {
    const RECT band = m_chart.Areas().histogram;
    return PtInRect(&band, point);
}

// The bottom of a rectangle lies just outside it, hence the pixel above.
POINT CHistogramPress::InHeader(POINT point) const { return {point.x, m_chart.Areas().header.bottom - 1}; }

std::unique_ptr<IPressAim> CHistogramPress::AimAt(const ChartPress& press) {
    if (!IsAt(press.point)) return nullptr;
    if (auto edge = m_chart.Histogram().AimAt(press)) return edge;
    // An aim that does nothing, but not null: the press stops here instead of reaching the time
    // scale.
    if (press.link) return MakeAim([](const MousePress&) {});
    ChartPress inHeader = press;
    inHeader.point = InHeader(press.point);
    return m_header.AimAt(inHeader);
}

HCURSOR CHistogramPress::CursorAt(POINT point) {
    if (!IsAt(point)) return nullptr;
    if (m_chart.Histogram().LinkAt(point)) return GetSharedCursor(SharedCursor::Hand);
    const HCURSOR ofEdge = m_chart.Histogram().CursorAt(point);
    return ofEdge ? ofEdge : m_header.CursorAt(InHeader(point));
}
