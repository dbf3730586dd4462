/*
 * Keeps a sorted set of keys with their items, built at the first search and kept up by Enter and
 * Leave from then on. It is sorted by key and then by the place of the item, so a search jumps to
 * the first match and the others follow it. Because the order rests on the items' places, Forget
 * has to be called when these change.
 */
#include "bars/item/bar_index.h"

#include "bars/chart_bars.h"

bool CBarIndex::Order::operator()(const Place& one, const Place& other) const {
    const int keys = one.first.compare(other.first);
    return keys ? keys < 0 : items->Storage().IsBefore(*one.second, *other.second);
}

void CBarIndex::Forget() {
    m_places.clear();
    m_isBuilt = false;
}

const CBarIndex::Places& CBarIndex::GetPlaces() {
    if (m_isBuilt) return m_places;
    // Set first, as Enter does nothing while the index isn't built.
    m_isBuilt = true;
    for (const CWindowListItem* item : m_items.Storage()) {
        CItemBars* bars = CChartBars::FindBars(*item);
        for (CItemBar* bar = bars ? bars->GetFirst() : nullptr; bar; bar = bars->GetNext(*bar)) {
            Enter(*item, bar->GetKey());
        }
    }
    return m_places;
}

CItemBar* CBarIndex::BarAt(Places::const_iterator place) { return CChartBars::FindBar(*place->second, place->first); }

CItemBar* CBarIndex::Find(const std::wstring& key, long firstItem) {
    const CWindowListItem* first = m_items.GetItemAt(firstItem);
    if (!first) return nullptr;
    // Finds the key on the first item itself or else on the nearest item after it.
    const auto place = GetPlaces().lower_bound({key, first});
    return place != m_places.end() && place->first == key ? BarAt(place) : nullptr;
}

std::vector<CItemBar*> CBarIndex::FindAll(const std::wstring& key) {
    std::vector<CItemBar*> bars;
    const CWindowListItem* first = m_items.GetItemAt(0);
    if (!first) return bars;
    for (auto place = GetPlaces().lower_bound({key, first}); place != m_places.end() && place->first == key; ++place) {
        bars.push_back(BarAt(place));
    }
    return bars;
}

void CBarIndex::Enter(const CWindowListItem& item, const std::wstring& key) {
    // Items outside the storage have no place there to be sorted by.
    if (m_isBuilt && m_items.Storage().Contains(item)) m_places.emplace(key, &item);
}

void CBarIndex::Leave(const CWindowListItem& item, const std::wstring& key) {
    if (m_isBuilt && m_items.Storage().Contains(item)) m_places.erase({key, &item});
}
