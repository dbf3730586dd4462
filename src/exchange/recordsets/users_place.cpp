#include "exchange/recordsets/users_place.h"

#include "exchange/recordsets/record_rows.h"
#include "listwindow/input/cell_focus.h"
#include "listwindow/input/list_input.h"
#include "listwindow/input/row_selecting.h"
#include "listwindow/list_window.h"
#include "model/cell_caption.h"
#include "model/list_model.h"
#include "platform/com/variant_text.h"

namespace {

std::wstring TextOf(const CWindowListCell* cell) { return cell ? VariantToText(cell->GetValue()) : std::wstring(); }

}  // namespace

bool CUsersPlace::IsBusy() const {
    const CWindowListCell* focused = CCellFocus(m_list).Get();
    return m_isTelling || (focused && m_list.Input().Editor().Editing().GetTypedValue(*focused));
}

// A loop leads through all records within one message. Where it ends behind the last one, it was no way to anywhere.
void CUsersPlace::Follow(CWindowListItem& row) {
    CWindowListItems& items = m_list.Model().items;
    const LONG turn = GetMessageTime();
    if (!m_start || m_start->turn != turn) {
        const CWindowListItem* focus = items.Focus().HasItem() ? items.Focus().GetItem() : nullptr;
        m_start = {turn, focus ? focus->GetHandle() : 0};
        for (const CWindowListItem* item : items.Selection().Items()) m_start->selected.push_back(item->GetHandle());
    }
    const HITEM handle = row.GetHandle();
    SelectRow(items, row, items.Selection().IsSelected(row) ? SelectionStep::Focus : SelectionStep::Only);
    if (CWindowListItem* item = items.FindItem(handle)) m_list.EnsureVisible(*item);
}

void CUsersPlace::ComeBack() {
    const auto start = std::exchange(m_start, {});
    if (start && start->turn == GetMessageTime()) Select(start->selected, start->focus);
}

void CUsersPlace::Select(const std::vector<HITEM>& rows, HITEM focus) {
    CWindowListItems& items = m_list.Model().items;
    {
        const CChange toldLast(items.Focus().Changes());
        const CSelectionChange change(items.Selection());
        items.Selection().Clear();
        for (const HITEM row : rows) {
            if (CWindowListItem* item = items.FindItem(row)) items.Selection().Select(*item);
        }
        if (CWindowListItem* item = items.FindItem(focus)) items.Focus().SetItem(item);
    }
    if (CWindowListItem* item = items.FindItem(focus)) m_list.EnsureVisible(*item);
}

CUsersPlace::Left CUsersPlace::Leave(const CRecordRows& rows) {
    ICellEditing& editing = m_list.Input().Editor().Editing();
    if (!editing.Interrupt() && !m_isTelling) editing.Discard();
    CWindowListItems& items = m_list.Model().items;
    Left left;
    const auto nameOf = [&](const CWindowListItem& item) { return rows.NameOf(item.GetHandle()); };
    for (const CWindowListItem* item : items.Selection().Items()) {
        if (const RecordName* record = nameOf(*item)) left.selected.push_back(*record);
    }
    if (!items.Focus().HasItem()) return left;
    CWindowListItem* focus = items.Focus().GetItem();
    if (const RecordName* record = nameOf(*focus)) {
        left.focus = *record;
        left.column = items.Focus().GetColumn();
        left.text = TextOf(focus->GetCell(left.column));
    }
    items.Focus().PassTo(focus);  // what he types goes nowhere where his record doesn't come again
    return left;
}

// Where nothing is counted, the record is known by what he saw in it.
void CUsersPlace::Return(const Left& left, CRecordRows& rows) {
    CWindowListItems& items = m_list.Model().items;
    CWindowListItem* focus = left.focus ? items.FindItem(rows.RowOf(*left.focus)) : nullptr;
    if (focus && (!IsSeen(*focus) || !focus->GetCell(left.column))) focus = nullptr;
    CWindowListCell* cell = focus ? focus->GetCell(left.column) : nullptr;
    if (cell && left.focus->counters.empty() && TextOf(cell) != left.text) focus = nullptr;
    if (!focus) return;
    std::vector<HITEM> selected;
    for (const RecordName& record : left.selected) selected.push_back(rows.RowOf(record));
    m_list.Input().Editor().Editing().GoOnIn(*cell);
    Select(selected, focus->GetHandle());
    items.Focus().SetColumn(left.column);
}
