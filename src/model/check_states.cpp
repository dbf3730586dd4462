/*
 * Reads and sets the check state of cells and keeps related cells in step. A cell whose editor
 * shows a check box derives its state from its caption, and reading it stores the result in the
 * cell again. SetCheckState writes the cell first, then, in a column with partialCheck, its
 * descendants and ancestors, then the radio group, and tells the owner last. That order counts,
 * since parents are worked out from the states stored in their children. Editing or computing a
 * value can run the host's code, so states are read back afterwards.
 */
#include "model/check_states.h"

#include <algorithm>
#include <optional>
#include <vector>

#include "model/cell_caption.h"
#include "model/columns.h"
#include "model/editor/editor_settings.h"
#include "model/items.h"
#include "model/list_owner.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"

namespace {

// Children that differ give this to their parent; it is not handed down to children.
constexpr long Partial = 2;

// A cell whose editor shows a check box keeps its state in its value.
long OwnState(CWindowListCell& cell) {
    if (cell.ShowsCheckValue()) {
        const CVariant value = GetCaption(cell, true);
        const long number = VariantToLong(value);  // True is -1, and formulas write it so
        // A Boolean True or a text that reads as -1 becomes 1, while -1 as a plain number stays
        // -1.
        const bool isTrue = number == -1 && (value.Type() == VT_BOOL || value.Type() == VT_BSTR);
        cell.PutState(isTrue ? 1 : number);
    }
    return cell.GetState();
}

void PutOwnState(CWindowListCell& cell, long state) {
    if (OwnState(cell) == state) return;
    cell.PutState(state);
    if (!cell.ShowsCheckValue()) return;
    // The value only holds yes or no, so a state of 2 is written as True too.
    cell.GetItem().GetItems().GetOwner().EditValue(cell, CVariant(state != 0));
    // The owner may have kept another value: reading again makes the stored state follow it.
    OwnState(cell);
}

bool HasPartialCheck(const CWindowListCell& cell) {
    const CWindowListColumnInfo* column = cell.GetColumn();
    return column && column->partialCheck;
}

// What the values of all that have no children themselves make of their parent. They change without telling it.
long StateOfValuesBelow(const CWindowListItem& item, long column) {
    PROTECTDELETEDOBJECT protect;  // computing a value may fire an event
    std::optional<long> shared;
    for (CWindowListItem* at = item.AllChildren().First(); at; at = GetNextInTree(*at, item, ChildList::All)) {
        CWindowListCell* cell = at->AllChildren().IsEmpty() ? at->GetCell(column) : nullptr;
        if (!cell) continue;
        const long state = OwnState(*cell);
        // The first state is compared with itself. With 1, 1 and 0 the third differs and ends the
        // walk with 2; if no cell is found, the answer is 0.
        if (shared.value_or(state) != state) return Partial;
        shared = state;
    }
    return shared.value_or(0);
}

// False when its state was the same before.
bool TakeStateOfChildren(CWindowListItem& parent, long column) {
    CWindowListCell* cell = parent.GetCell(column);
    const CWindowListItem* child = parent.AllChildren().First();
    if (!cell || !child) return false;
    // The first child stands for the rest: 1 and 1 give 1, 1 and 0 give 2. States are taken as
    // stored, so children must be settled before their parent.
    const long state = child->GetCell(column)->GetState();
    const bool isShared = parent.GetItems().CheckedCells().AllChildrenHave(parent, column, state);
    const long before = cell->GetState();
    cell->PutState(isShared ? state : Partial);
    return cell->GetState() != before;
}

// A parent depends on its direct children alone, so the climb ends at the first one that keeps its
// state.
void SpreadOverParents(const CWindowListItem& item, long column) {
    const CWindowListItems& items = item.GetItems();
    CWindowListItem* above = items.GetParent(item);
    while (above && TakeStateOfChildren(*above, column)) above = items.GetParent(*above);
}

void SpreadOverChildren(const CWindowListItem& item, long column, long state, ICellEditing& user) {
    if (state >= Partial) return;
    for (CWindowListItem* at = item.AllChildren().First(); at; at = GetNextInTree(*at, item, ChildList::All)) {
        CWindowListCell* cell = at->GetCell(column);
        // A refusal leaves this one cell as it is; the walk still goes on to the items below it.
        if (cell && OwnState(*cell) != state && user.MayCheck(*cell, state)) PutOwnState(*cell, state);
    }
}

// Done ones are often bold, and need more room.
void RefreshFamily(CWindowListItem& item) {
    if (!item.GetHandle()) return;  // a handler removed it
    CWindowListItems& items = item.GetItems();
    for (CWindowListItem* above = &item; above; above = items.GetParent(*above)) items.GetOwner().RefreshItem(*above);
    for (CWindowListItem* at = item.AllChildren().First(); at; at = GetNextInTree(*at, item, ChildList::All)) {
        items.GetOwner().RefreshItem(*at);
    }
}

std::vector<long> ColumnsWithPartialCheck(const CWindowListItems& items) {
    std::vector<long> columns;
    for (long column = 0; column < items.GetColumns().GetCount(); column++) {
        if (items.GetColumns().GetColumn(column)->partialCheck) columns.push_back(column);
    }
    return columns;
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
        // Single cells can go without the radio button that their column gives, and then they are
        // no members.
        if (member && member->HasRadioButton()) cells.push_back(member);
    }
    return cells;
}

