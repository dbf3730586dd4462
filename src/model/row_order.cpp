#include "model/row_order.h"

#include <algorithm>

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

// Rows get their numbers when somebody asks for one of them or of those below: to number a million again each time that
// an item expands would be felt.
bool CRowOrder::Knows(const CWindowListItem& item) {
    while (item.m_rowPlace >= m_numbered || m_rows[item.m_rowPlace] != &item) {
        if (m_numbered == m_rows.size()) return false;
        m_rows[m_numbered]->m_rowPlace = static_cast<uint32_t>(m_numbered);
        m_numbered++;
    }
    return true;
}

void CRowOrder::ForgetFrom(const CWindowListItem& item) {
    if (Knows(item)) Cut(item.m_rowPlace);
}

void CRowOrder::ForgetBelow(const CWindowListItem& item) {
    if (&item == &m_root) return Cut(0);
    if (Knows(item)) Cut(item.m_rowPlace + 1);
}

void CRowOrder::ExpansionChanged(const CWindowListItem& item) {
    const CWindowListItem* last = GetLastVisibleDescendant(item);
    if (!last || !Knows(item)) return;
    const size_t below = item.m_rowPlace + 1;
    const auto first = m_rows.begin() + below;
    if (item.IsExpanded()) {
        std::vector<CWindowListItem*> added = {GetNextVisible(item)};
        while (added.back() != last) added.push_back(GetNextVisible(*added.back()));
        m_rows.insert(first, added.begin(), added.end());
    } else {
        const auto end = std::find(first, m_rows.end(), last);
        m_rows.erase(first, end == m_rows.end() ? end : end + 1);
    }
    m_numbered = below;
    m_owner.RowsMoved(static_cast<long>(below));
}

void CRowOrder::Cut(size_t row) {
    if (row < m_rows.size()) m_rows.resize(row);
    m_numbered = std::min(m_numbered, row);
    m_complete = false;
    m_owner.RowsMoved(static_cast<long>(row));
}
