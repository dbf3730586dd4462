// What of the list must be laid out or painted again. It happens once, when the message loop gets control.
#pragma once

#include <array>
#include <cstdint>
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

// Rows that changed are measured and painted one by one as long as they are so few: with more of them, all are.
constexpr size_t FewRows = 16;

// The one refresh lock of the list, its header and its items.
class CListRefresh final : public CWindowLockRefresh {
public:
    void SetWindow(HWND window);

    void Changed(Refresh what);
    void RowChanged(const CWindowListItem& item);
    void CellsChanged(const CWindowListItem& item);       // and nothing else of the row
    bool RowOfChartChanged(const CWindowListItem& item);  // false when all of the chart is painted instead
    void OnRefresh(Refresh what) override;

    // For whoever keeps something that was made of the list: the largest change since a moment, other than Paint. 0 is
    // before all of them.
    Refresh ChangedSince(uint64_t moment) const;
    uint64_t Now() const { return m_now; }
    Refresh TakeChanges(uint64_t& lastLook) const { return ChangedSince(std::exchange(lastLook, m_now)); }

    bool IsMeasuring() const { return m_isMeasuring; }  // a CMeasuring is there
    bool IsDue() const { return IsRefreshLocked() || m_waitsForAll || m_isChartChanged || !m_rows.empty(); }

    // For the window, when it gets message::Refresh: what to paint. No rows means everything.
    std::vector<ChangedRow> TakeRows();
    bool TakeChart() { return std::exchange(m_isChartChanged, false); }  // it is painted whole, whatever the rows

private:
    friend class CMeasuring;

    void CountChange(Refresh what);
    void RowOfListChanged(const ChangedRow& row);
    bool IgnoresRows() const { return m_isMeasuring || m_waitsForAll || IsRefreshLocked(); }  // all is painted later
    void Add(const ChangedRow& row);

    struct LastChange {
        Refresh kind;  // or one that includes it
        uint64_t moment = 1;
    };
    uint64_t m_now = 1;
    std::array<LastChange, 4> m_lastChanges = {
        {{Refresh::Layout}, {Refresh::Order}, {Refresh::Rows}, {Refresh::Scale}}};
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
