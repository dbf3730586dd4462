// The user pulls the edge of a unit in the time scale: wider than the others, it is magnified.
#pragma once

#include "chartpane/gestures/chart_drag.h"
#include "timescale/calendar/date_units.h"

class CMagnifyUnit final : public IChartDrag {
public:
    CMagnifyUnit(CWindowPane& chart, int pressX, DATE unit);

    bool Step(POINT point) override;
    void Finish() override;
    void Cancel() override;
    HCURSOR GetCursor() override;

private:
    void Remove();

    CWindowPane& m_chart;
    const int m_pressX;
    const DATE m_unit;
    const std::optional<long> m_before;  // the width of one that was magnified already
};
