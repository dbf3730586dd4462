// The members of Chart that lead to objects of its time scale: levels and inside zooms.
#pragma once

#include <map>
#include <memory>

#include "chartpane/automation/chart_base.h"
#include "timescale/scale/level.h"

namespace COM {

class CChartLevels : public virtual CChartBase {
public:
    STDMETHODIMP get_Level(long index, ILevel** level) override;  // Nothing for an index without a level
    STDMETHODIMP get_InsideZooms(IInsideZooms** zooms) override;
    STDMETHODIMP get_DefaultInsideZoomFormat(IInsideZoomFormat** format) override;

private:
    // Hosts get the same object whenever they ask for one of these.
    std::map<std::shared_ptr<CTimeScaleLevel>, ComPtr<ILevel>> m_levels;
    ComPtr<IInsideZooms> m_insideZooms;
};

}  // namespace COM
