// A press on the histogram: its upper edge is pulled, elsewhere it does what the time scale does.
#pragma once

#include "chartpane/chart_mouse.h"

class CHistogramPress final : public IChartGesture {
public:
    CHistogramPress(CWindowPane& chart, IChartGesture& header) : m_chart(chart), m_header(header) {}

    std::unique_ptr<IPressAim> AimAt(const ChartPress& press) override;
    HCURSOR CursorAt(POINT point) override;

private:
    bool IsAt(POINT point) const;
    POINT InHeader(POINT point) const;  // at the same date, in its lowest level

    CWindowPane& m_chart;
    IChartGesture& m_header;
};
