#include "bars/chart_bars.h"

#include <atomic>

#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"
#include "timescale/calendar/date_units.h"

CChartBars::CChartBars(CWindowListItems& items, IBarsOwner& owner, CChartModel& model)
    : m_items(items), m_owner(owner), m_model(model) {
    m_items.Observers().Add(*this);
}

CChartBars::~CChartBars() { m_items.Observers().Remove(*this); }

CItemBars& CChartBars::BarsOf(CWindowListItem& item) {
    if (!item.extension) item.extension = std::make_unique<CItemBars>(*this, item);
    return *FindBars(item);
}

CItemBar* CChartBars::FindBar(const CWindowListItem& item, const std::wstring& key) {
    CItemBars* bars = FindBars(item);
    return bars ? bars->FindBar(key) : nullptr;
}

CItemBar* CChartBars::FindBar(const CWindowListCell& cell) {
    const CWindowListItem& item = cell.GetItem();
    const bool mayShowBar = item.GetItems().settings.allowCellValueToItemBar;
    const std::optional<BarValue> shown = mayShowBar ? cell.GetBarValue() : std::nullopt;
    return shown ? FindBar(item, VariantToKey(shown->key)) : nullptr;
}

void CChartBars::RemoveAllBars() {
    PROTECTDELETEDOBJECT protect;
    ForEachBar([this](CItemBar& bar) { m_cells.ForgetBar(bar); });
    m_observers.Tell(&IBarObserver::ForgetAllBars);
    m_index.Clear();
    m_items.ForEachItem([](const CWindowListItem& item) {
        if (CItemBars* bars = FindBars(item)) bars->Abandon();
    });
    m_cells.Tell();
}

void CChartBars::RefreshItem(CWindowListItem& item) {
    IListOwner& owner = m_items.GetOwner();
    m_cells.AreIn(item) ? owner.RefreshItem(item) : owner.RefreshBars(item);
}

// Hosts see them as keys, among those that they give themselves.
unsigned CChartBars::NextNumber() {
    static std::atomic<unsigned> last = CHandleTable::FirstHandle;
    return ++last;
}

double CChartBars::GetEmptyBarSpan() const {
    return m_emptyBars > 0 ? AddUnits(0, static_cast<UnitEnum>(m_emptyBarsUnit), m_emptyBars) : 0;
}

// The item still has its place, so no handler may come between.
void CChartBars::ForgetItem(CWindowListItem& item) {
    CItemBars* bars = FindBars(item);
    if (!bars || !bars->GetCount()) return;
    if (!m_removal) m_removal = std::make_unique<CBarOperation>(*this);
    bars->Clear();
}

void CChartBars::AfterItemsRemoved() {
    const auto removal = std::move(m_removal);
    if (!removal) return;
    const CChange step(m_steps);  // with what the host makes of it
    removal->Tell();
}

void CChartBars::ForgetAllItems() {
    m_observers.Tell(&IBarObserver::ForgetAllBars);
    m_index.Clear();
}
