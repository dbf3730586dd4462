/*
 * Collects the rows to be painted while changes are under way, and paints them when the outermost
 * one ends. Outside of a change a row goes straight to the owner.
 */
#include "model/row_refresh.h"

#include <utility>

#include "model/items.h"
#include "model/list_owner.h"

namespace {

constexpr size_t MostRows = 16;  // repainting the whole list costs less than more of them

}  // namespace

CRowRefresh::CRowRefresh(CWindowListItems& items) : m_items(items) { m_items.Observers().Add(*this); }
CRowRefresh::~CRowRefresh() { m_items.Observers().Remove(*this); }

void CRowRefresh::RefreshItem(CWindowListItem& item) {
    if (!m_changes.AreUnderWay()) return m_items.GetOwner().RefreshItem(item);
    // One row more than the limit gets in, which tells Flush that there were too many.
    if (m_rows.size() <= MostRows) m_rows.insert(&item);
}

void CRowRefresh::Flush() {
    const std::unordered_set<CWindowListItem*> rows = std::exchange(m_rows, {});
    if (rows.size() > MostRows) return m_items.GetOwner().RefreshAll(Refresh::Paint);
    for (CWindowListItem* item : rows) m_items.GetOwner().RefreshItem(*item);
}
