#include "listwindow/row_press.h"

#include "listwindow/rows/hit_test.h"
#include "model/check_states.h"
#include "model/items.h"
#include "platform/window/input.h"

void PressRow(CWindowListItems& items, const HitInfo& hit) {
    CWindowListItem& item = *hit.item;
    if (hit.code == ovHTExpandButton) {
        items.Expand(item, !item.IsExpanded());
        return;
    }
    if (hit.code == ovHTCellCheck && hit.cell) return SetCheckState(*hit.cell, GetCheckState(*hit.cell) == 0);

    const CFocusChanged focus(items.Focus());
    CWindowListSelection& selection = items.Selection();
    const CSelectionChange change(selection);
    if (hit.column >= 0) items.Focus().SetColumn(hit.column);
    if (selection.GetSingleSel()) return selection.Select(item);
    if (SystemInput().IsKeyDown(VK_SHIFT)) return selection.SelectFromAnchor(item);
    if (SystemInput().IsKeyDown(VK_CONTROL)) {
        return selection.IsSelected(item) ? selection.Unselect(item) : selection.Select(item);
    }
    selection.Clear();
    selection.Select(item);
}
