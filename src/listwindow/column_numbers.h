// Hosts name columns by their numbers in texts and settings. When a column goes, these go on with the ones they meant.
#pragma once

#include "model/observers.h"

struct CListModel;
struct ChartSetup;

class CColumnNumbers final : private IColumnObserver {
public:
    CColumnNumbers(CListModel& list, ChartSetup& chart);
    ~CColumnNumbers();

private:
    void ColumnAdded() override {}
    void ColumnRemoved(long) override {}
    void ColumnsRenumbered(long removed) override;

    CListModel& m_list;
    ChartSetup& m_chart;
};
