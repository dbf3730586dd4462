/*
 * Keeps the user's selection, focus and typing while the recordset moves or is read anew. For
 * moves, Follow remembers the rows by handle in m_start, Followed stamps them with the message
 * time, and ComeBack restores them if that message is still the current one. For reading anew,
 * Leave notes the records by name, as Return must look up their rows again.
 */
#include "exchange/recordsets/users_place.h"

#include "exchange/recordsets/record_rows.h"
#include "listwindow/input/cell_focus.h"
#include "listwindow/input/list_input.h"
#include "listwindow/input/row_selecting.h"
#include "listwindow/list_window.h"
#include "model/list_model.h"

bool CUsersPlace::IsBusy() const {
    const CWindowListCell* focused = CCellFocus(m_list).Get();
    return m_isTelling || (focused && m_list.Input().Editor().Editing().GetTypedValue(*focused));
}

// A loop leads through all records within one message. Where it ends behind the last one, it was no way to anywhere.
void CUsersPlace::Follow(CWindowListItem* row) {
    CWindowListItems& items = m_list.Model().items;
    // Only the first move within a message sets the start: after moves at times 1000 and 1000 it
    // is still that of the first, while one at 1016 begins anew.
    if (!m_start || m_start->turn != GetMessageTime()) {
        const CWindowListItem* focus = items.Focus().HasItem() ? items.Focus().GetItem() : nullptr;
        m_start = {0, focus ? focus->GetHandle() : 0};
        for (const CWindowListItem* item : items.Selection().Items()) m_start->selected.push_back(item->GetHandle());
    }
    m_start->turn = 0;
    if (!row) return;
    // The handle is taken before SelectRow, since the row may be gone once others have heard of
    // the selection.
    const HITEM handle = row->GetHandle();
    SelectRow(items, *row, items.Selection().IsSelected(*row) ? SelectionStep::Focus : SelectionStep::Only);
    if (CWindowListItem* item = items.FindItem(handle)) m_list.EnsureVisible(*item);
}

void CUsersPlace::Followed() {
    if (m_start && !m_start->turn) m_start->turn = GetMessageTime();
}

// The start is used up whatever the result, so a second call gives false.
bool CUsersPlace::ComeBack() {
    const auto start = std::exchange(m_start, {});
    if (!start || start->turn != GetMessageTime()) return false;
    Select(start->selected, start->focus);
    return true;
}

void CUsersPlace::Select(const std::vector<HITEM>& rows, HITEM focus) {
    CWindowListItems& items = m_list.Model().items;
    {
        // Both end with the block in reverse order, the selection's change before that of the
        // focus.
        const CChange toldLast(items.Focus().Changes());
        const CSelectionChange change(items.Selection());
        items.Selection().Clear();
        for (const HITEM row : rows) {
            // Rows that are gone are left out.
            if (CWindowListItem* item = items.FindItem(row)) items.Selection().Select(*item);
        }
        if (CWindowListItem* item = items.FindItem(focus)) items.Focus().SetItem(item);
    }
    if (CWindowListItem* item = items.FindItem(focus)) m_list.EnsureVisible(*item);
}

CUsersPlace::Left CUsersPlace::Leave(CRecordRows& rows) {
    m_start.reset();
    ICellEditing& editing = m_list.Input().Editor().Editing();
    // This comes before the names are collected. A value that can't be stored is discarded, unless
    // programs are just hearing of it.
    if (!editing.Interrupt() && !m_isTelling) editing.Discard();
    CWindowListItems& items = m_list.Model().items;
    Left left;
    for (const CWindowListItem* item : items.Selection().Items()) {
        if (auto record = rows.NameOf(item->GetHandle())) left.selected.push_back(*std::move(record));
    }
    if (!items.Focus().HasItem()) return left;
    CWindowListItem* focus = items.Focus().GetItem();
    left.focus = rows.NameOf(focus->GetHandle());
    left.column = items.Focus().GetColumn();
    left.takesTyping = items.Focus().TakesTyping();
    items.Focus().PassTo(focus);  // what he types goes nowhere where his record doesn't come again
    return left;
}

bool CUsersPlace::Return(const Left& left, CRecordRows& rows) {
    CWindowListItems& items = m_list.Model().items;
    CWindowListItem* focus = left.focus ? items.FindItem(rows.RowOf(*left.focus)) : nullptr;
    CWindowListCell* cell = focus && IsSeen(*focus) ? focus->GetCell(left.column) : nullptr;
    // Nothing has been touched yet, so the caller may still choose another place.
    if (!cell) return false;
    std::vector<HITEM> selected;
    for (const RecordName& record : left.selected) selected.push_back(rows.RowOf(record));
    if (left.takesTyping) m_list.Input().Editor().Editing().GoOnIn(*cell);
    Select(selected, focus->GetHandle());
    items.Focus().SetColumn(left.column);
    if (!left.takesTyping) items.Focus().PassTo(focus);
    return true;
}
