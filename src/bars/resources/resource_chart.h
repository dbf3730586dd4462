// Shows the plan of another control from the side of its people: an item for each, with a bar for every task that he
// works on. What is changed there can be carried back into the plan.
#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "bars/following/bar_changes.h"
#include "platform/com/object.h"

struct CChartModel;
struct CListModel;
class CItemBar;
class CLockRefresh;
class CWindowListItem;

class CResourceChart {
public:
    CResourceChart(CComIdentity& control, CListModel& list, CChartModel& chart, CLockRefresh& refresh);
    ~CResourceChart();
    CResourceChart(const CResourceChart&) = delete;
    CResourceChart& operator=(const CResourceChart&) = delete;

    long GetHandle();                          // names this one to others of the process
    static CResourceChart* Find(long handle);  // null for one that is gone, or lives on another thread
    IUnknown* Holder() const { return m_control.Controlling(); }  // a reference to it keeps this, whatever handlers do

    void Load(CResourceChart& plan);
    // Only what was changed here since the plan was loaded or saved last: all else stays as it is in the plan by now.
    void SaveTo(CResourceChart& plan);

private:
    struct Task;
    struct Share {
        HITEM item;
        std::wstring name;
        double usage;
        double effort;
        double percent;  // as the bar shows it: 0 too where only the effort was given
        BarDates dates;

        bool operator==(const Share&) const = default;
    };
    using Shares = std::map<unsigned, Share>;      // by the number of the bar that shows it
    using Tasks = std::map<std::wstring, Shares>;  // by the task's key

    long FindColumn() const;
    long NeedColumn();
    std::vector<CItemBar*> GetBars() const;
    std::vector<Task> GetTasks();
    void RemoveBars();
    std::map<std::wstring, long> GetItems(long column);
    std::vector<CItemBar*> AddBars(const Task& task, long column, std::map<std::wstring, long>& items);
    void TieAll(const std::vector<CItemBar*>& bars);
    CWindowListItem* NeedItem(const std::wstring& name, long column, std::map<std::wstring, long>& items);
    Tasks GetShares(long column);

    static const Share* FindBefore(const Shares& known, unsigned bar, const Share& now);
    static std::optional<BarDates> FindNewDates(const Shares& known, const Shares& now);
    void Take(Tasks& known, const Tasks& now);
    void TakePeople(CItemBar& task, const Shares& known, const Shares& now);
    std::set<CItemBar*> TakeDates(std::vector<NewBarDates> moved);

    CComIdentity& m_control;
    CListModel& m_list;
    CChartModel& m_chart;
    CLockRefresh& m_refresh;
    long m_handle = 0;  // until somebody asks for it
    // What the plan knows of. Whoever undoes a save there gives it back, also when another plan was loaded since.
    std::shared_ptr<Tasks> m_known = std::make_shared<Tasks>();
};
