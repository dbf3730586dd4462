/*
 * The first cells lie in one block, where a column's index is the cell's offset. The first change
 * of columns makes a list of pointers that gives the order from then on. Cells of removed columns
 * are kept for reuse and not freed, so pointers to them hold until the item ends.
 */
#include "model/item_cells.h"

#include <algorithm>
#include <functional>
#include <new>

CItemCells::CItemCells(CWindowListItem& item, long count)
    : m_first(static_cast<CWindowListCell*>(::operator new(sizeof(CWindowListCell) * count))),
      m_count(static_cast<uint32_t>(count)) {
    for (long i = 0; i < count; i++) new (m_first + i) CWindowListCell(item);
}

CItemCells::~CItemCells() {
    std::destroy_n(m_first, m_count);
    ::operator delete(m_first);
}

CWindowListCell* CItemCells::At(long index) const {
    if (index < 0 || index >= Count()) return nullptr;
    return m_changed ? m_changed->order[index] : m_first + index;
}

long CItemCells::IndexOf(const CWindowListCell& cell) const {
    // std::less also orders pointers that don't belong to the same block, where a plain < promises
    // nothing.
    const bool isInBlock = !std::less()(&cell, m_first) && std::less()(&cell, m_first + m_count);
    if (!m_changed) return isInBlock ? &cell - m_first : -1;
    // Removed columns move the cells of the block down, mostly by few: they are near.
    const auto& order = m_changed->order;
    const long last = std::min<long>(isInBlock ? &cell - m_first : Count(), Count() - 1);
    // After column 1 of five is removed, the cell at offset 3 stands at index 2: the search starts
    // at 3 and finds it one step down.
    for (long i = last; i >= 0; i--) {
        if (order[i] == &cell) return i;
    }
    // A block cell that was reused for a later column can stand behind its offset. With three
    // columns, removing the first and adding one gives the order 1, 2, 0.
    const auto found = std::find(order.begin() + (last + 1), order.end(), &cell);
    return found == order.end() ? -1 : found - order.begin();
}

CItemCells::Changed& CItemCells::Change() {
    if (!m_changed) {
        m_changed = std::make_unique<Changed>();
        for (uint32_t i = 0; i < m_count; i++) m_changed->order.push_back(m_first + i);
    }
    return *m_changed;
}

void CItemCells::Add(CWindowListItem& item) {
    Changed& changed = Change();
    if (changed.unused.empty()) {
        // A forward_list leaves its other cells where they are when one is added.
        changed.added.emplace_front(item);
        changed.unused.push_back(&changed.added.front());
    }
    // Whoever held the cell while its column went may have written to it since.
    changed.unused.back()->Reset();
    changed.order.push_back(changed.unused.back());
    changed.unused.pop_back();
}

void CItemCells::Remove(long index) {
    if (index < 0 || index >= Count()) return;
    Changed& changed = Change();
    CWindowListCell* cell = changed.order[index];
    changed.unused.push_back(cell);
    changed.order.erase(changed.order.begin() + index);
    cell->Reset();
}

void CItemCells::Release() {
    for (long i = 0, count = Count(); i < count; i++) At(i)->Release();
}
