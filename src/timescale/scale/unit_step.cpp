#include "timescale/scale/unit_step.h"

#include <algorithm>

UnitEnum WholeUnitOf(const UnitStep& step) {
    const int64_t seconds = SecondsOf(step.unit) * step.count;
    if (step.unit < ovHour) return step.unit;
    for (const UnitEnum whole : {ovDay, ovHour, ovMinute}) {
        if (seconds == SecondsOf(whole)) return whole;
    }
    return step.unit;
}

DATE FloorToStep(DATE date, const UnitStep& step) {
    if (step.unit < ovHour || date == NoDate) return date;
    const int64_t midnight = SecondsFromDate(FloorToUnit(date, ovDay)), length = SecondsOf(step.unit) * step.count;
    return DateFromSeconds(midnight + (SecondsFromDate(date) - midnight) / length * length);
}

DATE NextUnit(DATE date, const UnitStep& step, const CShownTime& shown) {
    const DATE next = shown.Step(date, step.unit, step.count);
    // Ten days after 21 February a third of March has begun already.
    return step.unit == ovThirdMonth ? std::max(date, FloorToUnit(next, ovThirdMonth)) : next;
}

DATE PrevUnit(DATE date, const UnitStep& step, const CShownTime& shown) {
    if (step.unit != ovThirdMonth) return shown.Step(date, step.unit, -step.count);
    for (long thirds = 0; thirds < step.count && date > EarliestDate; ++thirds) {
        date = FloorToUnit(AddUnits(date, ovDay, -1), ovThirdMonth);
    }
    return date;
}

DATE NextUnitFrom(DATE date, const UnitStep& step, const CShownTime& shown, DATE limit, DATE& before) {
    constexpr int MostSteps = 100;
    for (int steps = 0; date < limit; ++steps) {
        // So many units in one of the base level can't be told apart: it is enough to go on near the limit.
        if (steps == MostSteps) date = std::max(date, FloorToUnit(AddUnits(limit, step.unit, -1), step.unit));
        const DATE next = NextUnit(date, step, shown);
        if (next <= date) break;
        before = date;
        date = next;
    }
    return date;
}

int64_t SecondsOf(UnitEnum unit) {
    switch (unit) {
        case ovWeek: return 7 * 86400;
        case ovDay: return 86400;
        case ovHour: return 3600;
        case ovMinute: return 60;
        case ovSecond: return 1;
        default: return 0;
    }
}
