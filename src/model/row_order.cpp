/*
 * Holds the shown rows from the top as far as they are known, and finds an item by its row or a
 * row by its item. Count, At and RowOf lengthen this list through Learn, one row at a time.
 * Changes edit the known part or cut it short, and the rest is learned again on demand. Before
 * known rows change, GiveKept fills the snapshot that Keep handed out.
 */
#include "model/row_order.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "model/item_walk.h"

bool CRowOrder::Learn() {
    if (m_isComplete) return false;
    CWindowListItem* next = m_rows.IsEmpty() ? m_root.Children().First() : GetNextVisible(*m_rows.Last());
    m_isComplete = !next;
    if (next) m_rows.Append(*next);
    return next;
}

long CRowOrder::Count() {
    while (Learn()) {
    }
    return m_rows.Count();
}

CWindowListItem* CRowOrder::At(long row) {
    while (row >= m_rows.Count()) {
        if (!Learn()) return nullptr;
    }
    return m_rows.At(row);
}

// An item that isn't shown costs a walk through all the rows before -1 is returned.
long CRowOrder::RowOf(const CWindowListItem& item) {
    while (!m_rows.Contains(item)) {
        if (!Learn()) return -1;
    }
    return m_rows.IndexOf(item);
}

std::shared_ptr<const std::vector<HITEM>> CRowOrder::Keep() {
    // With the list complete, Learn can't append rows to it before a change has filled the
    // snapshot.
    Count();
    auto kept = m_kept.lock();
    if (!kept) m_kept = kept = std::make_shared<std::vector<HITEM>>();
    return kept;
}

void CRowOrder::GiveKept() {
    // The pointer is weak, so nothing is copied when nobody holds the snapshot any more. Emptying
    // it here makes sure that it is filled only once.
    if (const auto kept = std::exchange(m_kept, {}).lock()) {
        std::ranges::transform(m_rows, std::back_inserter(*kept), &CWindowListItem::GetHandle);
    }
}

void CRowOrder::Show(CWindowListItem& item) {
    if (!item.GetParent()->IsExpanded()) return;
    GiveKept();
    const CWindowListItem* above = GetPrevVisible(item);
    // Behind the end of an unfinished list Learn will come to the item by itself. An empty list
    // may count as complete, which has to be undone for its first item.
    if (above ? !m_rows.Contains(*above) || EndsWith(*above) : m_rows.IsEmpty()) {
        m_isComplete = m_isComplete && above;  // the rows are learned when somebody asks
        return;
    }
    const CWindowListItem* last = item.IsExpanded() ? GetLastVisibleDescendant(item) : nullptr;
    InsertBehind(above, &item, last ? *last : item);
}

void CRowOrder::Hide(CWindowListItem& item) {
    if (!m_rows.Contains(item)) return;
    GiveKept();
    // The descendants are found through the row of the item, so they go before it does.
    if (item.IsExpanded()) RemoveDescendants(item);
    m_rows.Remove(item);
}

void CRowOrder::ExpansionChanged(CWindowListItem& item) {
    if (!m_rows.Contains(item) || item.Children().IsEmpty()) return;
    GiveKept();
    if (!item.IsExpanded()) return RemoveDescendants(item);
    if (!EndsWith(item)) InsertBehind(&item, item.Children().First(), *GetLastVisibleDescendant(item));
}

void CRowOrder::InsertBehind(const CWindowListItem* above, CWindowListItem* first, const CWindowListItem& last) {
    // `last` must be reachable from `first` by steps to the next visible item, as nothing else
    // ends the loop.
    std::vector<CWindowListItem*> added = {first};
    while (added.back() != &last) added.push_back(GetNextVisible(*added.back()));
    m_rows.Insert(above ? m_rows.IndexOf(*above) + 1 : 0, added);
}

void CRowOrder::RemoveDescendants(const CWindowListItem& item) {
    const CWindowListItem* last = GetLastVisibleDescendant(item);
    if (!last) return;
    const long first = m_rows.IndexOf(item) + 1;
    // If the last descendant isn't known yet, the known rows end among the descendants. With the
    // item in row 2 and the last one in row 5, rows 3 to 5 go.
    const long end = m_rows.Contains(*last) ? m_rows.IndexOf(*last) + 1 : m_rows.Count();
    m_rows.Remove(first, end - first);
}

void CRowOrder::ForgetBelow(const CWindowListItem& item) {
    if (&item == &m_root) return ForgetAll();
    if (!m_rows.Contains(item)) return;
    GiveKept();
    const long below = m_rows.IndexOf(item) + 1;
    m_rows.Remove(below, m_rows.Count() - below);
    m_isComplete = false;
}

void CRowOrder::ForgetAll() {
    GiveKept();
    m_rows.Clear();
    m_isComplete = false;
}
