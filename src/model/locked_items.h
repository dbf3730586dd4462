// The rows that stay pinned above and below the scrolling ones.
#pragma once

#include "model/item.h"

class CLockedItems {
public:
    explicit CLockedItems(CWindowListItems& items);

    // An alignment of 0 is the top, any other the bottom.
    const CItemList& Of(long alignment) const { return RootOf(alignment).AllChildren(); }
    void SetCount(long alignment, long count);
    void Remove(CWindowListItem& item);
    void RemoveAll();

    bool IsLocked(const CWindowListItem& item) const { return GetAlignment(item) >= 0; }
    long GetAlignment(const CWindowListItem& item) const;  // -1 when the item isn't locked

private:
    const CWindowListItem& RootOf(long alignment) const { return alignment == 0 ? m_top : m_bottom; }

    CWindowListItems& m_items;
    CWindowListItem m_top;
    CWindowListItem m_bottom;
};
