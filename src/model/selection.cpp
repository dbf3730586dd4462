/*
 * Keeps the selected items in the order of selection, repaints their rows and tells the owner.
 * Calls that change the selection open a CSelectionChange, under which Add and Remove do the work
 * and note that something happened. When the outermost change ends, the owner hears of it once.
 * SetSingleSel and the removal of items bypass this notice.
 */
#include "model/selection.h"

#include "model/items.h"
#include "model/list_owner.h"
#include "platform/flag_scope.h"

namespace {

constexpr unsigned Selected = 1;

}  // namespace

CWindowListSelection::CWindowListSelection(CWindowListItems& items)
    : m_items(items), m_changes([this](unsigned what) {
          // A change in which nothing was selected or unselected ends without an event.
          if (!what) return;
          // While the flag is set TellAgain does nothing, so a handler that calls it doesn't start
          // the event over again.
          const CFlagScope telling(m_isTelling);
          m_items.GetOwner().SelectionChanged();
      }) {
    m_items.Observers().Add(*this);
}
CWindowListSelection::~CWindowListSelection() { m_items.Observers().Remove(*this); }

// No event: the host changes a setting, and knows what else that means.
void CWindowListSelection::SetSingleSel(bool isSingle) {
    m_isSingle = isSingle;
    const CChange refresh(m_items.RowRefresh().Changes());
    // Taken from the end, so that the item selected first remains.
    while (isSingle && GetCount() > 1) {
        m_items.RowRefresh().RefreshItem(*m_selected.Last());
        m_selected.Remove(*m_selected.Last());
    }
}

void CWindowListSelection::Select(CWindowListItem& item) {
    if (!item.IsSelectable()) return;
    const CSelectionChange change(*this);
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
    // The walk goes upwards when `last` stands above `first`, so the items are selected in the
    // order from `first` to `last`.
    const auto step = CompareOrder(first, last) < 0 ? GetNextVisible : GetPrevVisible;
    // The walk may run out of rows without meeting `last`, which is added separately below. Where
    // only one item can be selected, each Add replaces the one before.
    for (CWindowListItem* at = &first; at && at != &last; at = step(*at)) {
        if (IsSeen(*at)) Add(*at);
    }
    Add(last);
    m_items.Focus().SetItem(&last);
}

void CWindowListSelection::SelectFromAnchor(CWindowListItem& last) {
    const auto canBegin = [](const CWindowListItem* item) { return item && item->IsSelectable() && IsSeen(*item); };
    // Has to be read before Clear empties the list. With several items selectable, SelectRange
    // adds the anchor first again, so the next call extends from the same item.
    CWindowListItem* anchor = m_selected.First();
    if (!canBegin(anchor)) anchor = m_items.Focus().GetItem();
    if (!canBegin(anchor)) anchor = &last;
    // Joins clearing and selecting into a single event.
    const CSelectionChange change(*this);
    Clear();
    SelectRange(*anchor, last);
}

void CWindowListSelection::SelectAll() {
    if (m_isSingle) return;
    const CSelectionChange change(*this);
    // Items that can't be selected are passed over by Add.
    for (CWindowListItem* at = m_items.Root().Children().First(); at; at = GetNextVisible(*at)) Add(*at);
}

void CWindowListSelection::UnselectAll() {
    if (!m_isSingle) Clear();
}

void CWindowListSelection::Clear() {
    // Works with single selection too, unlike UnselectAll.
    const CSelectionChange change(*this);
    while (CWindowListItem* item = m_selected.Last()) Remove(*item);
}

void CWindowListSelection::TellAgain() {
    if (!m_isTelling) m_changes.Tell(Selected);
}

void CWindowListSelection::Add(CWindowListItem& item) {
    // An item already selected keeps its place in the order and causes no event.
    if (!item.IsSelectable() || IsSelected(item)) return;
    // The old item goes first, so there are never two with single selection.
    if (m_isSingle && GetCount()) Remove(*m_selected.First());
    m_selected.Append(item);
    m_items.RowRefresh().RefreshItem(item);
    m_changes.Tell(Selected);
}

void CWindowListSelection::Remove(CWindowListItem& item) {
    if (!IsSelected(item)) return;
    m_selected.Remove(item);
    m_items.RowRefresh().RefreshItem(item);
    m_changes.Tell(Selected);
}

// No event: the host removed the items and knows what else that means.
void CWindowListSelection::ForgetItem(CWindowListItem& item) { m_selected.Remove(item); }
void CWindowListSelection::ForgetAllItems() { m_selected.Clear(); }

// The base class begins first and, as destruction runs backwards, ends after the member.
CSelectionChange::CSelectionChange(CWindowListSelection& selection)
    : CChange(selection.Changes()), m_refresh(selection.GetItems().RowRefresh().Changes()) {}
