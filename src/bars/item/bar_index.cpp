#include "bars/item/bar_index.h"

#include "bars/chart_bars.h"

const CBarIndex::Places& CBarIndex::GetPlaces() {
    if (m_isBuilt) return m_places;
    m_isBuilt = true;
    for (const CWindowListItem* item : m_items.Storage()) {
        CItemBars* bars = CChartBars::FindBars(*item);
        for (CItemBar* bar = bars ? bars->GetFirst() : nullptr; bar; bar = bars->GetNext(*bar)) {
            Enter(*item, bar->GetKey());
        }
    }
    return m_places;
}

CItemBar* CBarIndex::BarAt(Places::const_iterator place) const {
    return CChartBars::FindBar(*m_items.FindItem(place->second), place->first);
}

CItemBar* CBarIndex::Find(const std::wstring& key, long firstItem) {
    const CWindowListItem* first = m_items.GetItemAt(firstItem);
    if (!first) return nullptr;
    const auto place = GetPlaces().lower_bound({key, first->GetHandle()});
    return place != m_places.end() && place->first == key ? BarAt(place) : nullptr;
}

std::vector<CItemBar*> CBarIndex::FindAll(const std::wstring& key) {
    std::vector<CItemBar*> bars;
    for (auto place = GetPlaces().lower_bound({key, 0}); place != m_places.end() && place->first == key; ++place) {
        bars.push_back(BarAt(place));
    }
    return bars;
}

void CBarIndex::Enter(const CWindowListItem& item, const std::wstring& key) {
    if (m_isBuilt && m_items.Storage().Contains(item)) m_places.emplace(key, item.GetHandle());
}

void CBarIndex::Leave(const CWindowListItem& item, const std::wstring& key) {
    if (m_isBuilt) m_places.erase({key, item.GetHandle()});
}
