// The user pulls the end of the finished part of a bar: where the mouse stands in the bar, so much is done.
#pragma once

#include "chartpane/gestures/chart_drag.h"
#include "platform/com/variant.h"

class CItemBar;

class CPullPercent final : public IChartDrag {
public:
    CPullPercent(CWindowPane& chart, CItemBar& bar, const RECT& row, long moved);

    bool Step(POINT point) override;
    void Finish() override;
    void Cancel() override { Show(m_before); }
    HCURSOR GetCursor() override;

private:
    void Show(const CVariant& percent);

    CWindowPane& m_chart;
    CItemBar& m_bar;
    const RECT m_row;    // which shows the bar
    const long m_moved;  // to the right, the bar since the press
    const CVariant m_before;
    CVariant m_percent;
};
