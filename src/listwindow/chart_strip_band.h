// A part of the chart that the list's window shows: the overview across both, or the scales beside the histogram.
#pragma once

#include "chartpane/chart_room.h"
#include "listwindow/list_band.h"

class CChartStripBand final : public IListBand {
public:
    CChartStripBand(IChartRoom& chart, IChartStrip* (IChartRoom::*strip)()) : m_chart(chart), m_strip(strip) {}

    IMouseTarget& Mouse() override { return *Strip(); }
    int GetHeight() override { return Strip() ? Strip()->Height() : 0; }
    void Paint(HDC dc, const RECT& band, const ColumnAreas&) override { Strip()->Paint(dc, band); }

private:
    IChartStrip* Strip() const { return (m_chart.*m_strip)(); }
    IChartRoom& m_chart;
    IChartStrip* (IChartRoom::*m_strip)();
};
