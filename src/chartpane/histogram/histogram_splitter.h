// The bar above the histogram, from side to side of the control: pulled, it makes the histogram higher or lower.
#pragma once

#include <windows.h>

class CWindowPane;
struct ChartSurroundings;

class CHistogramSplitter {
public:
    explicit CHistogramSplitter(CWindowPane& chart) : m_chart(chart) {}

    static long Thickness();

    // Chart and list paint their own parts of it.
    void PaintInChart(HDC dc, const RECT& part, const ChartSurroundings& list) const;
    void PaintBelowList(HDC dc, const RECT& part, const ChartSurroundings& list) const;

    void Pull(POINT press);  // until the button goes up

private:
    void Paint(HDC dc, const RECT& part, const RECT& whole) const;

    CWindowPane& m_chart;
};
