#include "exchange/layout/rows_of_view.h"

#include "model/items.h"

CRowsOfView::CRowsOfView(CWindowListItems& items) {
    const auto isHeading = [&](const CWindowListItem& item) { return items.Groups().IsGroupItem(item); };
    for (CWindowListItem* item : items.Storage()) {
        if (!isHeading(*item)) m_rows.push_back(item);
    }
    const bool hasHeadings = static_cast<long>(m_rows.size()) < items.GetItemCount();
    const CWindowListItem& root = items.Root();
    for (auto* at = hasHeadings ? root.AllChildren().First() : nullptr; at;
         at = GetNextInTree(*at, root, ChildList::All)) {
        if (isHeading(*at)) m_rows.push_back(at);
    }
    for (CWindowListItem* item : m_rows) m_places.emplace(item, static_cast<long>(m_places.size()));
}

long CRowsOfView::PlaceOf(const CWindowListItem* item) const {
    const auto found = m_places.find(item);
    return found == m_places.end() ? -1 : found->second;
}
