// A part of the chart that the list's window shows: the overview across both, or the scales beside the histogram.
#pragma once

#include "chartpane/chart_room.h"
#include "listwindow/list_band.h"
#include "listwindow/list_layout.h"

class CChartStripBand final : public IListBand {
public:
    CChartStripBand(IChartRoom& chart, IChartStrip* (IChartRoom::*strip)(), CListLayout& layout)
        : m_chart(chart), m_strip(strip), m_layout(layout) {}

    int GetHeight() override { return Strip() ? Strip()->Height() : 0; }
    void Paint(HDC dc, const RECT& band, const ColumnAreas&) override { Strip()->Paint(dc, band); }

    std::unique_ptr<IPressAim> AimAt(const MousePress& press) override {
        const std::shared_ptr<IPressAim> aim = Strip()->AimAt(InChart(press));
        return MakeAim([=, this](const MousePress& press) {
            if (aim) aim->OnPress(InChart(press));
        });
    }
    void OnHover(POINT point) override { Strip()->OnHover(InChart(point)); }
    void OnLeave() override { Strip()->OnLeave(); }
    HCURSOR CursorAt(POINT point) override { return Strip()->CursorAt(InChart(point)); }

private:
    IChartStrip* Strip() const { return (m_chart.*m_strip)(); }
    POINT InChart(POINT point) const {
        const RECT& chart = m_layout.Areas().chart;
        return {point.x - chart.left, point.y - chart.top};
    }
    MousePress InChart(MousePress press) const {
        press.point = InChart(press.point);
        return press;
    }

    IChartRoom& m_chart;
    IChartStrip* (IChartRoom::*m_strip)();
    CListLayout& m_layout;
};
