/*
 * Turns the two limits of the host into a range of shown time: sorted, with the end extended by
 * the unit it names, and both moved out of hidden time.
 */
#include "chartpane/scroll_dates.h"

#include <algorithm>

#include "platform/com/variant_text.h"

namespace {

DATE AfterWhatItSays(DATE date) {
    const DateParts parts = PartsOfDate(date);
    // The finest part that isn't zero decides: 14:30 becomes 14:31, 14:00 becomes 15:00, and
    // midnight the next day.
    return AddUnits(date, parts.second ? ovSecond : parts.minute ? ovMinute : parts.hour ? ovHour : ovDay, 1);
}

}  // namespace

void CScrollDates::Set(ScrollRangeEnum limit, const VARIANT& date) {
    m_given[limit == ovStartDate ? 0 : 1] = CVariant(date);
}

CScrollDates::Dates CScrollDates::In(const CShownTime& shown) const {
    Dates dates = {VariantToDate(m_given[0]).value_or(NoDate), VariantToDate(m_given[1]).value_or(NoDate)};
    if (!dates.AreBoth()) return dates;
    if (dates.start > dates.end) std::swap(dates.start, dates.end);
    const UnitEnum finest = shown.Nonworking().GetHours() ? ovHour : ovDay;
    dates.end = shown.EndOfShown(AfterWhatItSays(dates.end), finest);
    // If all between the limits is hidden, the next shown time may lie after the end; the range is
    // then empty, not reversed.
    dates.start = std::min(shown.NextShown(dates.start, finest), dates.end);
    return dates;
}
