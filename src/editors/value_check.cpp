#include "editors/value_check.h"

#include <algorithm>
#include <optional>

#include "bars/chart_model.h"
#include "listwindow/input/row_selecting.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/cell_caption.h"
#include "model/item_walk.h"
#include "model/list_model.h"
#include "model/list_owner.h"
#include "model/store_value.h"
#include "platform/deferred_deletion.h"

CValueCheck::CValueCheck(CWindowList& list) : m_list(list) {}
CValueCheck::~CValueCheck() = default;

bool CValueCheck::Accepts(CWindowListCell& cell, const CVariant& value) {
    // With a row the user checks those below it: they are asked about at once.
    const CWindowListItem* row = m_item ? m_list.Model().items.FindItem(m_item) : nullptr;
    const bool isBelow = kind == ovValidateItem && row && cell.GetItem().IsDescendantOf(*row);
    if (kind == ovValidateCell || isBelow) {
        bool cancel = false;
        m_list.Notifications().OnValidateValue(NameOf(cell), value, cancel);
        return !cancel;
    }
    if (kind == ovValidateItem) {
        const HITEM item = cell.GetItem().GetHandle();
        if (m_item && m_item != item) CheckRow();
        if (m_item && m_item != item) return false;
        m_item = item;
        Remember(cell);
    }
    return true;
}

void CValueCheck::Remember(CWindowListCell& cell) {
    const auto isKnown = [&](const auto& changed) { return changed.first == cell.GetHandle(); };
    if (std::ranges::none_of(m_before, isKnown)) m_before.emplace_back(cell.GetHandle(), GetEffectiveValue(cell));
    CItemBar* bar = CChartBars::FindBar(cell);
    if (!bar) return;
    if (!m_places) m_places = std::make_unique<CBarPlaces>(bar->GetChart());
    m_places->Keep({{bar, bar->GetDates()}});
}

void CValueCheck::Forget() {
    m_item = 0;
    m_before.clear();
    m_places.reset();
}

bool CValueCheck::HasLeftRow() const {
    const CWindowListItem* focus = m_list.Model().items.Focus().GetItem();
    return m_item && !(focus && focus->GetHandle() == m_item);
}

// The program may have hidden the cell since, or ended its editing.
bool CValueCheck::MayCorrect(const CWindowListCell& cell) const {
    const CWindowListItem& row = cell.GetItem();
    const CWindowListColumnInfo* column = cell.GetSplitRoot().GetColumn();
    return m_list.Look().settings.readOnly == ovReadWrite && cell.CanEdit() && row.IsSelectable() && IsSeen(row) &&
           column && column->visible;
}

void CValueCheck::CheckRow() {
    const ComPtr<IUnknown> holder = m_list.Notifications().Holder();
    PROTECTDELETEDOBJECT protect;
    const CWindowWatch window(m_list);
    CWindowListItems& items = m_list.Model().items;
    for (const auto& [handle, before] : std::vector(m_before)) {
        CWindowListCell* cell = items.FindCell(handle);
        if (!cell) continue;
        bool cancel = false;
        m_list.Notifications().OnValidateValue(NameOf(*cell), CVariant(cell->GetValue()), cancel);
        if (window.IsDeleted() || !m_item) return;  // the host gave up all of them
        cell = cancel ? items.FindCell(handle) : nullptr;
        if (!cell) continue;
        CWindowListItem& row = cell->GetItem();
        m_list.EnsureVisible(row);
        if (window.IsGone() || !row.GetHandle()) return;
        return MayCorrect(*cell) ? SelectRow(items, row, SelectionStep::Only) : PutBack();
    }
    Forget();
}

// Of a start and an end that were typed one after the other, neither fits alone any more: the bar gets both back.
void CValueCheck::PutBack() {
    PROTECTDELETEDOBJECT protect;
    CWindowListItems& items = m_list.Model().items;
    const CWindowListItem* row = items.FindItem(m_item);
    const auto changed = std::exchange(m_before, {});
    const auto places = std::exchange(m_places, {});
    Forget();
    if (!row) return;

    const CChange edits(items.Edits());
    std::optional<CUndoBlock> step;
    std::optional<CBarOperation> operation;
    if (const CItemBars* bars = CChartBars::FindBars(*row)) {
        step.emplace(bars->GetChart().GetModel().undoRedo);
        operation.emplace(bars->GetChart());
    }
    for (const auto& [handle, before] : changed) {
        CWindowListCell* cell = items.FindCell(handle);
        if (!cell) continue;
        m_list.Notifications().OnPutBack(NameOf(*cell), before);
        StoreValue(*cell, before);
        items.GetOwner().RefreshItem(cell->GetItem());
    }
    for (const auto& [bar, before] : places ? places->GetMoved() : std::vector<BarChange>()) {
        if (!bar->IsRemoved()) bar->GetChart().Changes().SetDates(*bar, before);
    }
    if (operation) operation->Tell();
}
