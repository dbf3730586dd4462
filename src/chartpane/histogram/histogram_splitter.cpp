/*
 * Paints the bar above the histogram in two parts and lets the mouse pull it. Each part works out
 * the same whole bar and paints it clipped to itself, so that the two fit together. A pull runs
 * its own mouse loop, in which only a picture moves; the new height goes to the settings after the
 * loop, and the refresh of the rows follows.
 */
#include "chartpane/histogram/histogram_splitter.h"

#include <algorithm>

#include "bars/chart_changing.h"
#include "bars/chart_model.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_host.h"
#include "chartpane/chart_settings.h"
#include "chartpane/splitter.h"
#include "chartpane/window_pane.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"
#include "platform/refresh.h"
#include "platform/track/drag_widget.h"
#include "platform/window/mouse_loop.h"

long CHistogramSplitter::Thickness() { return DPIScaleY(6); }

void CHistogramSplitter::PaintInChart(HDC dc, const RECT& part, const ChartSurroundings& list) const {
    RECT whole = part;
    list.isChartOnLeft ? whole.right += Width(list.histogram) : whole.left -= Width(list.histogram);
    Paint(dc, part, whole);
}

void CHistogramSplitter::PaintBelowList(HDC dc, const RECT& part, const ChartSurroundings& list) const {
    RECT whole = part;
    list.isChartOnLeft ? whole.left -= list.chart.cx : whole.right += list.chart.cx;
    Paint(dc, part, whole);
}

void CHistogramSplitter::Paint(HDC dc, const RECT& part, const RECT& whole) const {
    if (IsRectEmpty(&part)) return;
    const CIntersectClipRect onlyPart(dc, part);
    PaintSplitterBar(dc, whole, m_chart.Host().Look(), m_chart.settings.backColor);
}

// A picture of the bar follows the mouse; rows and loads get their new heights when the button goes up.
void CHistogramSplitter::Pull(POINT press) {
    IChartHost& host = m_chart.Host();
    const CChartChanging changing(m_chart.Model(), ovHSplitterChange);
    // Set up before the mouse loop, during which the window can go away.
    const CWindowWatch window(m_chart);
    if (!m_chart.GetWindow()) return;
    RECT chart;
    GetWindowRect(m_chart.GetWindow(), &chart);
    const ChartAreas areas = m_chart.Areas();
    const long top = chart.top + areas.header.bottom, bottom = chart.top + areas.histogram.bottom;

    // Stands before the image, whose painter refers to it, and so outlives it.
    const ChartSurroundings list = host.Surroundings();
    const track::Painter paint = [&](HDC dc, const RECT& rect) { PaintInChart(dc, rect, list); };
    track::CDragWidget image(m_chart.GetWindow(), paint, {.alpha = 164});
    const long thickness = Thickness(), before = m_chart.settings.histogram.height;
    ClientToScreen(m_chart.GetWindow(), &press);  // the mouse may be elsewhere by now, or have let go
    long height = before, last = press.y;
    const auto pull = [&](POINT cursor) {
        // The inner maximum keeps the range valid for clamp when the header ends below the band.
        const long y = std::clamp(cursor.y, top, std::max(top, bottom));
        // The first step is compared with the press itself, so a click without a move up or down
        // leaves the height as it was.
        if (std::exchange(last, y) == y) return false;
        // The mouse holds the middle of the bar: with the bottom at 500, the mouse at 400 and a
        // bar of 6 the height is 103, and the picture goes from 397 to 403.
        height = std::max(bottom - y + thickness / 2, 0L);
        image.ShowAt({chart.left, bottom - height, chart.right, bottom - height + thickness});
        return false;
    };
    const MouseLoopResult loop = CaptureMouseLoop({.window = m_chart.GetWindow(), .step = pull}, host.Input());
    // Comes before the settings are touched, as the chart may have gone with its window.
    if (!loop.completed || window.IsGone() || height == before) return;
    m_chart.settings.histogram.height = height;
    const CRefreshScope refresh(host.RefreshLock(), Refresh::Rows);
}
