/*
 * Keeps two stages apart: the bars that were read from the rows, and their sums for the units of
 * the scale. Get renews no more than it must: other units need new sums, a few changed rows are
 * read again, and a wider change drops both stages. Reading may call the host, which may change
 * this object meanwhile, so Get works on its own pointers and stores the result at the end.
 */
#include "chartpane/histogram/current_loads.h"

#include "bars/chart_model.h"
#include "chartpane/chart_host.h"
#include "chartpane/chart_setup.h"
#include "chartpane/histogram/loaded_bars.h"
#include "chartpane/histogram/loaded_items.h"
#include "model/list_model.h"
#include "platform/deferred_deletion.h"

bool CCurrentLoads::DependOnBarsAlone() const {
    constexpr long Others =
        ovHistogramVisibleItems | ovHistogramSelectedItems | ovHistogramCheckedItems | ovHistogramSelectedBars;
    return !(m_setup.settings.histogram.view & Others);
}

void CCurrentLoads::AllChanged() {
    m_bars.reset();
    m_changed.clear();
    m_loads.reset();
}

void CCurrentLoads::RowChanged(const CWindowListItem& item) {
    constexpr size_t Few = 16;
    // Without bars the next Get reads all rows anyway. A row told several times running is noted
    // once; only the last entry is compared, so A, B, A makes three.
    if (!m_bars || (!m_changed.empty() && m_changed.back() == item.GetHandle())) return;
    m_changed.push_back(item.GetHandle());
    // The 17th entry drops everything, as does a single one where the loads depend on more than
    // bars.
    if (m_changed.size() > Few || !DependOnBarsAlone()) AllChanged();
}

std::shared_ptr<CLoadedBars> CCurrentLoads::ReadBars(const CRowGeometry& rowsInView) const {
    const HistogramSettings& settings = m_setup.settings.histogram;
    const auto bars = std::make_shared<CLoadedBars>(
        LoadSource{m_host.ChartModel().bars, *m_setup.barTypes, settings.Has(ovHistogramSelectedBars)});
    ForEachLoadedItem(m_host.Model(), m_host.ChartModel(), rowsInView, settings,
                      [&](const CWindowListItem& item, HITEM head) { bars->Read(item, head); });
    return bars;
}

std::vector<LoadUnit> CCurrentLoads::FindUnits(const ScaleLayout& scale) const {
    // Where the drag step has a finer or other unit than the scale's base, the units are cut into
    // pieces of it.
    const UnitEnum piece = m_setup.time.GetDragStep().unit;
    const bool isCut = piece != m_setup.time.scale.GetBaseStep().unit;
    return FindLoadUnits(scale, isCut ? std::optional(piece) : std::nullopt);
}

Loads CCurrentLoads::Sum(const CLoadedBars& bars, std::vector<LoadUnit> units) const {
    const HistogramSettings& settings = m_setup.settings.histogram;
    return bars.Sum(std::move(units), settings.Has(ovHistogramGroupCumulative) && !settings.Has(ovHistogramNoGrouping));
}

Loads CCurrentLoads::SumFor(const ScaleLayout& scale, const CRowGeometry& rowsInView) const {
    return Sum(*ReadBars(rowsInView), FindUnits(scale));
}

std::shared_ptr<const Loads> CCurrentLoads::Get() {
    if (m_loads && !m_isOld) return m_loads;
    if (!m_setup.settings.histogram.isVisible) return std::make_shared<const Loads>();
    PROTECTDELETEDOBJECT protect;  // formulas of efforts may ask the host
    // Cleared before the work, so that a repaint told meanwhile sets it again and the next call
    // looks once more.
    m_isOld = false;
    if (m_host.TakeChanges(m_lastLook) >= Refresh::Scale) AllChanged();
    std::shared_ptr<Loads> loads = std::exchange(m_loads, nullptr);
    if (!m_bars || !DependOnBarsAlone()) {
        m_bars = ReadBars(m_host.Rows(RowBand::Scrolled));
        m_changed.clear();
        loads.reset();
    }
    const std::shared_ptr<CLoadedBars> bars = m_bars;  // whoever is asked may change everything
    std::vector<LoadUnit> units = FindUnits(m_setup.time.scale.Layout());
    if (loads && loads->units != units) loads.reset();
    const std::vector<HITEM> changed = std::exchange(m_changed, {});
    // An earlier caller may still hold these loads. They were moved out of m_loads, so a count
    // above 1 means just that, and the corrections go into a copy.
    if (loads && loads.use_count() > 1 && !changed.empty()) loads = std::make_shared<Loads>(*loads);
    for (const HITEM handle : changed) {
        const CWindowListItem* item = m_host.Model().items.FindItem(handle);
        // A row that is read again corrects the loads in place; where that fails, all are summed
        // from the bars below.
        if (item && !bars->ReadAgain(*item, loads.get())) loads.reset();
    }
    if (!loads) loads = std::make_shared<Loads>(Sum(*bars, std::move(units)));
    // If the bars were dropped or replaced meanwhile, the caller still gets this result, but it
    // isn't kept.
    if (m_bars == bars) m_loads = loads;
    return loads;
}

OLE_COLOR CCurrentLoads::ColourOf(const CItemBar& bar) {
    const CViewBar* type = m_setup.settings.histogram.isVisible ? m_setup.barTypes->Find(bar.GetType()) : nullptr;
    return type ? Get()->ColourOf(bar.GetItem().GetHandle(), *type) : 0;
}
