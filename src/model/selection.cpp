#include "model/selection.h"

#include <algorithm>
#include <utility>

#include "model/items.h"
#include "model/list_owner.h"

namespace {

constexpr size_t MostRows = 16;  // are repainted one by one; more of them repaint the list

}  // namespace

CWindowListSelection::CWindowListSelection(CWindowListItems& items) : m_items(items) {
    m_items.Observers().Add(*this);
}
CWindowListSelection::~CWindowListSelection() {
    m_items.Observers().Remove(*this);
}

void CWindowListSelection::SetSingleSel(bool isSingle) {
    if (isSingle) {
        while (GetCount() > 1) Remove(*m_selected.Last());
        Repaint();
    }
    m_isSingle = isSingle;
}

void CWindowListSelection::Select(CWindowListItem& item) {
    if (!item.IsSelectable()) return;
    const CSelectionChange change(*this);
    // Hosts hear of it when the only item is selected again.
    if (m_isSingle) m_hasChanged = true;
    Add(item);
    m_items.Focus().SetItem(&item);
}

void CWindowListSelection::Unselect(CWindowListItem& item) {
    if (m_items.Locked().IsLocked(item)) return;
    const CSelectionChange change(*this);
    Remove(item);
    m_items.Focus().SetItem(&item);
}

void CWindowListSelection::SelectRange(CWindowListItem& first, CWindowListItem& last) {
    if (!first.IsSelectable() || m_items.Locked().IsLocked(last)) return;
    const CSelectionChange change(*this);
    const auto step = CompareOrder(first, last) < 0 ? GetNextVisible : GetPrevVisible;
    for (CWindowListItem* at = &first; at && at != &last; at = step(*at)) Add(*at);
    Add(last);
    m_items.Focus().SetItem(&last);
}

void CWindowListSelection::SelectFromAnchor(CWindowListItem& last) {
    CWindowListItem* anchor = GetCount() ? m_selected.First() : m_items.Focus().GetItem();
    if (!anchor) return;
    const CSelectionChange change(*this);
    Clear();
    SelectRange(*anchor, last);
}

void CWindowListSelection::SelectAll() {
    if (m_isSingle) return;
    const CSelectionChange change(*this);
    for (CWindowListItem* at = m_items.Root().Children().First(); at; at = GetNextVisible(*at)) Add(*at);
}

void CWindowListSelection::UnselectAll() {
    if (!m_isSingle) Clear();
}

void CWindowListSelection::Clear() {
    const CSelectionChange change(*this);
    while (CWindowListItem* item = m_selected.Last()) Remove(*item);
}

void CWindowListSelection::Add(CWindowListItem& item) {
    if (!item.IsSelectable() || IsSelected(item)) return;
    if (m_isSingle && GetCount()) Remove(*m_selected.First());
    m_selected.Append(item);
    Record(item);
}

void CWindowListSelection::Remove(CWindowListItem& item) {
    if (!IsSelected(item)) return;
    m_selected.Remove(item);
    Record(item);
}

void CWindowListSelection::Record(CWindowListItem& item) {
    m_hasChanged = true;
    if (m_repaint.size() <= MostRows) m_repaint.push_back(&item);
}

void CWindowListSelection::Repaint() {
    const std::vector<CWindowListItem*> rows = std::exchange(m_repaint, {});
    if (rows.size() > MostRows) return m_items.GetOwner().RefreshAll(Refresh::Paint);
    for (CWindowListItem* item : rows) m_items.GetOwner().RefreshItem(*item);
}

// No event: the host removed the items and knows what else that means.
void CWindowListSelection::ForgetItem(CWindowListItem& item) {
    m_selected.Remove(item);
    std::erase(m_repaint, &item);
}
void CWindowListSelection::ForgetAllItems() {
    m_selected.Clear();
    m_repaint.clear();
}

CSelectionChange::CSelectionChange(CWindowListSelection& selection) : m_selection(selection) {
    if (m_selection.m_changes++ == 0) m_selection.m_hasChanged = false;
}

CSelectionChange::~CSelectionChange() {
    if (--m_selection.m_changes || !std::exchange(m_selection.m_hasChanged, false)) return;
    m_selection.Repaint();
    m_selection.m_items.GetOwner().SelectionChanged();
}
