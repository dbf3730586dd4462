// The chart's overview, as a strip across the list and the chart.
#pragma once

#include "chartpane/chart_room.h"
#include "listwindow/list_band.h"
#include "listwindow/list_layout.h"

class COverviewBand final : public IListBand {
public:
    COverviewBand(IChartRoom& chart, CListLayout& layout) : m_chart(chart), m_layout(layout) {}

    int GetHeight() override { return m_chart.Overview() ? m_chart.Overview()->Height() : 0; }
    void Paint(HDC dc, const RECT& band, const ColumnAreas&) override { m_chart.Overview()->Paint(dc, band); }

    void OnPress(const MousePress& press) override {
        MousePress inChart = press;
        inChart.point = InChart(press.point);
        m_chart.Overview()->OnPress(inChart);
    }
    void OnHover(POINT point) override { m_chart.Overview()->OnHover(InChart(point)); }
    void OnLeave() override { m_chart.Overview()->OnLeave(); }

private:
    POINT InChart(POINT point) const {
        const RECT& chart = m_layout.Areas().chart;
        return {point.x - chart.left, point.y - chart.top};
    }

    IChartRoom& m_chart;
    CListLayout& m_layout;
};
