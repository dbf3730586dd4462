// A frame that the user pulls over the rows selects the bars and links that it touches.
#pragma once

#include <vector>

#include "bars/selection/chart_selection.h"
#include "chartpane/gestures/chart_drag.h"

class CSelectFrame final : public IChartDrag {
public:
    CSelectFrame(CWindowPane& chart, POINT press);

    bool Step(POINT point) override;
    void Cancel() override;
    void Paint(HDC dc, const RECT& body) override;

private:
    CWindowPane& m_chart;
    const POINT m_press;
    RECT m_frame = {};
    const std::vector<ChartObject> m_before;
};
