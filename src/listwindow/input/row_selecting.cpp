/*
 * Applies one step of selecting to a row, unless the row can't be selected. SelectAlone chooses
 * between two of these steps: a row that is the only one selected already just gets the focus, any
 * other replaces the selection.
 */
#include "listwindow/input/row_selecting.h"

#include "model/items.h"
#include "model/list_owner.h"

void SelectRow(CWindowListItems& items, CWindowListItem& item, SelectionStep step) {
    if (!item.IsSelectable()) return;
    CWindowListSelection& selection = items.Selection();
    // Declared before the selection's scope and so destroyed after it: the selection change is
    // closed while this one is still open.
    const CChange toldLast(items.Focus().Changes());
    const CSelectionChange change(selection);
    switch (step) {
        case SelectionStep::Focus:
            items.Focus().SetItem(&item);
            return items.GetOwner().SelectedAgain();
        case SelectionStep::Only:
            if (!selection.GetSingleSel()) selection.Clear();
            return selection.Select(item);
        case SelectionStep::Toggle:
            return selection.IsSelected(item) ? selection.Unselect(item) : selection.Select(item);
        case SelectionStep::Range:
            return selection.SelectFromAnchor(item);
    }
}

void SelectAlone(CWindowListItems& items, CWindowListItem& item) {
    const bool isAlone = items.Selection().GetCount() == 1 && items.Selection().IsSelected(item);
    SelectRow(items, item, isAlone ? SelectionStep::Focus : SelectionStep::Only);
}
