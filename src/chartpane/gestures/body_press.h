// A press among the rows of the chart: on a bar or beside one, it pulls something, and a click selects.
#pragma once

#include "chartpane/chart_mouse.h"
#include "chartpane/gestures/select_click.h"

class CBodyPress final : public IChartGesture {
public:
    explicit CBodyPress(CWindowPane& chart) : m_chart(chart), m_click(chart) {}

    bool Begin(const MousePress& press) override;

private:
    void SelectByFrame(const MousePress& press);

    CWindowPane& m_chart;
    CSelectClick m_click;
};
