#include "editors/value_check.h"

#include <algorithm>
#include <optional>
#include <utility>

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

CWindowListItem* CValueCheck::FindRow() const {
    for (const Changed& changed : m_changed) {
        if (CWindowListCell* cell = changed.cell.Find()) return &cell->GetItem();
    }
    return nullptr;
}

bool CValueCheck::Accepts(const CEditedCell& edited, const CVariant& value) {
    CWindowListCell* cell = edited.Find();
    // With a row the user checks those below it: they are asked about at once.
    const CWindowListItem* row = FindRow();
    const bool isBelow = kind == ovValidateItem && row && cell->GetItem().IsDescendantOf(*row);
    if (kind == ovValidateCell || isBelow) {
        bool cancel = false;
        m_list.Notifications().OnValidateValue(NameOf(*cell), value, cancel);
        return !cancel;
    }
    if (kind == ovValidateItem) {
        if (!m_changed.empty() && row != &cell->GetItem()) CheckRow();
        cell = edited.Find();
        if (cell && !m_changed.empty() && FindRow() != &cell->GetItem()) return false;
        Remember(edited);
    }
    return true;
}

void CValueCheck::Remember(const CEditedCell& edited) {
    CWindowListCell* cell = edited.Find();
    const auto isKnown = [&](const Changed& changed) { return changed.cell.Find() == cell; };
    if (!cell) return;
    if (std::ranges::none_of(m_changed, isKnown)) m_changed.push_back({edited, GetEffectiveValue(*cell)});
    CItemBar* bar = CChartBars::FindBar(*cell);
    if (!bar) return;
    if (!m_places) m_places = std::make_unique<CBarPlaces>(bar->GetChart());
    m_places->Keep({{bar, bar->GetDates()}});
}

void CValueCheck::Forget() {
    m_changed.clear();
    m_places.reset();
}

bool CValueCheck::HasLeftRow() const {
    const CWindowListItem* row = FindRow();  // none while its record is read anew
    return row && m_list.Model().items.Focus().GetItem() != row;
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
    for (const Changed& changed : std::vector(m_changed)) {
        CWindowListCell* cell = changed.cell.Find();
        if (!cell) continue;
        bool cancel = false;
        m_list.Notifications().OnValidateValue(NameOf(*cell), CVariant(cell->GetValue()), cancel);
        if (window.IsDeleted() || m_changed.empty()) return;  // the host gave up all of them
        cell = cancel ? changed.cell.Find() : nullptr;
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
    const CWindowListItem* row = FindRow();
    const auto changed = std::exchange(m_changed, {});
    const auto places = std::exchange(m_places, {});

    const CChange edits(items.Edits());
    std::optional<CUndoBlock> step;
    std::optional<CBarOperation> operation;
    if (const CItemBars* bars = row ? CChartBars::FindBars(*row) : nullptr) {
        step.emplace(bars->GetChart().GetModel().undoRedo);
        operation.emplace(bars->GetChart());
    }
    for (const auto& [edited, before] : changed) {
        CWindowListCell* cell = edited.Find();
        if (!cell) {
            edited.PutBehind(before);
            continue;
        }
        m_list.Notifications().OnPutBack(NameOf(*cell), before);
        StoreValue(*cell, before);
        items.GetOwner().RefreshItem(cell->GetItem());
    }
    for (const auto& [bar, before] : places ? places->GetMoved() : std::vector<BarChange>()) {
        if (!bar->IsRemoved()) bar->GetChart().Changes().SetDates(*bar, before);
    }
    if (operation) operation->Tell();
}
