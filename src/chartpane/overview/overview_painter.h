// Draws the overview: the plan in miniature, and the units that can be picked for the time scale.
#pragma once

#include "chartpane/overview/overview_areas.h"

class CWindowPane;

// The context has the font of the chart.
class COverviewPainter {
public:
    COverviewPainter(HDC dc, CWindowPane& chart) : m_dc(dc), m_chart(chart) {}

    void PaintGround(const RECT& rect);
    void PaintPlan(const PlanScale& plan, bool withLines);
    void PaintUnits(const UnitCells& units);

private:
    void PaintSelection(const RECT& rect, long transparent);
    void PaintRows(const PlanScale& plan);
    void PaintLevelLines(const PlanScale& plan);

    HDC m_dc;
    CWindowPane& m_chart;
};
