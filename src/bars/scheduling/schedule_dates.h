// Finds the dates of linked bars: moves the whole plan to where it shall lie.
#pragma once

#include <vector>

#include "bars/scheduling/schedule_places.h"

// Where the whole plan goes.
struct ScheduleAnchor {
    enum Kind { KeepBar, StartOn, EndOn } kind = KeepBar;
    DATE date = 0;
};

class CScheduleDates {
public:
    // The ends of bars are shown later by the span of empty bars.
    CScheduleDates(ScheduleNet& net, IWorkingTime& time, double shownSpan)
        : m_net(net), m_places(net, time, shownSpan) {}

    // The bars themselves don't change.
    ScheduleResult Find(int start, const ScheduleAnchor& anchor);
    const BarDates& DatesOf(int bar) const { return m_found[bar]; }  // once they are found
    int FailedBar() const { return m_places.FailedBar(); }           // that never settled; -1 for none

private:
    ScheduleResult MoveWithLeaders();
    ScheduleResult MoveUntilSettled();
    bool OrderRoots();
    ScheduleResult MoveFirst();
    ScheduleResult RefuseEnd();
    double MissesBy() const;
    bool IsKept() const { return m_aim.kind == ScheduleAnchor::KeepBar; }

    ScheduleNet& m_net;
    CSchedulePlaces m_places;
    int m_start = -1;      // the bar that was scheduled
    ScheduleAnchor m_aim;  // with the date of that bar where it is to stay
    DATE m_base = 0;       // the start of the first root
    bool m_isLimited = false;
    std::vector<BarDates> m_found;
};
