/*
 * Hands out the automation objects of the time scale. Levels and the collection of inside zooms
 * are kept after the first request, while the default zoom format gets a new object each time.
 */
#include "chartpane/automation/chart_levels.h"

#include "chartpane/automation/inside_zooms.h"
#include "chartpane/automation/level.h"
#include "chartpane/time_axis.h"

namespace COM {

STDMETHODIMP CChartLevels::get_Level(long index, ILevel** level) {
    return Read(level, [&]() -> ComPtr<ILevel> {
        CViewTimeScaleLevels& scale = Time().scale;
        // Comes first, so that both the clean-up and the lookup below see the scale as this call
        // leaves it.
        Time().FollowHeader();
        // The map's keys share ownership, so without this step levels that the scale has dropped
        // would stay alive here.
        std::erase_if(m_levels, [&](const auto& each) { return !scale.HasLevel(each.first); });
        const std::shared_ptr<CTimeScaleLevel> found = scale.GetLevel(index);
        if (!found) return nullptr;
        ComPtr<ILevel>& object = m_levels[found];
        if (!object) object = MakeObject<CLevel>(ScaleLink{Link(), &scale}, found);
        return object;
    });
}

STDMETHODIMP CChartLevels::get_InsideZooms(IInsideZooms** zooms) {
    return Read(zooms, [&] {
        if (!m_insideZooms) m_insideZooms = MakeObject<CInsideZooms>(ScaleLink{Link(), &Time().scale});
        return m_insideZooms;
    });
}

STDMETHODIMP CChartLevels::get_DefaultInsideZoomFormat(IInsideZoomFormat** format) {
    return Read(format, [&]() -> ComPtr<IInsideZoomFormat> {
        return MakeObject<CInsideZoomFormat>(ScaleLink{Link(), &Time().scale}, Time().scale.zooms.defaultFormat);
    });
}

}  // namespace COM
