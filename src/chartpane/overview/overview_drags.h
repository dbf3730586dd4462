// What the user pulls in the overview: the dates that the chart shows, a unit for its time scale, or the dates that it
// shall zoom to.
#pragma once

#include "chartpane/gestures/chart_drag.h"
#include "chartpane/overview/overview_areas.h"
#include "timescale/scale/scale_units.h"

class CViewTimeScaleLevels;

DATE FloorToUnit(DATE date, const CViewTimeScaleLevels& scale);  // of the base level

// As far as the plan goes. One that the chart has room for comes to its middle.
void ScrollInPlan(CWindowPane& chart, const PlanScale& plan, DATE firstDate);
void SetUnit(CWindowPane& chart, const PlanScale& plan, UnitEnum unit);  // from the date on that comes first now

class CPullBand final : public IChartDrag {
public:
    CPullBand(CWindowPane& chart, const PlanScale& plan, POINT press);

    bool Step(POINT point) override;
    void Cancel() override;
    HCURSOR GetCursor() override;

private:
    void ScrollRows(long y);

    CWindowPane& m_chart;
    const PlanScale m_plan;
    const double m_daysToPress;       // from the first date in the chart
    const std::optional<long> m_row;  // the first in view at the press; none when rows stay where they are
};

class CPickUnit final : public IChartDrag {
public:
    CPickUnit(CWindowPane& chart, const PlanScale& plan, const UnitCells& units);

    bool Step(POINT point) override;
    void Cancel() override { m_before.PutBack(); }

private:
    CWindowPane& m_chart;
    const PlanScale m_plan;
    const UnitCells m_units;
    const CScaleUnits m_before;
};

class CPickDates final : public IChartDrag {
public:
    CPickDates(CWindowPane& chart, const PlanScale& plan, POINT press);

    bool Step(POINT point) override;
    void Cancel() override { m_before.PutBack(); }

private:
    CWindowPane& m_chart;
    const PlanScale m_plan;
    const DATE m_pressed;
    const CScaleUnits m_before;
};
