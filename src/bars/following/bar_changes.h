// Changes the dates of bars, with everything that follows: all of it happens, or nothing.
#pragma once

#include <map>
#include <vector>

#include "bars/following/bar_plan.h"

class CBarPlaces;

struct NewBarDates {
    CItemBar* bar;
    BarDates dates;
};

struct BarMove {
    CItemBar* bar;
    BarDates from;
    double days;
    bool keepsLength = false;  // whatever working time it has there
};

class CBarChanges {
public:
    explicit CBarChanges(CChartBars& chart) : m_chart(chart) {}

    // All answer false for a change that is refused: then nothing has happened. The bars that follow are asked what
    // they may do; what the bar itself may, the caller knows. Steps of one gesture each start where it began: `begun`
    // keeps where the bars were that they change.

    // Its limits correct the dates.
    bool SetDates(CItemBar& bar, const BarDates& dates, CBarPlaces* begun = nullptr);
    // All of them or none. Those among them that are tied don't pull each other.
    bool SetDates(const std::vector<NewBarDates>& bars);
    bool SetWorkingCount(CItemBar& bar, double count);
    // All of them or none: a limit refuses the move. A summary takes along everything that it spans; what else moves
    // of that doesn't move twice.
    bool Move(const std::vector<BarMove>& moves, CBarPlaces* begun = nullptr);
    bool Move(CItemBar& bar, double days) { return Move({{&bar, bar.GetDates(), days}}); }
    // Those that may move, one after the other, but none a second time that has gone along with another.
    void MoveEach(const std::vector<CItemBar*>& bars, double days);
    // To another item, which has no bar of that key. The host is asked.
    bool MoveToItem(CItemBar& bar, CWindowListItem& item, bool keepsLength = false);

    // As it is: the host isn't asked.
    bool PutItem(CItemBar& bar, CWindowListItem& item);

    // The second bar goes where its new ties to the first ask for.
    bool FollowTie(CItemBar& leader, CItemBar& partner);

    // As they are: neither limits nor tied bars are asked. Only the summaries follow, once. False for dates that there
    // aren't, and then nothing changes.
    bool PutDates(const std::vector<NewBarDates>& bars, CBarPlaces* begun = nullptr);

    void UpdateSummaries(const std::vector<CItemBar*>& summaries);
    // The host, but not while an operation of the chart lasts: at its end.
    void TellResized(const std::vector<CItemBar*>& bars);

    // Working time as properties count it: to the second, until the end that is shown.
    double GetWorkingCount(const CItemBar& bar);
    double GetWorkingCount(const CWindowListItem& item, const BarDates& dates);
    // The dates that hold it; none when it can't be told.
    std::optional<BarDates> FindWorkingDates(const CWindowListItem& item, DATE start, double count);
    // Those of the bar from another start on: it keeps its working time, or its length where it has none.
    std::optional<BarDates> FindDatesFrom(const CItemBar& bar, const BarDates& dates, DATE start);
    std::optional<BarDates> FindDatesAfter(const BarMove& move);

private:
    bool PlanMove(CBarPlan& plan, const BarMove& move, BarSet& moved);
    bool PlanSummaryMove(CBarPlan& plan, CItemBar& summary, double days, BarSet& moved);
    bool Make(CBarPlan& plan, const std::vector<CItemBar*>& operated, CBarPlaces* begun = nullptr);
    void Changed(const std::vector<BarChange>& changes, CBarPlaces* begun);

    CChartBars& m_chart;
};
