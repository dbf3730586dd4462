#include "model/selection.h"

#include <utility>

#include "model/items.h"
#include "model/list_owner.h"

CWindowListSelection::CWindowListSelection(CWindowListItems& items) : m_items(items) {
    m_items.Observers().Add(*this);
}
CWindowListSelection::~CWindowListSelection() {
    m_items.Observers().Remove(*this);
}

void CWindowListSelection::SetSingleSel(bool isSingle) {
    if (isSingle) {
        const CRefreshItemOnChanging refresh(m_items);
        while (GetCount() > 1) Remove(*m_selected.Last());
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
    m_hasChanged = true;
    m_items.RowRefresh().RefreshItem(item);
}

void CWindowListSelection::Remove(CWindowListItem& item) {
    if (!IsSelected(item)) return;
    m_selected.Remove(item);
    m_hasChanged = true;
    m_items.RowRefresh().RefreshItem(item);
}

// No event: the host removed the items and knows what else that means.
void CWindowListSelection::ForgetItem(CWindowListItem& item) {
    m_selected.Remove(item);
}
void CWindowListSelection::ForgetAllItems() {
    m_selected.Clear();
}

CSelectionChange::CSelectionChange(CWindowListSelection& selection)
    : m_selection(selection), m_refresh(std::in_place, selection.m_items) {
    if (m_selection.m_changes++ == 0) m_selection.m_hasChanged = false;
}

CSelectionChange::~CSelectionChange() {
    m_refresh.reset();
    if (--m_selection.m_changes || !std::exchange(m_selection.m_hasChanged, false)) return;
    m_selection.m_items.GetOwner().SelectionChanged();
}
