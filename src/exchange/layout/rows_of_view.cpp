/*
 * Numbers the rows of a list as stored views do. The constructor takes the items as created and,
 * if asked to, moves the headings behind the rest. Only then is m_places filled, and PlaceOf
 * answers from it, else from the items.
 */
#include "exchange/layout/rows_of_view.h"

#include "model/items.h"

CRowsOfView::CRowsOfView(CWindowListItems& items, Headings headings)
    : m_items(items), m_rows(items.Storage().Elements()) {
    const auto isHeading = [](const CWindowListItem* item) { return item->IsHeading(); };
    const size_t apart = headings == Headings::Apart ? std::erase_if(m_rows, isHeading) : 0;
    m_firstHeading = static_cast<long>(m_rows.size());
    if (!apart) return;
    for (const CWindowListItem* item : m_rows) m_places.emplace(item, static_cast<long>(m_places.size()));
    m_rows.reserve(m_rows.size() + apart);
    for (long row = 0; row < m_firstHeading; row++) AddHeadingsAbove(*m_rows[row]);
}

// Outer headings are added before inner ones. A known heading ends the climb, so each is added
// once.
void CRowsOfView::AddHeadingsAbove(const CWindowListItem& item) {
    CWindowListItem* const above = item.GetParent();
    if (!above || !above->IsHeading() || m_places.contains(above)) return;
    AddHeadingsAbove(*above);
    m_places.emplace(above, static_cast<long>(m_rows.size()));
    m_rows.push_back(above);
}

long CRowsOfView::PlaceOf(const CWindowListItem& item) const {
    if (m_places.empty()) return m_items.IndexOf(item);
    const auto found = m_places.find(&item);
    return found == m_places.end() ? -1 : found->second;
}
