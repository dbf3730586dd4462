// How deep in the tree an item stands: 0 at its top, where locked items are counted too.
#pragma once

#include "model/item.h"

inline long LevelOf(const CWindowListItem& item) {
    long level = -1;
    for (const CWindowListItem* parent = item.GetParent(); parent; parent = parent->GetParent()) level++;
    return level;
}
