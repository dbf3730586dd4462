#include "exchange/layout/rows_of_view.h"

#include "model/items.h"

CRowsOfView::CRowsOfView(CWindowListItems& items) : m_items(items), m_rows(items.Storage().Elements()) {
    const auto isHeading = [&](const CWindowListItem* item) { return items.Groups().IsGroupItem(*item); };
    if (!std::erase_if(m_rows, isHeading)) return;
    const CWindowListItem& root = items.Root();
    for (auto* at = root.AllChildren().First(); at; at = GetNextInTree(*at, root, ChildList::All)) {
        if (isHeading(at)) m_rows.push_back(at);
    }
    for (const CWindowListItem* item : m_rows) m_places.emplace(item, static_cast<long>(m_places.size()));
}

long CRowsOfView::PlaceOf(const CWindowListItem& item) const {
    if (m_places.empty()) return m_items.IndexOf(item);
    const auto found = m_places.find(&item);
    return found == m_places.end() ? -1 : found->second;
}
