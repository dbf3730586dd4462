/*
 * Gathers changes until the window fetches them with TakeRows: a few rows one by one, or
 * everything once there are too many or a larger change comes. Apart from that, a counter stamps
 * each kind of change, so that caches can tell whether they are out of date.
 */
#include "listwindow/list_refresh.h"

#include <utility>

#include "model/item.h"

void CListRefresh::SetWindow(HWND window) {
    CWindowLockRefresh::SetWindow(window);
    TakeRows();
}

void CListRefresh::Changed(Refresh what) {
    const CRefreshScope refresh(*this, what);
    CountChange(what);
}

void CListRefresh::CountChange(Refresh what) {
    m_now++;
    for (auto& [kind, moment] : m_lastChanges) {
        // A change stamps the smaller kinds too: Rows stamps Rows and Scale, but not Order or
        // Layout.
        if (what >= kind) moment = m_now;
    }
}

Refresh CListRefresh::ChangedSince(uint64_t moment) const {
    for (const LastChange& last : m_lastChanges) {
        if (last.moment > moment) return last.kind;
    }
    return Refresh::Nothing;
}

void CListRefresh::RowChanged(const CWindowListItem& item) { RowOfListChanged({item.GetHandle(), item.height}); }

void CListRefresh::CellsChanged(const CWindowListItem& item) {
    RowOfListChanged({.item = item.GetHandle(), .height = item.height, .isInChart = false});
}

void CListRefresh::RowOfListChanged(const ChangedRow& row) {
    if (IgnoresRows()) return;
    m_rows.size() == FewRows ? OnRefresh(Refresh::Paint) : Add(row);
}

bool CListRefresh::RowOfChartChanged(const CWindowListItem& item) {
    if (IgnoresRows()) return true;
    // No refresh is asked for here, since the rows that fill the list have done so already.
    if (m_rows.size() == FewRows) m_isChartChanged = true;
    if (!m_isChartChanged) Add({.item = item.GetHandle(), .height = item.height, .isInList = false});
    return !m_isChartChanged;
}

void CListRefresh::Add(const ChangedRow& row) {
    // The first entry's height stays, as that is what was painted.
    if (!m_rows.empty() && m_rows.back().item == row.item) {
        m_rows.back().isInList |= row.isInList;
        m_rows.back().isInChart |= row.isInChart;
        return;
    }
    m_rows.push_back(row);
    // The base is called directly: the override would set m_waitsForAll, and TakeRows would drop
    // the row.
    if (m_rows.size() == 1) CWindowLockRefresh::OnRefresh(Refresh::Paint);
}

void CListRefresh::OnRefresh(Refresh what) {
    CountChange(what);
    if (m_isMeasuring && what < Refresh::Rows) return;
    if (m_waitsForAll && what <= m_awaited) return;
    m_waitsForAll = true;
    m_awaited = std::max(m_awaited, what);
    CWindowLockRefresh::OnRefresh(what);
}

std::vector<ChangedRow> CListRefresh::TakeRows() {
    Arrived();
    std::vector<ChangedRow> rows = std::exchange(m_rows, {});
    if (std::exchange(m_waitsForAll, false)) rows.clear();
    m_awaited = Refresh::Nothing;
    return rows;
}
