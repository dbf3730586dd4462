// A press on the cells of the list at the edge of the chart's rows.
#pragma once

#include "chartpane/chart_mouse.h"

// Boxes, icons and expand buttons there act as in the list. Captions leave the mouse to the bars below, but for the
// links in them.
class CColumnsPress final : public IChartGesture {
public:
    explicit CColumnsPress(CWindowPane& chart) : m_chart(chart) {}

    std::unique_ptr<IPressAim> AimAt(const ChartPress& press) override;
    HCURSOR CursorAt(POINT point) override;

private:
    CWindowPane& m_chart;
};
