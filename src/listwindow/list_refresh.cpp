#include "listwindow/list_refresh.h"

#include <utility>

#include "model/item.h"

void CListRefresh::SetWindow(HWND window) {
    CWindowLockRefresh::SetWindow(window);
    TakeRows();
}

void CListRefresh::Changed(Refresh kind) {
    const unsigned flags = kind == Refresh::Layout ? LayoutChanged : 0;
    const CRefreshScope refresh(*this, flags);
    CountChange(flags);
}

void CListRefresh::OtherRows() {
    const CRefreshScope refresh(*this, RowsChanged);
    CountChange(RowsChanged);
}

void CListRefresh::CountChange(unsigned flags) {
    if (flags) m_layoutVersion++;
    if (flags & LayoutChanged) m_contentVersion++;
}

void CListRefresh::RowChanged(const CWindowListItem& item) { RowOfListChanged({item.GetHandle(), item.height}); }

void CListRefresh::CellsChanged(const CWindowListItem& item) {
    RowOfListChanged({.item = item.GetHandle(), .height = item.height, .isInChart = false});
}

void CListRefresh::RowOfListChanged(const ChangedRow& row) {
    if (IgnoresRows()) return;
    m_rows.size() == FewRows ? OnRefresh(0) : Add(row);
}

bool CListRefresh::RowOfChartChanged(const CWindowListItem& item) {
    if (IgnoresRows()) return true;
    if (m_rows.size() == FewRows) m_isChartChanged = true;
    if (!m_isChartChanged) Add({.item = item.GetHandle(), .height = item.height, .isInList = false});
    return !m_isChartChanged;
}

void CListRefresh::Add(const ChangedRow& row) {
    if (!m_rows.empty() && m_rows.back().item == row.item) {
        m_rows.back().isInList |= row.isInList;
        m_rows.back().isInChart |= row.isInChart;
        return;
    }
    m_rows.push_back(row);
    if (m_rows.size() == 1) CWindowLockRefresh::OnRefresh(0);
}

void CListRefresh::OnRefresh(unsigned flags) {
    CountChange(flags);
    if (m_ignores && !flags) return;
    if (m_waitsForAll && !(flags & ~m_flags)) return;
    m_waitsForAll = true;
    m_flags |= flags;
    CWindowLockRefresh::OnRefresh(flags);
}

std::vector<ChangedRow> CListRefresh::TakeRows() {
    Arrived();
    std::vector<ChangedRow> rows = std::exchange(m_rows, {});
    if (std::exchange(m_waitsForAll, false)) rows.clear();
    m_flags = 0;
    return rows;
}
