// Where each bar lies while a plan is scheduled. Those whose starts or ends are tied move together.
#pragma once

#include <optional>
#include <vector>

#include "bars/scheduling/schedule_net.h"

class CTiedBars {
public:
    // The ends of bars are shown later by the span of empty bars.
    CTiedBars(ScheduleNet& net, IWorkingTime& time, double shownSpan);

    void Clear();  // no bar has its place yet
    bool IsPlaced(int bar) const { return m_bars[bar].isPlaced; }
    const BarDates& DatesOf(int bar) const { return m_bars[bar].dates; }
    std::vector<BarDates> AllDates() const;
    BarDates PresentDates(int bar) const;  // as the host sees them

    // To the start or, over days off, soon after it. False when those that are tied to it can't follow: then all stay.
    bool Move(int bar, DATE start);
    const std::vector<int>& Moved() const { return m_moved; }  // the bars that this has sent elsewhere
    // Whether it can go there without being too late for a follower.
    bool FitsBefore(int bar, DATE start, const ScheduleRelation& follower);

    // The limits of the bars hold from now on. False when there are none.
    bool ReadLimits();
    bool AreLimitsKept(const std::vector<BarDates>& dates) const;
    bool IsAtItsLimit(int bar);  // so that it can't start earlier
    void Hold(int bar) { m_bars[bar].held = PresentDates(bar); }
    bool IsHeld(int bar) const { return m_bars[bar].held.has_value(); }
    // Bars that would start too early wait for a date.
    struct Wait {
        std::optional<int> bar;  // none for all that go along
        DATE until;
    };
    std::optional<Wait> wait;

    bool CountAnyWork() const;  // bars that keep their working time, or delays

    // In the bar's own time: working time where it keeps that.
    DATE Add(int bar, DATE date, double days);
    double Distance(int bar, DATE from, DATE to) const;
    BarDates DatesFrom(int bar, DATE start);
    DATE StartFor(int bar, DATE end);
    // Where the follower starts at the earliest.
    DATE EarliestFor(int leader, const ScheduleRelation& follower) {
        return AddLag(leader, DatesOf(leader).end, follower.lag);
    }
    bool StartsBefore(int bar, DATE date) const;

    bool IsTimeLost() const { return m_isTimeLost; }  // working time couldn't be told
    double excess = 0;                                // days by which a bar came too late for its limits

private:
    struct Bar {
        double duration = 0;  // in its own time
        bool keepsWork = false;
        bool isInTimeOff = false;      // it would keep its work, but has none
        std::optional<BarDates> held;  // it can't go elsewhere
        std::optional<DATE> minStart, maxEnd;
        BarDates dates;
        bool isPlaced = false;
    };
    struct Tie {
        int leader, follower;  // as the link leads
        ScheduleLag lag;
        bool byStart;  // else by their ends
    };

    double WorkBetween(int bar, DATE from, DATE to) const;  // or plain days for a bar that never keeps it
    bool CountsWork(int bar, DATE from, DATE to) const;
    DATE AddLag(int leader, DATE date, const ScheduleLag& lag);
    BarDates AllowedDates(int bar, DATE start);
    const std::vector<int>& GroupOf(int bar) const { return m_net.groups[m_net.bars[bar].group]; }
    void KeepDates(const std::vector<int>& group);
    void PutBack(const std::vector<int>& group);
    bool MoveGroup(int bar, DATE start);
    bool PlaceNew(int bar);
    std::optional<int> PlaceTied(int leader);
    template <class Action>
    void ForEachTie(int bar, Action action) const;
    DATE StartAskedBy(const Tie& tie, const BarDates& leader);
    DATE StartThatAsksFor(const Tie& tie);
    double MissesBy(const Tie& tie, const BarDates& leader);
    bool MeetTies(std::vector<int> open);
    bool Push(const Tie& tie, bool isFollower, DATE start);

    ScheduleNet& m_net;
    IWorkingTime& m_time;
    const double m_shownSpan;
    std::vector<Bar> m_bars;
    std::vector<BarDates> m_before;  // of the group that moves
    std::vector<int> m_moved;
    bool m_isTimeLost = false;
};
