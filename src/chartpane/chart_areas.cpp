/*
 * Shares the chart's window out among splitter, header, body, histogram and scroll bar. The first
 * PlaceChart does this from measures alone; the second asks the host for them and then cuts the
 * body at the end of the scrollable range.
 */
#include "chartpane/chart_areas.h"

#include <algorithm>

#include "chartpane/chart_host.h"
#include "chartpane/chart_setup.h"
#include "platform/dpi.h"

ChartAreas PlaceChart(const ChartSurroundings& list) {
    const SIZE chart = list.chart;
    const LONG splitter = std::min<LONG>(list.splitterWidth, chart.cx);
    const LONG left = list.isChartOnLeft ? 0 : splitter, right = left + chart.cx - splitter;
    // The limits keep heights from going negative in a low window. With a chart 300 high, a header
    // of 20, a scroll bar of 17 and a histogram of 50, the body reaches from 20 to 233.
    const LONG header = std::min<LONG>(list.headerHeight, chart.cy);
    const LONG bottom = std::max<LONG>(header, chart.cy - list.scrollBarHeight);
    const LONG bodyBottom = std::max<LONG>(header, bottom - (list.histogram.bottom - list.histogram.top));
    return {.splitter = list.isChartOnLeft ? RECT{right, 0, chart.cx, chart.cy} : RECT{0, 0, splitter, chart.cy},
            .header = {left, 0, right, header},
            .body = {left, header, right, bodyBottom},
            .histogram = {left, bodyBottom, right, bottom},
            .scrollBar = {left, bottom, right, chart.cy}};
}

ChartAreas PlaceChart(IChartHost& host, ChartSetup& setup) {
    ChartAreas areas = PlaceChart(host.Surroundings());
    const std::optional<int> end = setup.time.EndOfRange();
    // Just the body gets narrower; header and histogram keep the full width.
    if (end) areas.body.right = std::min(areas.body.right, areas.body.left + *end);
    return areas;
}

long SplitterWidth(long onResizeControl, bool isListSeen) {
    constexpr int Usual = 6, WithArrows = 8;
    // Both flags and no others must be set, since this compares the whole value.
    if (onResizeControl == (ovResizeChart | ovDisableSplitter) && !isListSeen) return 0;
    return DPIScaleX(onResizeControl & ovSplitterShowButtons ? WithArrows : Usual);
}
