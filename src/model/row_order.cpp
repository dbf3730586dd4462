#include "model/row_order.h"

#include "model/item.h"
#include "model/item_walk.h"
#include "model/list_owner.h"

bool CRowOrder::Learn() {
    if (m_complete) return false;
    CWindowListItem* next = m_rows.empty() ? m_root.Children().First() : GetNextVisible(*m_rows.back());
    if (!next) {
        m_complete = true;
        return false;
    }
    next->m_rowPlace = static_cast<uint32_t>(m_rows.size());
    m_rows.push_back(next);
    return true;
}

long CRowOrder::Count() {
    while (Learn()) {
    }
    return static_cast<long>(m_rows.size());
}

CWindowListItem* CRowOrder::At(long row) {
    if (row < 0) return nullptr;
    while (static_cast<size_t>(row) >= m_rows.size()) {
        if (!Learn()) return nullptr;
    }
    return m_rows[row];
}

long CRowOrder::RowOf(const CWindowListItem& item) {
    while (!Knows(item)) {
        if (!Learn()) return -1;
    }
    return static_cast<long>(item.m_rowPlace);
}

bool CRowOrder::Knows(const CWindowListItem& item) const {
    return item.m_rowPlace < m_rows.size() && m_rows[item.m_rowPlace] == &item;
}

void CRowOrder::ForgetFrom(const CWindowListItem& item) {
    if (Knows(item)) Cut(item.m_rowPlace);
}

void CRowOrder::ForgetBelow(const CWindowListItem& item) {
    if (&item == &m_root) return Cut(0);
    if (Knows(item)) Cut(item.m_rowPlace + 1);
}

void CRowOrder::Cut(size_t row) {
    if (row < m_rows.size()) m_rows.resize(row);
    m_complete = false;
    m_owner.RowsMoved(static_cast<long>(row));
}
