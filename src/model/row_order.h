// Which item stands in which shown row. Learned from the top as far as somebody asks, and kept up with every change.
#pragma once

#include <memory>
#include <vector>

#include "model/handle_table.h"
#include "model/item.h"

class CRowOrder {
public:
    explicit CRowOrder(const CWindowListItem& root) : m_root(root) {}

    long Count();
    CWindowListItem* At(long row);            // null beyond the last row
    long RowOf(const CWindowListItem& item);  // from 0; -1 for an item that isn't shown

    // The rows as they stand now, for whoever acts on them after handlers. Empty until they change.
    std::shared_ptr<const std::vector<HITEM>> Keep();

    // An item that has come to its place, or is about to leave it, with all that is shown below it.
    void Show(CWindowListItem& item);
    void Hide(CWindowListItem& item);
    void ExpansionChanged(CWindowListItem& item);  // it has been expanded or collapsed

    // Everything behind the item may stand elsewhere now.
    void ForgetBelow(const CWindowListItem& item);
    void ForgetAll();

private:
    void GiveKept();  // before a change
    bool Learn();
    bool EndsWith(const CWindowListItem& item) const { return !m_isComplete && m_rows.Last() == &item; }
    void InsertBehind(const CWindowListItem* above, CWindowListItem* first, const CWindowListItem& last);
    void RemoveDescendants(const CWindowListItem& item);

    const CWindowListItem& m_root;
    CItemList m_rows{&CWindowListItem::m_rowPlace};  // the first ones
    bool m_isComplete = false;
    std::weak_ptr<std::vector<HITEM>> m_kept;
};
