/*
 * Turns a press into at most one action: the expand button toggles its item, a check box flips its
 * cell, and the rest goes to focus and selection, where Shift is looked at before Ctrl.
 */
#include "listwindow/input/row_press.h"

#include "listwindow/rows/hit_test.h"
#include "model/check_states.h"
#include "model/items.h"
#include "platform/window/input.h"

void PressRow(CWindowListItems& items, const HitInfo& hit, HeldKeys keys) {
    CWindowListItem& item = *hit.item;
    if (hit.code == ovHTExpandButton) {
        items.Expand(item, !item.IsExpanded());
        return;
    }
    if (hit.code == ovHTCellCheck && hit.cell) return SetCheckState(*hit.cell, GetCheckState(*hit.cell) == 0);
    if (!item.IsSelectable()) return;

    const CFocusChanged focus(items.Focus());
    if (hit.column >= 0) items.Focus().SetColumn(hit.column);
    CWindowListSelection& selection = items.Selection();
    const bool isAlone = selection.IsSelected(item) && selection.GetCount() == 1;
    // With single selection a repeated press only sets the focus, whatever keys are held. With
    // multiple selection Ctrl has to get past this line, or the only selected row couldn't be
    // unselected.
    if (isAlone && (selection.GetSingleSel() || !(keys.shift || keys.ctrl))) return items.Focus().SetItem(&item);

    const CSelectionChange change(selection);
    if (selection.GetSingleSel()) return selection.Select(item);
    if (keys.shift) return selection.SelectFromAnchor(item);
    if (keys.ctrl) return selection.IsSelected(item) ? selection.Unselect(item) : selection.Select(item);
    selection.Clear();
    selection.Select(item);
}
