// Automation dates (days since 30 December 1899, the fraction being the time of day) to and from the calendar.
#pragma once

#include <windows.h>
#include <oleauto.h>

#include <cstdint>
#include <optional>

struct DateParts {
    int year, month, day;  // month and day count from 1
    int hour, minute, second;
    int weekDay;  // 0 is Sunday
    int yearDay;  // 1 is 1 January
};

// None when there is no such day or time. Years run from 0 to 9999.
std::optional<DATE> DateFromParts(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

// To the nearest second. None outside of 1 January 100 to 31 December 9999.
std::optional<DateParts> DateToParts(DATE date);

// Seconds since the first of these days began, as a count in which every day has as many. To the nearest one.
int64_t SecondsFromDate(DATE date);
DATE DateFromSeconds(int64_t seconds);

// The local date and time of an instant, in seconds since 1970; 0 when it has none.
DATE DateFromTime(int64_t seconds);
DATE CurrentDate();

// Dates are sums and fractions of days, so those less than half a second apart count as the same.
inline bool DatesNear(DATE a, DATE b) { return (a < b ? b - a : a - b) < 0.5 / 86400; }
inline bool DateLess(DATE a, DATE b) { return a < b && !DatesNear(a, b); }
