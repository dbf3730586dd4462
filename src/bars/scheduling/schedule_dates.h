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
    int FailedBar() const { return m_failedBar; }                            // that never settled; -1 for none

private:
    struct Record {
        double duration = 0;  // in the bar's own time
        bool keepsWork = false;
        std::optional<BarDates> held;  // it can't go elsewhere
        std::optional<DATE> minStart, maxEnd;
        BarDates dates;
        bool isPlaced = false;
    };
    // Who last sent a group where it is.
    struct Mover {
        int bar = -1;
        const ScheduleRelation* pull = nullptr;  // that binds the group to one that follows it
    };

    ScheduleResult FindFromRoots();
    ScheduleResult PlaceRoots();
    ScheduleResult Settle();
    bool ReadLimits();
    ScheduleResult MoveAround(int start);
    double MissesBy(const ScheduleAnchor& anchor) const;

    DATE Add(int bar, DATE date, double days);
    DATE AddLag(int bar, DATE date, const ScheduleLag& lag);
    double Distance(int bar, DATE from, DATE to) const;
    bool StartsBefore(int bar, DATE date) const;

    BarDates DatesFrom(int bar, DATE start);
    BarDates AllowedDates(int bar, DATE start);
    enum class Move { None, Done, Contradicts };
    Move Send(int bar, DATE start, const Mover& mover);
    std::optional<int> PlaceTied(int leader);
    bool DoTiesHold(const std::vector<int>& members);
    bool DoesTieHold(int from, const ScheduleRelation& tie, bool byStart);

    bool Binds(int leader, const ScheduleRelation& relation) const;
    bool Relax(int leader, const ScheduleRelation& relation);
    std::vector<int> FindRing() const;

    int GroupOf(int bar) const { return m_net.bars[bar].group; }
    CItemBar* Named(int bar) const;

    ScheduleNet& m_net;
    IWorkingTime& m_time;
    const double m_shownSpan;
    std::vector<Record> m_records;
    std::vector<std::vector<int>> m_bound;         // leaders that a bar's move takes along
    std::vector<Mover> m_movers;                   // of the groups
    std::set<int> m_awake;                         // groups whose followers have to be looked at
    std::set<const ScheduleRelation*> m_released;  // that no longer pull their leaders
    bool m_isAllReleased = false;
    std::optional<DATE> m_base;  // the start of the first root
    DATE m_end = 0;              // of it, where the other roots end
    int m_waiting = -1;          // the bar that was scheduled, once all others are in their places
    bool m_isTimeLost = false;   // working time that can't be told
    int m_failedBar = -1;
};
