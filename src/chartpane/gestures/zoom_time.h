// The user pulls a label of the time scale wider or narrower, and all units with it. The date that was pressed stays
// under the mouse.
#pragma once

#include <vector>

#include "chartpane/gestures/chart_drag.h"
#include "timescale/scale/inside_zooms.h"
#include "timescale/scale/level.h"
#include "timescale/scale/unit_size.h"

class CZoomTime final : public IChartDrag {
public:
    // The mouse pulls so many pixels of the label, up to where it was pressed.
    CZoomTime(CWindowPane& chart, int pressX, long level, int pulledPixels);

    bool Step(POINT point) override;
    void Finish() override;
    void Cancel() override;
    void Paint(HDC dc, const RECT& body) override;
    HCURSOR GetCursor() override;

private:
    void PutDateAt(int x);

    CWindowPane& m_chart;
    const long m_level;
    const DATE m_date;
    const std::vector<CTimeScaleLevel> m_levelsBefore;
    const CInsideZoomLevel m_insideBefore;
    const long m_widthBefore;

    // They begin anew with each other unit.
    int m_pressX;
    int m_pulled;
    double m_unitsPulled;
};
