// The bar between list and chart: pulled, it shares the control's width out anew; its two arrows, where the host shows
// them, give the chart all of it or nothing.
#pragma once

#include "chartpane/chart_mouse.h"

class CWindowPane;
struct ILook;

// As hosts dress it, or raised.
void PaintSplitterBar(HDC dc, const RECT& rect, ILook& look, OLE_COLOR beneath);

class CSplitter final : public IChartGesture {
public:
    explicit CSplitter(CWindowPane& chart) : m_chart(chart) {}

    std::unique_ptr<IPressAim> AimAt(const ChartPress& press) override;
    HCURSOR CursorAt(POINT point) override;
    void Paint(HDC dc, const RECT& rect);
    RECT ArrowsIn(const RECT& splitter);  // one above the other; empty where the host doesn't show them

private:
    enum class Arrow { None, ToLeft, ToRight };
    Arrow ArrowAt(POINT point);
    bool CanBePulledAt(POINT point);

    void Click(Arrow arrow);
    void Pull(POINT press);
    void SetChartWidth(long width);

    CWindowPane& m_chart;
};
