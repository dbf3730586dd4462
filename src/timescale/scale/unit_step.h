// Steps through the units of one level: so many years, weeks or hours at a time.
#pragma once

#include <cstdint>

#include "timescale/calendar/shown_time.h"

struct UnitStep {
    UnitEnum unit = ovYear;
    long count = 1;

    bool operator==(const UnitStep&) const = default;
};

// 24 hours are read as a day, 60 minutes as an hour and so on.
UnitEnum WholeUnitOf(const UnitStep& step);

// Steps shorter than a day begin anew with each day: with 15 minutes 10:37 becomes 10:30. Other dates stay.
DATE FloorToStep(DATE date, const UnitStep& step);

// From the start of one to that of the next or the one before, past time that isn't shown. The same date where there is
// none.
DATE NextUnit(DATE date, const UnitStep& step, const CShownTime& shown);
DATE PrevUnit(DATE date, const UnitStep& step, const CShownTime& shown);
// The start of the first unit at or after `limit`; `before` receives that of the one before it.
DATE NextUnitFrom(DATE date, const UnitStep& step, const CShownTime& shown, DATE limit, DATE& before);

// 0 for units whose length differs.
int64_t SecondsOf(UnitEnum unit);
