// Changes the dates of bars, with everything that follows: all of it happens, or nothing.
#pragma once

#include <map>
#include <vector>

#include "bars/following/bar_plan.h"

struct NewBarDates {
    CItemBar* bar;
    BarDates dates;
};

class CBarChanges {
public:
    explicit CBarChanges(CChartBars& chart) : m_chart(chart) {}

    // All answer whether the change was made. The bars that follow are asked what they may do; what the bar itself may,
    // the caller knows.

    // Its limits correct the dates.
    bool SetDates(CItemBar& bar, const BarDates& dates);
    bool SetWorkingCount(CItemBar& bar, double count);
    // A limit refuses the move. A summary takes along everything that it spans.
    bool Move(CItemBar& bar, double days);
    // To another item, which has no bar of that key. The host is asked.
    bool MoveToItem(CItemBar& bar, CWindowListItem& item);

    // As it is: the host isn't asked.
    bool PutItem(CItemBar& bar, CWindowListItem& item);

    // The second bar goes where its new ties to the first ask for.
    bool FollowTie(CItemBar& leader, CItemBar& partner);

    // As they are: neither limits nor tied bars are asked. Only the summaries follow, once. False for dates that there
    // aren't, and then nothing changes.
    bool PutDates(const std::vector<NewBarDates>& bars);

    enum class Report { ToAll, WithoutEvents };
    void UpdateSummaries(const std::vector<CItemBar*>& summaries, Report report = Report::ToAll);

    // Working time as properties count it: to the second, until the end that is shown.
    double GetWorkingCount(const CItemBar& bar);
    // The dates that hold it; none when it can't be told.
    std::optional<BarDates> FindWorkingDates(const CWindowListItem& item, DATE start, double count);

private:
    bool Lead(CItemBar& bar, const BarDates& dates);
    bool MoveSummary(CItemBar& summary, double days);
    bool Make(CBarPlan& plan, CItemBar* operated, Report report = Report::ToAll);

    CChartBars& m_chart;
};
