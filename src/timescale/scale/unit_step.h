// Steps through the units of one level: so many years, weeks or hours at a time.
#pragma once

#include <cmath>
#include <cstdint>

#include "timescale/calendar/shown_time.h"

struct UnitStep {
    UnitEnum unit = ovYear;
    long count = 1;

    bool operator==(const UnitStep&) const = default;
};

// A count of days that grows with time. Dates don't always: before 1900 a later hour is a lower number.
inline double DaysOf(DATE date) {
    if (date >= 0) return date;
    const double midnight = std::trunc(date);
    return midnight + (midnight - date);
}
inline DATE DateOfDays(double days) {
    if (days >= 0) return days;
    const double midnight = std::floor(days), time = days - midnight;
    return time < 1 ? midnight - time : midnight + 1;  // it was nearer to the next day than a number can tell
}

// 24 hours are read as a day, 60 minutes as an hour and so on.
UnitEnum WholeUnitOf(const UnitStep& step);

// Steps shorter than a day begin anew with each day: with 15 minutes 10:37 becomes 10:30. Other dates stay.
DATE FloorToStep(DATE date, const UnitStep& step);

// From the start of one to that of the next or the one before, past time that isn't shown. The same date where there is
// none.
DATE NextUnit(DATE date, const UnitStep& step, const CShownTime& shown);
DATE PrevUnit(DATE date, const UnitStep& step, const CShownTime& shown);
// The last of the non-working days or hours that follow each other from this one on, or the first one back from it.
DATE LastOfRun(DATE date, const UnitStep& step, const CShownTime& shown);
DATE FirstOfRun(DATE date, const UnitStep& step, const CShownTime& shown);
// The start of the first unit at or after `limit`; `before` receives that of the one before it.
DATE NextUnitFrom(DATE date, const UnitStep& step, const CShownTime& shown, DATE limit, DATE& before);

// 0 for units whose length differs.
int64_t SecondsOf(UnitEnum unit);
