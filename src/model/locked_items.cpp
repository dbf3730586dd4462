/*
 * Keeps the pinned rows as children of two roots, top and bottom, so that an item's parent alone
 * tells whether and where it is locked. SetCount adds or removes rows at the end until the number
 * fits, and only then asks for a new layout and tells the observers.
 */
#include "model/locked_items.h"

#include <algorithm>

#include "model/items.h"
#include "model/list_owner.h"

CLockedItems::CLockedItems(CWindowListItems& items) : m_items(items), m_top(items, 0, 0), m_bottom(items, 0, 0) {}

long CLockedItems::GetAlignment(const CWindowListItem& item) const {
    if (item.GetParent() == &m_top) return 0;
    return item.GetParent() == &m_bottom ? 1 : -1;
}

void CLockedItems::SetCount(long alignment, long count) {
    count = std::max(count, 0L);
    if (Of(alignment).Count() == count) return;
    while (Of(alignment).Count() > count) Remove(*Of(alignment).At(count));
    CWindowListItem& root = alignment == 0 ? m_top : m_bottom;
    while (Of(alignment).Count() < count) root.AddChild(m_items.MakeItem());
    m_items.m_owner.RefreshAll(Refresh::Layout);
    m_items.m_observers.Tell(&IItemObserver::AfterItemsRemoved);
}

void CLockedItems::Remove(CWindowListItem& item) {
    // The item is forgotten while it still has its place, and destroyed only when its root no
    // longer lists it.
    m_items.Forget(item);
    item.m_parent->RemoveChild(item);
    m_items.Destroy(item);
}

void CLockedItems::RemoveAll() {
    for (const CWindowListItem* root : {&m_top, &m_bottom}) {
        while (CWindowListItem* item = root->AllChildren().Last()) Remove(*item);
    }
}
