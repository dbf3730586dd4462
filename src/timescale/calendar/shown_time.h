// Which time the scale leaves out, and which it marks as non-working.
//
// Time is left out while ShowNonworkingUnits is off: the hours, and the days as well when ShowNonworkingDates is off
// too. Whatever is shown of it is marked, the days only with ShowNonworkingDates.
#pragma once

#include <functional>

#include "timescale/calendar/nonworking_time.h"

class CShownTime {
public:
    explicit CShownTime(const CNonworkingTime& nonworking) : m_nonworking(nonworking) {}

    bool showUnits = true;  // ShowNonworkingUnits
    bool showDates = true;  // ShowNonworkingDates
    // Whether a date lies in time that something else folds away, as an inside zoom without width does.
    std::function<bool(DATE)> isFolded;

    // Never all of it: with seven non-working days or 24 such hours everything is shown.
    bool HidesTime() const;
    // The first shown date from this one on, and the last one up to it, moved by whole units. Units longer than a day
    // are never hidden.
    DATE NextShown(DATE date, UnitEnum unit) const { return SkipHidden(date, unit, 1); }
    DATE PrevShown(DATE date, UnitEnum unit) const { return SkipHidden(date, unit, -1); }
    // To the next shown unit after `count` of them, back for a negative count.
    DATE Step(DATE date, UnitEnum unit, long count) const;
    // Where the shown time before the end of a unit ends: on Saturday for one from Friday to Monday.
    DATE EndOfShown(DATE end, UnitEnum unit) const;

    bool MarksTime() const { return showDates || !HidesTime(); }
    bool MarksDays() const { return showDates && m_nonworking.HasDays(); }
    // Whether a date stands in marked time on a scale of such units. Only scales of hours and finer ones mark hours.
    bool IsMarked(DATE date, UnitEnum unit) const;

    const CNonworkingTime& Nonworking() const { return m_nonworking; }

private:
    bool IsHiddenDay(DATE date) const { return !showDates && m_nonworking.IsDay(date); }
    bool IsHiddenHour(DATE date) const { return m_nonworking.IsHour(PartsOfDate(date).hour); }
    DATE SkipHidden(DATE date, UnitEnum unit, int direction) const;
    DATE Move(DATE date, UnitEnum unit, long count) const;

    const CNonworkingTime& m_nonworking;

    // Years in which a search found nothing that is shown, as when a formula hides every day: no other one goes there.
    struct HiddenYears {
        DATE from = 0, to = 0;
        unsigned version = 0;  // of the non-working time
        bool showDates = true;
    };
    mutable HiddenYears m_hiddenYears;
};
