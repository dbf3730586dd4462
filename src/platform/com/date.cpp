/*
 * Converts between automation dates and calendar fields by way of a count of whole seconds, in
 * which days before 1899 are negative. Rounding takes place once, in that count, so a time that
 * rounds up to midnight carries into the next day.
 */
#include "platform/com/date.h"

#include <chrono>
#include <cmath>
#include <ctime>

namespace {

using std::chrono::days;
using std::chrono::sys_days;
using std::chrono::year_month_day;

constexpr sys_days kFirstDay = sys_days(std::chrono::year(1899) / 12 / 30);
constexpr DATE kEarliest = -657434;  // 1 January 100
constexpr DATE kLatest = 2958465;    // 31 December 9999
constexpr int64_t kSecondsADay = 86400;

// Rounds down where C++ rounds towards zero, for a positive divisor: -1 second by 86400 gives day
// -1, not 0.
constexpr int64_t FloorDivide(int64_t value, int64_t by) { return value / by - (value % by < 0); }

}  // namespace

std::optional<DATE> DateFromParts(int year, int month, int day, int hour, int minute, int second) {
    const year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
    const auto within = [](int value, int last) { return value >= 0 && value <= last; };
    // The plain numbers are checked as well as the date, because chrono leaves open what it stores
    // for a month or day above 255.
    if (!within(year, 9999) || !within(month, 12) || !within(day, 31) || !date.ok()) return {};
    if (!within(hour, 23) || !within(minute, 59) || !within(second, 59)) return {};

    const int64_t whole = (sys_days(date) - kFirstDay).count();
    return DateFromSeconds(whole * kSecondsADay + hour * 3600 + minute * 60 + second);
}

// The whole part may be negative, but the fraction counts forward all the same. For -1.25 that is
// -86400 + 21600 = -64800, which is 6:00 on 29 December 1899. Adding 0.5 rounds to the nearest
// second.
int64_t SecondsFromDate(DATE date) {
    const int64_t whole = static_cast<int64_t>(date);
    return whole * kSecondsADay + static_cast<int64_t>(std::abs(date - whole) * kSecondsADay + 0.5);
}

// The reverse: -64800 lies in day -1 with 21600 seconds left, a quarter of a day, and gives -1.25.
DATE DateFromSeconds(int64_t seconds) {
    const int64_t whole = FloorDivide(seconds, kSecondsADay);
    const DATE time = (seconds - whole * kSecondsADay) / static_cast<DATE>(kSecondsADay);
    return whole < 0 ? whole - time : whole + time;  // the time counts forward from midnight before 1899, too
}

std::optional<DateParts> DateToParts(DATE date) {
    // Written as a negation so that NaN, which fails both comparisons, is turned away too.
    if (!(date >= kEarliest && date <= kLatest)) return {};

    // 0.999999 is 86399.91 seconds and becomes 86400, so it reads as 0:00 on 31 December 1899
    // rather than as a 60th second.
    const int64_t total = SecondsFromDate(date);
    const int64_t whole = FloorDivide(total, kSecondsADay);
    const int seconds = static_cast<int>(total - whole * kSecondsADay);

    const sys_days day = kFirstDay + days(whole);
    const year_month_day calendar(day);
    const sys_days newYear = sys_days(calendar.year() / 1 / 1);
    return DateParts{
        .year = static_cast<int>(calendar.year()),
        .month = static_cast<int>(static_cast<unsigned>(calendar.month())),
        .day = static_cast<int>(static_cast<unsigned>(calendar.day())),
        .hour = seconds / 3600,
        .minute = seconds / 60 % 60,
        .second = seconds % 60,
        .weekDay = static_cast<int>(std::chrono::weekday(day).c_encoding()),
        .yearDay = static_cast<int>((day - newYear).count()) + 1,
    };
}

DATE DateFromTime(int64_t seconds) {
    std::tm local;
    if (_localtime64_s(&local, &seconds) != 0) return 0;
    // tm counts years from 1900 and months from 0.
    return DateFromParts(local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min,
                         local.tm_sec)
        .value_or(0);
}

DATE CurrentDate() { return DateFromTime(_time64(nullptr)); }
