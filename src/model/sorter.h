// Puts the children of items in order by the values of columns. No item changes its parent.
#pragma once

#include <vector>

class CWindowListItem;
class CWindowListItems;

// The column's SortType says how its values compare.
struct SortKey {
    long column;
    bool ascending;
};

// The first key that tells two items apart decides; those that are equal by all keep their order. Items that aren't
// `sortable` keep their places. The values may come from events, whose handlers may remove and add items.
void SortChildren(CWindowListItem& parent, const std::vector<SortKey>& keys);
void SortTree(CWindowListItems& items, const std::vector<SortKey>& keys);  // the children of every item
