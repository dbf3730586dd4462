// What of the list must be laid out or painted again. It happens once, when the message loop gets control.
#pragma once

#include <utility>
#include <vector>

#include "model/handle_table.h"
#include "model/list_owner.h"
#include "platform/window/window_refresh.h"

struct ChangedRow {
    HITEM item;
    long height;  // as it was painted
    bool isInList = true, isInChart = true;
};

// The one refresh lock of the list, its header and its items.
class CListRefresh final : public CWindowLockRefresh {
public:
    void SetWindow(HWND window);

    void Changed(Refresh what);
    void RowChanged(const CWindowListItem& item);
    void CellsChanged(const CWindowListItem& item);       // and nothing else of the row
    bool RowOfChartChanged(const CWindowListItem& item);  // false when all of the chart is painted instead
    void OnRefresh(Refresh what) override;

    // Another number after each change of the layout.
    unsigned LayoutVersion() const { return m_layoutVersion; }
    // The same, without those that only some rows brought about, and those that left each row as it was.
    unsigned OrderVersion() const { return m_orderVersion; }
    unsigned ContentVersion() const { return m_contentVersion; }
    unsigned ScaleVersion() const { return m_scaleVersion; }  // the same, with those of the chart's scales

    bool IsMeasuring() const { return m_isMeasuring; }  // a CMeasuring is there
    bool IsDue() const { return IsRefreshLocked() || m_waitsForAll || m_isChartChanged || !m_rows.empty(); }

    // For the window, when it gets message::Refresh: what to paint. No rows means everything.
    std::vector<ChangedRow> TakeRows();
    bool TakeChart() { return std::exchange(m_isChartChanged, false); }  // it is painted whole, whatever the rows

private:
    friend class CMeasuring;
    static constexpr size_t FewRows = 16;

    void CountChange(Refresh what);
    void RowOfListChanged(const ChangedRow& row);
    bool IgnoresRows() const { return m_isMeasuring || m_waitsForAll || IsRefreshLocked(); }  // all is painted later
    void Add(const ChangedRow& row);

    unsigned m_layoutVersion = 1;
    unsigned m_orderVersion = 1;
    unsigned m_contentVersion = 1;
    unsigned m_scaleVersion = 1;
    bool m_isMeasuring = false;
    bool m_waitsForAll = false;
    bool m_isChartChanged = false;
    Refresh m_awaited = Refresh::Nothing;
    std::vector<ChangedRow> m_rows;
};

// Measuring texts fires events. Handlers that ask for sizes get those that are known so far. What they change is
// painted with what is measured, afterwards: those that give a cell its colours would never come to an end.
class CMeasuring {
public:
    explicit CMeasuring(CListRefresh& refresh) : m_refresh(refresh) { m_refresh.m_isMeasuring = true; }
    ~CMeasuring() { m_refresh.m_isMeasuring = false; }
    CMeasuring(const CMeasuring&) = delete;
    CMeasuring& operator=(const CMeasuring&) = delete;

private:
    CListRefresh& m_refresh;
};
