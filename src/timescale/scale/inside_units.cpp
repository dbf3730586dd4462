/*
 * Divides the stretch from m_start to m_end into equal steps and numbers the shown ones from 0.
 * The constructor gathers runs of shown units; a run pairs the number of its first unit with its
 * place, a count from m_start that includes hidden units. StartOf goes from a number through its
 * run and place to a date, and PositionOf finds the way back by bisection over StartOf. Runs have
 * to be added in order of time, since both searches rely on rising numbers.
 */
#include "timescale/scale/inside_units.h"

#include <algorithm>
#include <climits>
#include <ranges>

CInsideUnits::CInsideUnits(DATE start, DATE end, const UnitStep& step, const CShownTime& shown)
    : m_start(start), m_end(end), m_step(step) {
    constexpr double MostDaysOfHours = 100 * 366;  // beyond a century hidden hours count as the others do
    const bool isTooLong = step.unit > ovDay && DaysOf(end) - DaysOf(start) > MostDaysOfHours;
    if (step.unit < ovDay || !shown.HidesTime() || isTooLong) {
        AddRun(start, end);
        return;
    }
    // Whether time is shown changes only with the hour, or with the day.
    const UnitEnum change = std::min(step.unit, ovHour);
    // With the hours before 8:00 hidden, the run from 8:00 grows by an hour at a time until
    // midnight, where the next shown hour is 8:00 again and no longer `to`: one run of 16 hours.
    DATE from = shown.NextShown(start, change);
    const auto isBeforeEnd = [&](DATE date) { return DaysOf(date) < DaysOf(end); };
    while (isBeforeEnd(from)) {
        DATE to = from, next = from;
        do {
            const DATE before = to;
            to = AddUnits(FloorToUnit(to, change), change, 1);
            if (to == before) return;  // the first day of all has only its midnight
            next = shown.NextShown(to, change);
        } while (next == to && isBeforeEnd(to));
        AddRun(from, isBeforeEnd(to) ? to : end);
        // NextShown got no further, so another round would never end.
        if (next == from) break;
        from = next;
    }
}

void CInsideUnits::AddRun(DATE from, DATE to) {
    // Both ends are rounded up, so a unit belongs to the run in which it begins: steps of 2 hours
    // from midnight give 9:00 to 17:00 the places 5 to 8, which are 10:00 to 16:00.
    const int64_t place = PlaceFrom(from);
    const int64_t count = PlaceFrom(to) - place;
    if (count <= 0) return;
    m_runs.push_back({m_count, place});
    m_count += count;
}

DATE CInsideUnits::DateOfPlace(int64_t place) const {
    const int64_t units = place * m_step.count;
    if (const int64_t seconds = SecondsOf(m_step.unit)) {
        return ClampDate(DateFromSeconds(SecondsFromDate(m_start) + units * seconds));
    }
    const auto add = [&](DATE date, UnitEnum unit, int64_t count) {
        return AddUnits(date, unit, static_cast<long>(std::min<int64_t>(count, LONG_MAX)));
    };
    if (m_step.unit != ovThirdMonth || !place) return add(m_start, m_step.unit, units);
    // If the start has the value 2, then 2 units on are 4 thirds: one month further and 10 days,
    // the 11th.
    const int64_t thirds = UnitValue(m_start, ovThirdMonth) + units;
    return ClampDate(add(FloorToUnit(m_start, ovMonth), ovMonth, thirds / 3) + thirds % 3 * 10);
}

int64_t CInsideUnits::PlaceFrom(DATE date) const {
    if (const int64_t length = SecondsOf(m_step.unit) * m_step.count) {
        return (SecondsFromDate(date) - SecondsFromDate(m_start) + length - 1) / length;
    }
    constexpr int ShortestDays = 8;  // the last third of a February
    const double days = DaysOf(date);
    // Steps without a length in seconds are taken to last 8 days or more, which bounds the search:
    // for 60 days the places 0 to 8 are enough.
    const auto places = std::views::iota(int64_t{0}, static_cast<int64_t>((days - DaysOf(m_start)) / ShortestDays) + 2);
    return *std::ranges::lower_bound(places, days, {}, [&](int64_t place) { return DaysOf(DateOfPlace(place)); });
}

DATE CInsideUnits::StartOf(int64_t unit) const {
    if (m_runs.empty()) return m_start;
    // The first run has the number 0 and the unit is at least 0 here, so there is a run before the
    // one found.
    const auto run = std::prev(std::ranges::upper_bound(m_runs, std::max<int64_t>(unit, 0), {}, &Run::first));
    return DateOfPlace(run->place + unit - run->first);
}

DATE CInsideUnits::EndOf(int64_t unit) const {
    const DATE end = AddUnits(StartOf(unit), m_step.unit, m_step.count);
    return DaysOf(end) < DaysOf(m_end) ? end : m_end;
}

double CInsideUnits::PositionOf(DATE date) const {
    const double days = DaysOf(date);
    if (!m_count || days <= DaysOf(StartOf(0))) return 0;
    int64_t unit = 0;
    for (int64_t after = m_count; after - unit > 1;) {
        const int64_t middle = unit + (after - unit) / 2;
        (DaysOf(StartOf(middle)) <= days ? unit : after) = middle;
    }
    const double start = DaysOf(StartOf(unit)), length = DaysOf(EndOf(unit)) - start;
    // A date in hidden time lies past the end of the unit before it, and the limit of 1 puts it at
    // that end.
    return unit + (length > 0 ? std::min((days - start) / length, 1.0) : 0);
}
