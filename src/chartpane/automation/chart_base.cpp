#include "chartpane/automation/chart_base.h"

namespace COM {

POINT CChartBase::PointInChart(long x, long y) const {
    POINT point = {x, y};
    const HWND chart = Pane().GetWindow();
    if (x == -1 && y == -1) {
        GetCursorPos(&point);
    } else {
        ClientToScreen(GetParent(chart), &point);
    }
    ScreenToClient(chart, &point);
    return point;
}

}  // namespace COM
