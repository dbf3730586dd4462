// Finds the dates of linked bars: each as early as its relations allow.
#pragma once

#include <optional>
#include <set>
#include <vector>

#include "bars/scheduling/schedule_net.h"

// Where the whole plan goes.
struct ScheduleAnchor {
    enum Kind { KeepBar, StartOn, EndOn } kind = KeepBar;
    DATE date = 0;
};

class CScheduleDates {
public:
    // The ends of bars are shown later by the span of empty bars.
    CScheduleDates(ScheduleNet& net, IWorkingTime& time, double shownSpan);

    // The bars themselves don't change.
    ScheduleResult Find(int start, const ScheduleAnchor& anchor);
    const BarDates& DatesOf(int bar) const { return m_records[bar].dates; }  // once they are found
    int FailedBar() const { return m_failedBar; }  // that never settled; -1 for none

private:
    // What a host allows the bar.
    struct Range {
        bool isFixed = false;
        std::optional<DATE> minStart, maxEnd;
        BarDates Apply(BarDates dates) const;
    };
    struct Record {
        double duration = 0;  // in the bar's own time
        Range range;
        BarDates dates;
        bool isPlaced = false;
        int mover = -1;  // that last sent it where it is
        int moves = 0;
    };

    ScheduleResult FindFromRoots();
    ScheduleResult Settle();
    bool ReadRanges();
    DATE FindBaseStart(int start, const ScheduleAnchor& anchor);

    DATE Add(int bar, DATE date, double days);
    DATE AddLag(int bar, DATE date, const ScheduleLag& lag);
    double Distance(int bar, DATE from, DATE to) const;
    void Place(int bar, BarDates dates);
    bool PlaceGroup(int leader);

    enum class Step { Fits, Moved, Fails, Circles };
    Step Relax(int leader, const ScheduleRelation& relation);
    bool IsInRing(int bar);
    void Wake(int bar);

    ScheduleNet& m_net;
    IWorkingTime& m_time;
    std::vector<Record> m_records;
    std::vector<std::vector<int>> m_bound;  // leaders that a bar's move takes along
    std::set<int> m_awake;                  // groups whose followers have to be looked at
    std::optional<BarDates> m_base;         // of the first root
    bool m_isTimeLost = false;              // working time that can't be told
    int m_failedBar = -1;
};
