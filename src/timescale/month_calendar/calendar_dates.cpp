/*
 * Plain selection and toggling move focus and anchor together, while extending moves only the
 * focus, so that repeated extensions, forwards or backwards, start from the same day.
 */
#include "timescale/month_calendar/calendar_dates.h"

#include <algorithm>

void CCalendarDates::Select(const DayRange& days) {
    MoveFocus(days.first);
    m_days.Set(days);
}

void CCalendarDates::ExtendTo(DATE day, UnitEnum unit, const WeekRules& weeks) {
    m_focus = day;
    const auto [from, to] = std::minmax(m_anchor, day);
    m_days.Set({RangeAround(from, unit, weeks).first, RangeAround(to, unit, weeks).last});
}

void CCalendarDates::Toggle(DATE day, UnitEnum unit, const WeekRules& weeks) {
    MoveFocus(day);
    m_days.Toggle(RangeAround(day, unit, weeks));
}
