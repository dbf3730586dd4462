// The bars that are scheduled together, and what holds between them: a snapshot of the plan.
#pragma once

#include <optional>
#include <unordered_map>
#include <vector>

#include "bars/links/links_bars.h"
#include "bars/scheduling/schedule_result.h"

// In days, of work or of the calendar. A negative one binds both bars: neither moves away from the other.
struct ScheduleLag {
    double days = 0;
    bool isWorking = false;

    bool IsZero() const;
    bool IsNegative() const { return days < 0 && !IsZero(); }
    ScheduleLag Reversed() const { return {-days, isWorking}; }
};

struct ScheduleRelation {
    int bar;  // the other one
    ScheduleLag lag;
    CLinkBars* link;      // null for what only belongs to a summary
    bool isBack = false;  // a tie as it is seen from the bar where the link ends
};

// Indexes into the net.
struct ScheduledBar {
    CItemBar* bar;
    bool isJoint = false;                     // no bar, but where all that the summary spans starts or ends
    std::vector<ScheduleRelation> followers;  // they start when this one has ended
    std::vector<int> leaders;                 // those that this one follows
    std::vector<ScheduleRelation> sameStart;  // starts with a fixed distance
    std::vector<ScheduleRelation> sameEnd;
    int group = -1;        // all that are tied by starts and ends move together
    bool isApart = false;  // no link leads to it from the scheduled bar: it doesn't go along

    template <class Action>
    void ForEachNext(Action action) const {  // with the indexes of all that it leads or is tied to
        for (const auto* relations : {&followers, &sameStart, &sameEnd}) {
            for (const ScheduleRelation& relation : *relations) action(relation.bar);
        }
    }
    bool IsAlone() const { return followers.empty() && leaders.empty() && sameStart.empty() && sameEnd.empty(); }
};

struct ScheduleNet {
    std::vector<ScheduledBar> bars;        // the earliest first
    std::vector<std::vector<int>> groups;  // in an order in which leaders come first; rings come last
    std::vector<int> roots;                // nothing leads them; the first one anchors the plan
    std::vector<int> fixedRoots;           // in parts of the plan that have no link to the scheduled bar

    int Find(const CItemBar& bar) const {
        const auto at = indexes.find(&bar);
        return at == indexes.end() ? -1 : at->second;
    }
    // Leaves of a summary keep their places to each other, unless something else moves them.
    bool IsArrangement(int leader, const ScheduleRelation& follower) const {
        return !follower.link && !bars[leader].isJoint && !bars[follower.bar].isJoint;
    }
    std::unordered_map<const CItemBar*, int> indexes;
    std::vector<CItemBar*> errors;
};

// Everything that links and summaries lead to from the bar.
ScheduleResult BuildScheduleNet(const CItemBar& from, const CLinksBars& links, IWorkingTime& time, ScheduleNet& net);

// The bar itself; of a summary, the first below it that takes part. None when nothing of it does.
std::optional<int> FindStartBar(const ScheduleNet& net, const CItemBar& bar);

// The distance between two dates in the bar's own time: working time where it keeps that.
double DistanceInTimeOf(const CItemBar& bar, DATE from, DATE to, IWorkingTime& time);
