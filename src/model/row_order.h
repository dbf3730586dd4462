// Which item stands in which shown row. Learned from the top as far as somebody asks, and kept as long as it holds.
#pragma once

#include <cstddef>
#include <vector>

class CWindowListItem;
struct IListOwner;

class CRowOrder {
public:
    CRowOrder(const CWindowListItem& root, IListOwner& owner) : m_root(root), m_owner(owner) {}

    long Count();
    CWindowListItem* At(long row);            // null beyond the last row
    long RowOf(const CWindowListItem& item);  // from 0; -1 for an item that isn't shown

    // To be called before or after the tree changes: everything behind the item may stand elsewhere now.
    void ForgetFrom(const CWindowListItem& item);   // the item's own row included
    void ForgetBelow(const CWindowListItem& item);  // the item's own row stays
    void ForgetAll() { Cut(0); }

    // To be called after the item was expanded or collapsed: only its descendants come or go.
    void ExpansionChanged(const CWindowListItem& item);

private:
    bool Learn();
    bool Knows(const CWindowListItem& item);
    void Cut(size_t row);

    const CWindowListItem& m_root;
    IListOwner& m_owner;
    std::vector<CWindowListItem*> m_rows;  // the first rows, in order
    size_t m_numbered = 0;                 // how many of them hold their right number
    bool m_complete = false;
};
