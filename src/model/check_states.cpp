#include "model/check_states.h"

#include <algorithm>
#include <vector>

#include "model/cell_caption.h"
#include "model/columns.h"
#include "model/editor/editor_settings.h"
#include "model/items.h"
#include "model/list_owner.h"
#include "platform/com/variant_text.h"

namespace {

constexpr long Partial = 2;

// A cell whose editor shows a check box keeps its state in its value.
long OwnState(CWindowListCell& cell) {
    if (cell.ShowsCheckValue()) {
        const CVariant value = GetCaption(cell, true);  // True is the number -1
        cell.PutState(value.Type() == VT_BOOL ? VariantToBool(value) : VariantToLong(value));
    }
    return cell.GetState();
}

void PutOwnState(CWindowListCell& cell, long state) {
    if (cell.GetState() == state) return;
    cell.PutState(state);
    if (!cell.ShowsCheckValue()) return;
    cell.GetItem().GetItems().GetOwner().EditValue(cell, CVariant(state != 0));
    OwnState(cell);
}

bool HasPartialCheck(const CWindowListCell& cell) {
    const CWindowListColumnInfo* column = cell.GetColumn();
    return column && column->partialCheck;
}

// Gives the ancestors and the siblings of all of them the states that they show, from the top down, so that a parent
// can become partial without its other children changing.
void SettleAbove(const CWindowListItem& item, long column) {
    CWindowListItems& items = item.GetItems();
    std::vector<CWindowListItem*> ancestors;
    for (CWindowListItem* above = items.GetParent(item); above; above = items.GetParent(*above)) {
        ancestors.push_back(above);
    }
    for (auto above = ancestors.rbegin(); above != ancestors.rend(); ++above) {
        CWindowListCell* cell = (*above)->GetCell(column);
        if (!cell || OwnState(*cell) >= Partial) continue;
        if (items.CheckedCells().AllChildrenHave(**above, column, cell->GetState())) continue;
        for (CWindowListItem* child : (*above)->AllChildren()) {
            if (CWindowListCell* below = child->GetCell(column)) PutOwnState(*below, cell->GetState());
        }
    }
}

void SpreadOverParents(const CWindowListItem& item, long column, long state) {
    CWindowListItems& items = item.GetItems();
    for (CWindowListItem* above = items.GetParent(item); above; above = items.GetParent(*above)) {
        if (state != Partial && !items.CheckedCells().AllChildrenHave(*above, column, state)) state = Partial;
        if (CWindowListCell* cell = above->GetCell(column)) cell->PutState(state);
    }
}

void SpreadOverChildren(const CWindowListItem& item, long column, long state) {
    if (state >= Partial) return;
    for (CWindowListItem* at = item.AllChildren().First(); at; at = GetNextInTree(*at, item, ChildList::All)) {
        if (CWindowListCell* cell = at->GetCell(column)) PutOwnState(*cell, state);
    }
}

bool ColumnHasRadioButton(const CWindowListCell& cell) {
    const CWindowListColumnInfo* column = cell.GetColumn();
    return column && column->defaults.GetBool(ovCellHasRadioButton);
}

// Every cell among which only one can be checked. The cells of a column that gives them radio buttons belong together.
std::vector<CWindowListCell*> RadioGroupOf(const CWindowListCell& cell) {
    CWindowListItems& items = cell.GetItem().GetItems();
    if (!ColumnHasRadioButton(cell)) {
        const CWindowListRadioGroup* group = items.RadioGroups().FindGroup(GetRadioGroup(cell));
        return group ? group->cells.GetOrder() : std::vector<CWindowListCell*>();
    }
    std::vector<CWindowListCell*> cells;
    const long column = cell.GetColumnIndex();
    for (CWindowListItem* item : items.Storage()) {
        CWindowListCell* member = item->GetCell(column);
        if (member && member->HasRadioButton()) cells.push_back(member);
    }
    return cells;
}

void CheckInRadioGroup(CWindowListCell& checked) {
    CWindowListItems& items = checked.GetItem().GetItems();
    const bool byColumn = ColumnHasRadioButton(checked);
    const CWindowListRadioGroup* group = byColumn ? nullptr : items.RadioGroups().FindGroup(GetRadioGroup(checked));
    if (!byColumn && !group) return;
    const auto& others = byColumn ? items.CheckedCells().InColumn(checked.GetColumnIndex()) : group->checked;
    const std::vector<CWindowListCell*> before(others.begin(), others.end());
    if (byColumn || group->cells.Contains(&checked)) PutOwnState(checked, 1);
    for (CWindowListCell* cell : before) {
        if (cell == &checked || (byColumn && !cell->HasRadioButton())) continue;
        PutOwnState(*cell, 0);
        items.RowRefresh().RefreshItem(cell->GetItem());
    }
}

}  // namespace

