// The cells of one item by column index. A cell never moves while it lives, whatever columns come and go.
#pragma once

#include <cstdint>
#include <forward_list>
#include <memory>
#include <vector>

#include "model/cell.h"

class CItemCells {
public:
    CItemCells(CWindowListItem& item, long count);
    ~CItemCells();
    CItemCells(const CItemCells&) = delete;
    CItemCells& operator=(const CItemCells&) = delete;

    long Count() const { return m_changed ? static_cast<long>(m_changed->order.size()) : m_count; }
    CWindowListCell* At(long index) const;
    long IndexOf(const CWindowListCell& cell) const;  // -1 for an inner cell

    void Add(CWindowListItem& item);
    void Remove(long index);
    void Release();  // hosts can't name the cells any more

private:
    // Needed by the items that were there before the last change of columns.
    struct Changed {
        std::vector<CWindowListCell*> order;
        std::vector<CWindowListCell*> unused;  // their column was removed; the next added column takes them
        std::forward_list<CWindowListCell> added;
    };
    Changed& Change();

    CWindowListCell* m_first;  // one block for the columns that there were when the item was made
    uint32_t m_count;
    std::unique_ptr<Changed> m_changed;
};
