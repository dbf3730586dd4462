/*
 * Computes with the dates of bars and holds them to limits. Sums and comparisons go over DaysOf, a
 * plain count of days, since a DATE doesn't run evenly before 1900. The clamping methods apply one
 * limit after the other, so where limits contradict each other a later step overrides an earlier
 * one.
 */
#include "bars/item/bar_dates.h"

#include <algorithm>

#include "platform/com/date.h"
#include "platform/com/variant_text.h"
#include "timescale/calendar/date_units.h"
#include "timescale/scale/unit_step.h"

namespace {

bool IsDate(DATE date) {
    // An end is the moment after the bar, so the midnight after the latest day still counts.
    return date >= EarliestDate && date <= LatestDate + 1;  // false for what is no number
}

DATE Earlier(DATE one, DATE other) { return InOrder(one, other).start; }
DATE Later(DATE one, DATE other) { return InOrder(one, other).end; }

}  // namespace

// -1.25 is 6:00 on 29 December 1899. Half a day later is 18:00, which is -1.75, while plain
// addition would give -0.75, a time on the next day.
DATE AddDays(DATE date, double days) { return DateOfDays(DaysOf(date) + days); }
double DaysBetween(DATE from, DATE to) { return DaysOf(to) - DaysOf(from); }

double BarDates::Length() const { return DaysBetween(start, end); }
BarDates BarDates::MovedBy(double days) const { return {AddDays(start, days), AddDays(end, days)}; }
BarDates BarDates::Including(const BarDates& other) const {
    return {Earlier(start, other.start), Later(end, other.end)};
}

BarDates InOrder(DATE one, DATE other) {
    return ComesFirst()(other, one) ? BarDates{other, one} : BarDates{one, other};
}

bool AreValid(const BarDates& dates) { return IsDate(dates.start) && IsDate(dates.end) && dates.Length() >= 0; }

bool AreNear(const BarDates& one, const BarDates& other) {
    return DatesNear(one.start, other.start) && DatesNear(one.end, other.end);
}

bool DoOverlap(const BarDates& one, const BarDates& other) {
    // An empty bar that lies strictly inside another one does overlap it.
    return DateLess(DaysOf(other.start), DaysOf(one.end)) && DateLess(DaysOf(one.start), DaysOf(other.end));
}

// Each limit holds over the ones before it, and no bar ends before it starts.
BarDates BarLimits::ClampDates(BarDates dates) const {
    // With dates of 3 to 5, a minStart of 8 pushes the end along and gives 8 to 8; a maxEnd of 6
    // then pulls both back to 6.
    const auto moveStart = [&](DATE start) { dates = {start, Later(dates.end, start)}; };
    const auto moveEnd = [&](DATE end) { dates = {Earlier(dates.start, end), end}; };
    if (minStart) moveStart(Later(dates.start, minStart));
    if (maxStart) moveStart(Earlier(dates.start, maxStart));
    if (minEnd) moveEnd(Later(dates.end, minEnd));
    if (maxEnd) moveEnd(Earlier(dates.end, maxEnd));
    return dates;
}

BarDates BarLimits::ClampDuration(BarDates dates) const {
    if (minDuration > 0) dates.end = Later(dates.end, AddDays(dates.start, minDuration));
    if (maxDuration > 0) dates.end = Earlier(dates.end, AddDays(dates.start, maxDuration));
    return dates;
}

// Durations count from the start, so the start is settled first, and the new end is held to the
// dates after that: 3 to 5 with minStart 4, minDuration 6 and maxEnd 8 becomes 4 to 5, then 4 to
// 10, then 4 to 8.
BarDates BarLimits::Clamp(BarDates dates) const { return ClampDates(ClampDuration(ClampDates(dates))); }

BarDates BarLimits::ClampStart(const BarDates& dates) const {
    DATE start = dates.start;
    // Counted back from the end that stays: 1 to 10 with a maxDuration of 4 gets a start of 6.
    if (maxDuration > 0) start = Later(start, AddDays(dates.end, -maxDuration));
    if (minDuration > 0) start = Earlier(start, AddDays(dates.end, -minDuration));
    if (minStart) start = Later(start, minStart);
    if (maxStart) start = Earlier(start, maxStart);
    return {Earlier(start, dates.end), dates.end};
}

BarDates BarLimits::ClampEnd(const BarDates& dates) const {
    DATE end = ClampDuration(dates).end;
    if (minEnd) end = Later(end, minEnd);
    if (maxEnd) end = Earlier(end, maxEnd);
    return {dates.start, Later(end, dates.start)};
}

bool BarLimits::AllowDates(const BarDates& dates) const { return AreNear(ClampDates(dates), dates); }

std::optional<DATE> ReadDate(const VARIANT& value) {
    const std::optional<DATE> date = VariantToDate(value);
    return date && IsDate(*date) ? date : std::nullopt;
}
