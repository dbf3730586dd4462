// Shows the plan of another control from the side of its people: an item for each, with a bar for every task that he
// works on. What is changed there can be carried back into the plan.
#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "bars/item/bar_dates.h"

struct CChartModel;
struct CListModel;
class CItemBar;
class CLockRefresh;
class CWindowListItem;

class CResourceChart {
public:
    CResourceChart(CListModel& list, CChartModel& chart, CLockRefresh& refresh);
    ~CResourceChart();
    CResourceChart(const CResourceChart&) = delete;
    CResourceChart& operator=(const CResourceChart&) = delete;

    long GetHandle();                          // names this one to others of the process
    static CResourceChart* Find(long handle);  // null for one that is gone, or lives on another thread

    void Load(CResourceChart& plan);
    // Only tasks that were loaded last are changed.
    void SaveTo(CResourceChart& plan);

private:
    struct Task;
    struct Share {
        double usage;
        double effort;
        BarDates dates;
    };
    using Shares = std::map<std::wstring, std::map<std::wstring, Share>>;  // by the task's key, then by the name

    long FindColumn() const;
    long NeedColumn();
    std::vector<Task> GetTasks();
    void RemoveBars();
    std::vector<CItemBar*> AddBars(const Task& task, long column, std::map<std::wstring, long>& items);
    CWindowListItem* NeedItem(const std::wstring& name, long column, std::map<std::wstring, long>& items);
    Shares GetShares(long column);
    void Take(const Shares& shares);
    void Take(CItemBar& task, const std::map<std::wstring, Share>& shares);

    CListModel& m_list;
    CChartModel& m_chart;
    CLockRefresh& m_refresh;
    long m_handle = 0;                 // until somebody asks for it
    std::set<std::wstring> m_loaded;  // the keys of the tasks
};
