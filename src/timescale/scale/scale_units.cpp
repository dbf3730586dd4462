/*
 * Copies levels, default inside format and unit width by value, so that later changes to the scale
 * don't reach them.
 */
#include "timescale/scale/scale_units.h"

#include "timescale/scale/time_scale.h"

CScaleUnits::CScaleUnits(CViewTimeScaleLevels& scale)
    : m_scale(scale), m_insideZooms(*scale.zooms.defaultFormat), m_width(scale.settings.unitWidth) {
    for (long i = 0; i < scale.GetLevelCount(); i++) m_levels.push_back(*scale.GetLevel(i));
}

void CScaleUnits::PutBack() const {
    for (size_t i = 0; i < m_levels.size(); i++) {
        // Levels are matched by index; those the scale no longer has are passed over.
        if (const auto level = m_scale.GetLevel(static_cast<long>(i))) *level = m_levels[i];
    }
    *m_scale.zooms.defaultFormat = m_insideZooms;
    m_scale.settings.unitWidth = m_width;
    m_scale.SetShift(0);
    m_scale.Changed();
}
