#include "timescale/month_calendar/calendar_settings.h"

CalendarSettings::CalendarSettings() {
    constexpr int YearsAround = 50;
    const int year = PartsOfDate(CurrentDate()).year;
    firstYear = year - YearsAround;
    lastYear = year + YearsAround;
    words.weeks.firstDay = SystemFirstWeekDay();
    words.SetWeekDays(L"S M T W T F S");
}

bool CalendarSettings::Offers(DATE day) const {
    if (day < EarliestDate || day > LatestDate) return false;
    const int year = PartsOfDate(day).year;
    return !hasYearBar || (year >= FirstYear() && year <= LastYear());
}

// Weeks from Monday have the numbers of the ISO; all others are counted in sevens from New Year.
int CalendarSettings::WeekNumberOf(DATE firstDayOfWeek) const {
    if (words.weeks.firstDay == ovMonday) return WeekNumber(firstDayOfWeek, {ovMonday, ovISO8601WeekNumber});
    return PartsOfDate(firstDayOfWeek).yearDay / 7 + 1;
}
