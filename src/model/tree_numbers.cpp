#include "model/tree_numbers.h"

#include "model/item_walk.h"

// Walks on from m_last only until the item turns up, keeping the numbers passed on the way, so
// later questions resume there or need no walk.
long CTreeNumbers::NumberOf(const CWindowListItem& item) {
    auto found = m_numbers.find(&item);
    while (found == m_numbers.end()) {
        const CWindowListItem* next = GetNextInTree(m_last ? *m_last : m_root, m_root, ChildList::Shown);
        if (!next) return -1;
        m_last = next;
        const auto counted = m_numbers.emplace(next, static_cast<long>(m_numbers.size())).first;
        if (next == &item) found = counted;
    }
    return found->second;
}
