#include "listwindow/row_press.h"

#include "listwindow/rows/hit_test.h"
#include "model/check_states.h"
#include "model/items.h"

// As it was when the button went down.
static bool IsKeyDown(int key) { return GetKeyState(key) < 0; }

void PressRow(CWindowListItems& items, const HitInfo& hit) {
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
    const bool extends = IsKeyDown(VK_SHIFT), toggles = IsKeyDown(VK_CONTROL);
    const bool isAlone = selection.IsSelected(item) && selection.GetCount() == 1;
    if (isAlone && (selection.GetSingleSel() || !(extends || toggles))) return items.Focus().SetItem(&item);

    const CSelectionChange change(selection);
    if (selection.GetSingleSel()) return selection.Select(item);
    if (extends) return selection.SelectFromAnchor(item);
    if (toggles) return selection.IsSelected(item) ? selection.Unselect(item) : selection.Select(item);
    selection.Clear();
    selection.Select(item);
}
