#include "chartpane/chart_areas.h"

#include <algorithm>

#include "chartpane/chart_host.h"
#include "platform/dpi.h"

ChartAreas PlaceChart(const ChartSurroundings& list) {
    constexpr int kSplitter = 6;
    const SIZE chart = list.chart;
    const LONG splitter = std::min<LONG>(DPIScaleX(kSplitter), chart.cx);
    const LONG left = list.isChartOnLeft ? 0 : splitter, right = left + chart.cx - splitter;
    const LONG header = std::min<LONG>(list.headerHeight, chart.cy);
    return {.splitter = list.isChartOnLeft ? RECT{right, 0, chart.cx, chart.cy} : RECT{0, 0, splitter, chart.cy},
            .header = {left, 0, right, header},
            .body = {left, header, right, std::max<LONG>(header, chart.cy - list.scrollBarHeight)}};
}
