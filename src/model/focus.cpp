/*
 * Keeps the focused item and column valid while rows and columns go, and remembers in m_choice how
 * the focus got there. SetItem marks a choice, PassTo and ForgetItem a handover, and TakesTyping
 * goes by that mark. Moves refresh the rows concerned and are announced through m_changes, which
 * leads to the owner's FocusChanged.
 */
#include "model/focus.h"

#include <algorithm>
#include <utility>

#include "model/columns.h"
#include "model/items.h"
#include "model/list_owner.h"

namespace {

constexpr unsigned Moved = 1;

}  // namespace

CListFocus::CListFocus(CWindowListItems& items)
    : m_items(items), m_changes([this](unsigned what) {
          if (what) m_items.GetOwner().FocusChanged();
      }) {
    m_items.Observers().Add(*this);
    m_items.GetColumns().Observers().Add(*this);
}
CListFocus::~CListFocus() {
    m_items.Observers().Remove(*this);
    m_items.GetColumns().Observers().Remove(*this);
}

CWindowListItem* CListFocus::GetItem() const { return m_item ? m_item : m_items.Root().Children().First(); }

void CListFocus::SetItem(CWindowListItem* item) {
    m_choice = Choice::Made;
    MoveTo(item);
}

void CListFocus::PassTo(CWindowListItem* item) {
    // While no item had the focus there is nothing to pass, and the mark stays.
    if (m_item) m_choice = Choice::Passed;
    MoveTo(item);
}

void CListFocus::PassToColumn(long column) {
    if (column != m_column && IsChosen()) m_choice = Choice::Left;
    SetColumn(column);
}

bool CListFocus::TakesTyping() const {
    // After Passed or Left there is no item to type into; with None the first item of the list
    // serves.
    const CWindowListItem* item = m_choice == Choice::None || IsChosen() ? GetItem() : nullptr;
    return item && item->IsSelectable() && IsSeen(*item);
}

void CListFocus::ComeBack() {
    if (m_choice == Choice::Left) m_choice = Choice::Made;
}

void CListFocus::MoveTo(CWindowListItem* item) {
    if (item == m_item || (item && !item->GetHandle())) return;  // a handler may have removed it
    // This may be the first item, which stood in for a missing focus and has to be drawn anew as
    // well.
    CWindowListItem* before = GetItem();
    m_item = item;
    for (CWindowListItem* changed : {before, item}) {
        if (changed) m_items.RowRefresh().RefreshItem(*changed);
    }
    m_changes.Tell(Moved);
}

void CListFocus::SetColumn(long column) {
    if (column == m_column) return;
    m_column = column;
    if (CWindowListItem* item = GetItem()) m_items.RowRefresh().RefreshItem(*item);
    m_changes.Tell(Moved);
}

void CListFocus::ForgetItem(CWindowListItem& item) {
    if (&item != m_item) return;
    m_choice = Choice::Passed;
    // The neighbours are looked up from the item itself, so it must still have its place in the
    // list.
    m_item = GetNextVisible(item);
    if (!m_item) m_item = GetPrevVisible(item);
    if (m_item) m_items.RowRefresh().RefreshItem(*m_item);
}

void CListFocus::ColumnRemoved(long index) {
    if (index > m_column) return;
    if (index == m_column && IsChosen()) m_choice = Choice::Left;
    // With the focus on column 3, removing column 1 makes it 2; on column 0 it stays 0.
    m_column = std::max(m_column - 1, 0L);
    m_columnWasRemoved = true;
}

void CListFocus::AfterColumnRemoved() {
    // The flag is cleared before telling, so one removal is announced once.
    if (std::exchange(m_columnWasRemoved, false)) m_changes.Tell(Moved);
}
