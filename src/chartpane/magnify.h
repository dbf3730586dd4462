// A double click on a unit of the time scale magnifies it, another one gives it its usual width again.
#pragma once

#include "chartpane/chart_mouse.h"

class CMagnifyGesture final : public IChartGesture {
public:
    explicit CMagnifyGesture(CWindowPane& chart) : m_chart(chart) {}

    bool Begin(const MousePress& press) override;

private:
    bool IsOnUnit(const MousePress& press) const;

    CWindowPane& m_chart;
};
