#include "bars/item/bar_dates.h"

#include <algorithm>

#include "platform/com/date.h"
#include "platform/com/variant_text.h"
#include "timescale/calendar/date_units.h"

namespace {

bool IsDate(DATE date) {
    return date >= EarliestDate && date <= LatestDate + 1;  // false for what is no number
}

}  // namespace

BarDates BarDates::Including(const BarDates& other) const {
    return {std::min(start, other.start), std::max(end, other.end)};
}

BarDates InOrder(DATE one, DATE other) { return {std::min(one, other), std::max(one, other)}; }

bool AreValid(const BarDates& dates) { return IsDate(dates.start) && IsDate(dates.end) && dates.start <= dates.end; }

bool DoOverlap(const BarDates& one, const BarDates& other) {
    return DateLess(other.start, one.end) && DateLess(one.start, other.end);
}

// Each limit holds over the ones before it, and no bar ends before it starts.
BarDates BarLimits::ClampDates(BarDates dates) const {
    const auto moveStart = [&](DATE start) { dates = {start, std::max(dates.end, start)}; };
    const auto moveEnd = [&](DATE end) { dates = {std::min(dates.start, end), end}; };
    if (minStart) moveStart(std::max(dates.start, minStart));
    if (maxStart) moveStart(std::min(dates.start, maxStart));
    if (minEnd) moveEnd(std::max(dates.end, minEnd));
    if (maxEnd) moveEnd(std::min(dates.end, maxEnd));
    return dates;
}

BarDates BarLimits::ClampDuration(BarDates dates) const {
    if (minDuration > 0) dates.end = std::max(dates.end, dates.start + minDuration);
    if (maxDuration > 0) dates.end = std::min(dates.end, dates.start + maxDuration);
    return dates;
}

BarDates BarLimits::Clamp(BarDates dates) const { return ClampDates(ClampDuration(ClampDates(dates))); }

bool BarLimits::AllowDates(const BarDates& dates) const {
    const BarDates clamped = ClampDates(dates);
    return DatesNear(clamped.start, dates.start) && DatesNear(clamped.end, dates.end);
}

std::optional<DATE> ReadDate(const VARIANT& value) {
    const std::optional<DATE> date = VariantToDate(value);
    return date && IsDate(*date) ? date : std::nullopt;
}
