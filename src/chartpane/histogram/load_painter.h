// Paints the loads into the histogram: columns, curves and stacks, the lines across them and their numbers.
#pragma once

#include "appearance/look.h"
#include "chartpane/histogram/load_slices.h"

class CLoadPainter {
public:
    // The left edge of the area is that of the time scale.
    CLoadPainter(HDC dc, const Loads& loads, const RECT& area, ILook& look)
        : m_dc(dc), m_loads(loads), m_area(area), m_look(look) {}

    void Paint() const;

private:
    using Heights = std::vector<long>;  // by unit, in pixels from the top of the context

    void PaintType(const TypeLoads& type, const LoadSlice& slice) const;
    void PaintShares(const TypeLoads& type, const LoadSlice& slice) const;
    void Fill(const TypeLoads& type, const Heights& tops, const Heights& bottoms, OLE_COLOR colour) const;
    void FillColumns(const TypeLoads& type, const Heights& tops, const Heights& bottoms, OLE_COLOR colour) const;
    void FillCurve(const TypeLoads& type, const Heights& tops, const Heights& bottoms, OLE_COLOR colour) const;
    void FillRect(const RECT& rect, const CViewBar& type, OLE_COLOR colour) const;
    void PaintGridLines(const TypeLoads& type, const LoadSlice& slice) const;
    void PaintValues(const TypeLoads& type, const LoadSlice& slice) const;
    RECT RectOf(const UnitRange& run, long top, long bottom) const;

    HDC m_dc;
    const Loads& m_loads;
    const RECT m_area;
    ILook& m_look;
};
