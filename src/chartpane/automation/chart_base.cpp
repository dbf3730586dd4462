#include "chartpane/automation/chart_base.h"

namespace COM {

// By the layout, as all that stands in the chart: its window moves there with the next refresh.
POINT CChartBase::PointInChart(long x, long y) const {
    POINT point = {x, y};
    if (x == -1 && y == -1) {
        GetCursorPos(&point);
        ScreenToClient(GetParent(Pane().GetWindow()), &point);
    }
    const POINT chart = Pane().Host().Surroundings().place;
    return {point.x - chart.x, point.y - chart.y};
}

}  // namespace COM
