// The user pulls a label of the time scale wider or narrower, and all units with it. The date that was pressed stays
// under the mouse.
#pragma once

#include "chartpane/gestures/chart_drag.h"
#include "timescale/scale/scale_units.h"
#include "timescale/scale/unit_size.h"

class CZoomTime final : public IChartDrag {
public:
    // The mouse pulls so many pixels of the label, up to where it was pressed.
    CZoomTime(CWindowPane& chart, int pressX, long level, int pulledPixels);

    bool Step(POINT point) override;
    void Finish() override;
    void Cancel() override { m_before.PutBack(); }
    void Paint(HDC dc, const RECT& body) override;
    HCURSOR GetCursor() override;

private:
    void PutDateAt(int x);

    CWindowPane& m_chart;
    const long m_level;
    const DATE m_date;
    const CScaleUnits m_before;

    // They begin anew with each other unit.
    int m_pressX;
    int m_pulled;
    double m_unitsPulled;
};