// A member ends up at 1 whatever was asked for, so a checked radio button isn't cleared by itself:
// SetCheckState with 0 stores 0, this puts 1 back, and no change is reported.
void CheckInRadioGroup(CWindowListCell& checked) {
    CWindowListItems& items = checked.GetItem().GetItems();
    const bool byColumn = ColumnHasRadioButton(checked);
    const CWindowListRadioGroup* group = byColumn ? nullptr : items.RadioGroups().FindGroup(GetRadioGroup(checked));
    if (!byColumn && !group) return;
    const auto& others = byColumn ? items.CheckedCells().InColumn(checked.GetColumnIndex()) : group->checked;
    // A copy, since clearing a cell can change the very set that the loop would walk.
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
    const CWindowListItem& item = cell.GetItem();
    const bool followsValues = !item.AllChildren().IsEmpty() && cell.ShowsCheckValue() && HasPartialCheck(cell);
    if (!followsValues) return OwnState(cell);
    CCheckedCells& known = item.GetItems().CheckedCells();
    // Walking all the values below is costly, so a state that was worked out is kept and used
    // while it is known.
    if (const auto state = known.StateOfValues(cell)) return *state;
    const long state = StateOfValuesBelow(item, cell.GetColumnIndex());
    known.KeepStateOfValues(cell, state);
    return state;
}

long GetCheckImage(CWindowListCell& cell) {
    const long state = GetCheckState(cell);
    if (!cell.ShowsCheckValue()) return state;
    // Whatever is neither 0 nor 1 takes the third image, a numeric -1 included.
    const EditorOptionEnum option = state == 0 ? ovCheckValue0 : state == 1 ? ovCheckValue1 : ovCheckValue2;
    return cell.GetEditor()->options.GetLong(option);
}

void SetCheckState(CWindowListCell& cell, long state, ICellEditing& user) {
    if (!cell.IsEnabled() || !(cell.HasCheckBox() || cell.HasRadioButton())) return;
    const long before = GetCheckState(cell);
    if (before == state || !user.MayCheck(cell, state)) return;

    CWindowListItem& item = cell.GetItem();
    CWindowListItems& items = item.GetItems();
    {
        // This scope closes before CellStateChanged, so the host hears of the change once the
        // family and the radio group are done.
        const CChange together(items.Edits());
        if (HasPartialCheck(cell)) {
            const long column = cell.GetColumnIndex();
            PutOwnState(cell, state);
            // Read back from the cell, as its value may have settled on another state than the one
            // asked for.
            SpreadOverChildren(item, column, cell.GetState(), user);
            SpreadOverParents(item, column);
            RefreshFamily(item);
        } else {
            PutOwnState(cell, state);
            items.RowRefresh().RefreshItem(item);
        }
        if (cell.HasRadioButton()) CheckInRadioGroup(cell);
    }
    if (GetCheckState(cell) != before) items.GetOwner().CellStateChanged(cell);
}

void TakeChecksOfParent(CWindowListItem& item) {
    const CWindowListItem* parent = item.GetItems().GetParent(item);
    if (!parent) return;
    for (const long column : ColumnsWithPartialCheck(item.GetItems())) {
        const long state = parent->GetCell(column)->GetState();
        // A partial parent doesn't say what a single child should be, so the item keeps its own
        // state.
        if (state < Partial) item.GetCell(column)->PutState(state);
    }
}

void FollowChildren(CWindowListItem& parent) {
    if (!parent.GetHandle()) return;
    for (const long column : ColumnsWithPartialCheck(parent.GetItems())) {
        // Parents further up need a look only when this one changed.
        if (TakeStateOfChildren(parent, column)) SpreadOverParents(parent, column);
    }
}

void FollowChildrenEverywhere(CWindowListItems& items) {
    const std::vector<long> columns = ColumnsWithPartialCheck(items);
    if (columns.empty()) return;
    std::vector<CWindowListItem*> parents;
    const CWindowListItem& root = items.Root();
    for (CWindowListItem* at = items.GetFirstItem(); at; at = GetNextInTree(*at, root, ChildList::All)) {
        if (!at->AllChildren().IsEmpty()) parents.push_back(at);
    }
    // Backwards, so that the deepest come first: with A over B over C, B follows C before A
    // follows B. The other way round A would take the old state of B.
    for (auto parent = parents.rbegin(); parent != parents.rend(); ++parent) {
        for (const long column : columns) TakeStateOfChildren(**parent, column);
    }
}

long GetRadioGroup(const CWindowListCell& cell) {
    // The column's group wins as long as the cell has its radio button; otherwise the cell's own
    // number counts, -1 if none was set.
    return ColumnHasRadioButton(cell) && cell.HasRadioButton() ? cell.GetColumn()->GetRadioGroup()
                                                               : cell.Attributes().radioGroup;
}

void SetRadioGroup(CWindowListCell& cell, long number) {
    cell.EditAttributes().radioGroup = number;
    // The number is stored first because GetRadioGroup reads it. In a column of radio buttons the
    // cell still joins the column's group.
    cell.GetItem().GetItems().RadioGroups().Join(cell, GetRadioGroup(cell));
}

void CheckNextRadioButton(CWindowListCell& cell, bool backwards) {
    std::vector<CWindowListCell*> group = RadioGroupOf(cell);
    const auto isSet = [](CWindowListCell* member) { return OwnState(*member) != 0; };
    const auto canBeSet = [](CWindowListCell* member) { return member->IsEnabled() && IsSeen(member->GetItem()); };
    if (backwards) std::ranges::reverse(group);
    // From the one behind the choice on.
    if (const auto set = std::ranges::find_if(group, isSet); set != group.end()) {
        // With B set among A, B, C, D this gives C, D, A, B, and dropping the last leaves C, D, A
        // to try. Backwards it is A, D, C.
        std::ranges::rotate(group, set + 1);
        group.pop_back();
    }
    // With nothing set, the search starts at the first of the group, or the last when going
    // backwards. If none is enabled and seen, the choice stays.
    if (const auto next = std::ranges::find_if(group, canBeSet); next != group.end()) SetCheckState(**next, 1);
}
