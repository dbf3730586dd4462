/*
 * Sorts by hash, then by storage order, so that Find can start at a given item.
 */
#include "model/hashed_items.h"

#include "model/items.h"

bool CHashedItems::Order::operator()(const Entry& a, const Entry& b) const {
    return a.hash != b.hash ? a.hash < b.hash : items->Storage().IsBefore(*a.item, *b.item);
}