long GetCheckState(CWindowListCell& cell) {
    if (HasPartialCheck(cell)) {
        const CWindowListItems& items = cell.GetItem().GetItems();
        const long column = cell.GetColumnIndex();
        // Of all that aren't partial the highest one decides: those below follow it themselves.
        CWindowListCell* followed = nullptr;
        for (CWindowListItem* above = items.GetParent(cell.GetItem()); above; above = items.GetParent(*above)) {
            CWindowListCell* over = above->GetCell(column);
            if (over && OwnState(*over) < Partial) followed = over;
        }
        if (followed) PutOwnState(cell, followed->GetState());
    }
    return OwnState(cell);
}

long GetCheckImage(CWindowListCell& cell) {
    const long state = GetCheckState(cell);
    if (!cell.ShowsCheckValue()) return state;
    const EditorOptionEnum option = state == 0 ? ovCheckValue0 : state == 1 ? ovCheckValue1 : ovCheckValue2;
    return cell.GetEditor()->options.GetLong(option);
}

void SetCheckState(CWindowListCell& cell, long state) {
    if (!cell.IsEnabled() || !(cell.HasCheckBox() || cell.HasRadioButton())) return;
    const long before = GetCheckState(cell);
    if (before == state) return;

    CWindowListItem& item = cell.GetItem();
    CWindowListItems& items = item.GetItems();
    if (HasPartialCheck(cell)) {
        const long column = cell.GetColumnIndex();
        SettleAbove(item, column);
        PutOwnState(cell, state);
        SpreadOverParents(item, column, cell.GetState());
        SpreadOverChildren(item, column, cell.GetState());
        items.GetOwner().RefreshAll(Refresh::Paint);
    } else {
        PutOwnState(cell, state);
        items.RowRefresh().RefreshItem(item);
    }
    if (cell.HasRadioButton()) CheckInRadioGroup(cell);
    if (OwnState(cell) != before) items.GetOwner().CellStateChanged(cell);
}

long GetRadioGroup(const CWindowListCell& cell) {
    return ColumnHasRadioButton(cell) && cell.HasRadioButton() ? cell.GetColumn()->GetRadioGroup()
                                                               : cell.Attributes().radioGroup;
}

void SetRadioGroup(CWindowListCell& cell, long number) {
    cell.EditAttributes().radioGroup = number;
    cell.GetItem().GetItems().RadioGroups().Join(cell, GetRadioGroup(cell));
}

void CheckNextRadioButton(CWindowListCell& cell, bool backwards) {
    const std::vector<CWindowListCell*> group = RadioGroupOf(cell);
    if (group.empty()) return;
    const auto isSet = [](CWindowListCell* member) { return OwnState(*member) != 0; };
    const size_t set = std::find_if(group.begin(), group.end(), isSet) - group.begin();
    const size_t step = backwards ? group.size() - 1 : 1;
    CWindowListCell& next = *group[set == group.size() ? 0 : (set + step) % group.size()];
    SetCheckState(next, OwnState(next) == 0);
}
