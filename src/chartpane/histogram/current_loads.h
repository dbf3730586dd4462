// The loads that the histogram shows now: added up when somebody needs them, and again when the chart shows other
// dates. Where bars have changed, only they are read again and only their units are added up; all are when there may be
// other rows, types of bars or days off. Whatever else is painted leaves what was read as it is.
#pragma once

#include <memory>
#include <vector>

#include "chartpane/histogram/loads.h"

class CItemBar;
class CLoadedBars;
class CRowGeometry;
class CWindowListItem;
struct ChartSetup;
struct IChartHost;

class CCurrentLoads {
public:
    CCurrentLoads(IChartHost& host, ChartSetup& setup) : m_host(host), m_setup(setup) {}

    void Repainted() { m_isOld = true; }
    void RowChanged(const CWindowListItem& item);
    void AllChanged();

    std::shared_ptr<const Loads> Get();       // none while the histogram is hidden
    OLE_COLOR ColourOf(const CItemBar& bar);  // that it takes from its share; 0 leaves it as it is
    // For another layout, such as that of paper.
    Loads SumFor(const ScaleLayout& scale, const CRowGeometry& rowsInView) const;

private:
    bool DependOnBarsAlone() const;  // not on what is in view, selected or checked
    std::shared_ptr<CLoadedBars> ReadBars(const CRowGeometry& rowsInView) const;
    std::vector<LoadUnit> FindUnits(const ScaleLayout& scale) const;
    Loads Sum(const CLoadedBars& bars, std::vector<LoadUnit> units) const;

    IChartHost& m_host;
    ChartSetup& m_setup;
    std::shared_ptr<CLoadedBars> m_bars;  // null until they are needed
    std::vector<HITEM> m_changed;         // rows, since they were read
    std::shared_ptr<Loads> m_loads;
    bool m_isOld = false;     // the loads may be
    uint64_t m_lastLook = 0;  // at what may change all of them
};
