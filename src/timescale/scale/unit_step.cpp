/*
 * Moves dates by steps of a unit and finds where steps and runs of marked units begin or end. The
 * searches for a run and for a limit walk with NextUnit or PrevUnit, and take a date that comes
 * back unchanged as the sign that there is nowhere to go. Steps shorter than a day are reckoned in
 * seconds from midnight.
 */
#include "timescale/scale/unit_step.h"

#include <algorithm>

namespace {

template <class Move>
DATE EndOfRun(DATE date, const UnitStep& step, const CShownTime& shown, Move move) {
    constexpr int MostUnits = 4000;  // a formula may make every day a non-working one
    const UnitEnum wholeUnit = WholeUnitOf(step);
    for (int units = 0; units < MostUnits; ++units) {
        const DATE next = move(date, step, shown);
        // Only the unit ahead is tested, not the one the walk starts from, so the caller has to
        // know that `date` itself belongs to a run.
        if (next == date || !shown.IsMarked(next, wholeUnit)) break;
        date = next;
    }
    return date;
}

}  // namespace

UnitEnum WholeUnitOf(const UnitStep& step) {
    const int64_t seconds = SecondsOf(step.unit) * step.count;
    // This relies on the order of the enumeration, in which the units longer than an hour come
    // first; seven days therefore stay days.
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
        // The day before the start of a third lies in the third before it: 11 March gives 10
        // March, which goes down to 1 March.
        date = FloorToUnit(AddUnits(date, ovDay, -1), ovThirdMonth);
    }
    return date;
}

DATE LastOfRun(DATE date, const UnitStep& step, const CShownTime& shown) {
    return EndOfRun(date, step, shown, NextUnit);
}

DATE FirstOfRun(DATE date, const UnitStep& step, const CShownTime& shown) {
    return EndOfRun(date, step, shown, PrevUnit);
}

DATE NextUnitFrom(DATE date, const UnitStep& step, const CShownTime& shown, DATE limit, DATE& before) {
    constexpr int MostSteps = 100;
    for (int steps = 0; DaysOf(date) < DaysOf(limit); ++steps) {
        // So many units in one of the base level can't be told apart: it is enough to go on near the limit.
        if (steps == MostSteps) {
            // The jump happens once and only forwards; the steps after it set `before` again.
            const DATE nearLimit = FloorToUnit(AddUnits(limit, step.unit, -1), step.unit);
            if (DaysOf(nearLimit) > DaysOf(date)) date = nearLimit;
        }
        const DATE next = NextUnit(date, step, shown);
        if (next == date) break;
        before = date;
        date = next;
    }
    return date;
}

int64_t SecondsOf(UnitEnum unit) {
    switch (unit) {
        case ovWeek:
            return 7 * 86400;
        case ovDay:
            return 86400;
        case ovHour:
            return 3600;
        case ovMinute:
            return 60;
        case ovSecond:
            return 1;
        default:
            return 0;
    }
}
