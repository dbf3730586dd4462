// The units of a time scale with their labels and widths, as they were before somebody zoomed it.
#pragma once

#include <vector>

#include "timescale/scale/inside_zooms.h"
#include "timescale/scale/level.h"

class CViewTimeScaleLevels;

class CScaleUnits {
public:
    explicit CScaleUnits(CViewTimeScaleLevels& scale);

    void PutBack() const;

private:
    CViewTimeScaleLevels& m_scale;
    std::vector<CTimeScaleLevel> m_levels;
    const CInsideZoomLevel m_insideZooms;
    const long m_width;
};
