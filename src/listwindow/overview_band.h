// The chart's overview, as a strip across the list and the chart.
#pragma once

#include "chartpane/window_pane.h"
#include "listwindow/list_band.h"

class COverviewBand final : public IListBand {
public:
    explicit COverviewBand(CWindowPane& chart) : m_chart(chart) {}

    int GetHeight() override { return m_chart.Overview().Height(); }
    void Paint(HDC dc, const RECT& band, const ColumnAreas&) override { m_chart.Overview().Paint(dc, band); }

    void OnPress(const MousePress& press) override {
        MousePress inChart = press;
        inChart.point = InChart(press.point);
        m_chart.Overview().OnPress(inChart);
    }
    void OnHover(POINT point) override { m_chart.Overview().OnHover(InChart(point)); }
    void OnLeave() override { m_chart.Overview().OnLeave(); }

private:
    POINT InChart(POINT point) const {
        const POINT chart = m_chart.Host().Surroundings().place;
        return {point.x - chart.x, point.y - chart.y};
    }

    CWindowPane& m_chart;
};
