// A press among the rows of the chart: on a bar or beside one it pulls something, and a click selects.
#pragma once

#include "chartpane/chart_mouse.h"
#include "chartpane/gestures/select_click.h"

class CBodyPress final : public IChartGesture {
public:
    explicit CBodyPress(CWindowPane& chart) : m_chart(chart), m_click(chart) {}

    std::unique_ptr<IPressAim> AimAt(const ChartPress& press) override;
    HCURSOR CursorAt(POINT point) override;

private:
    CWindowPane& m_chart;
    CSelectClick m_click;
};
