/*
 * Remembers the focused row and the order of the rows around it, then finds the row that a key
 * leads to after handlers may have changed both. Rows are kept as handles and looked up again at
 * each use, so one that has been removed or hidden since is passed over.
 */
#include "listwindow/input/key_aim.h"

#include <algorithm>

#include "model/items.h"

namespace {

// Null for a row that no key may lead to.
CWindowListItem* FindInView(CWindowListItems& items, HITEM handle) {
    CWindowListItem* item = items.FindItem(handle);
    const bool isInView = item && item->IsSelectable() && IsSeen(*item) && items.Rows().RowOf(*item) >= 0;
    return isInView ? item : nullptr;
}

}  // namespace

CKeyAim::CKeyAim(CWindowListItems& items) : m_rows(items.Rows().Keep()) {
    const CWindowListItem* focus = items.Focus().GetItem();
    if (focus && items.Rows().RowOf(*focus) >= 0) m_row = focus->GetHandle();
}

void CKeyAim::Follow(CWindowListItems& items) {
    const CWindowListItem* focus = items.Focus().GetItem();
    // The order of the rows is taken anew along with the focus, so that later steps count from
    // what is seen now.
    if (focus && focus->GetHandle() != m_row && items.Focus().IsChosen()) *this = CKeyAim(items);
}

CWindowListItem* CKeyAim::FindRow(CWindowListItems& items) const {
    CWindowListItem* row = items.FindItem(m_row);
    return row && items.Rows().RowOf(*row) >= 0 ? row : nullptr;
}

// With ten rows, the row at 4 and 3 steps, it tries 7, 8 and 9, then goes back over 6 and 5 and
// stops before 4. Only then does it look for a neighbour that the kept order doesn't hold.
CWindowListItem* CKeyAim::FindBeside(CWindowListItems& items, long steps) const {
    const std::vector<HITEM>& rows = *m_rows;
    const long step = steps < 0 ? -1 : 1, end = static_cast<long>(rows.size());
    const long from = std::ranges::find(rows, m_row) - rows.begin();
    const long first = std::clamp(from + steps, 0L, end - 1);
    for (long at = first; at >= 0 && at < end; at += step) {
        CWindowListItem* item = at == from ? nullptr : FindInView(items, rows[at]);
        if (item) return item;
    }
    for (long at = first - step; (at - from) * step > 0; at -= step) {
        if (CWindowListItem* item = FindInView(items, rows[at])) return item;
    }
    const CWindowListItem* row = FindRow(items);
    CWindowListItem* next = !row ? nullptr : step > 0 ? GetNextVisible(*row) : GetPrevVisible(*row);
    const bool isNew = next && std::ranges::find(rows, next->GetHandle()) == rows.end();
    return isNew ? FindInView(items, next->GetHandle()) : nullptr;
}
