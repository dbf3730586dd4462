/*
 * Steps dates by calendar units, finds the start of a unit and gives units their numbers. Years
 * down to months are stepped as a count of months, thirds, weeks and days as days, and hours and
 * shorter units as whole seconds. Dates out of range are brought to the nearest end before they
 * are taken apart, which is why the optional results for parts are mostly read without a check.
 * AddUnits and FloorToUnit test for NoDate before that, since clamping would turn it into a real
 * date.
 */
#include "timescale/calendar/date_units.h"

#include <algorithm>
#include <chrono>
#include <cwchar>
#include <iterator>

namespace {

// The month is year * 12 plus a month from 0: 24145 is 2012 * 12 + 1, February 2012, with 29 days.
int DaysInMonth(int64_t month) {  // counted from the year 0
    using namespace std::chrono;
    return static_cast<int>(static_cast<unsigned>(
        (year(static_cast<int>(month / 12)) / std::chrono::month(static_cast<unsigned>(month % 12 + 1)) / last).day()));
}

// In steps of `stride` months. Where a month on the way is shorter, the day shrinks, and it doesn't grow back.
DATE AddMonths(DATE date, int64_t steps, int stride) {
    // kEnd is January 10000, the first month beyond the range.
    constexpr int64_t kFirst = 100 * 12, kEnd = 10000 * 12;
    const DateParts parts = PartsOfDate(date);
    const auto isWithin = [](int64_t month) { return month >= kFirst && month < kEnd; };
    int64_t month = parts.year * 12 + parts.month - 1;
    int day = parts.day;

    // Every month has 28 days, so single steps are needed only while the day is later than that.
    // 31 January 2011 plus 2 months meets February, which cuts the day to 28, and ends on 28
    // March.
    for (const int direction = steps < 0 ? -1 : 1; steps && day > 28; steps -= direction) {
        month += direction * stride;
        // The steps that are left lead further the same way, so the month stays out of range and
        // the end on that side is returned.
        if (!isWithin(month)) break;
        day = std::min(day, DaysInMonth(month));
    }
    // The day fits every month by now, so the remaining steps are taken at once.
    month += steps * stride;
    if (!isWithin(month)) return month < kFirst ? EarliestDate : LatestDate;
    return *DateFromParts(static_cast<int>(month / 12), static_cast<int>(month % 12) + 1, day, parts.hour, parts.minute,
                          parts.second);
}

// Ten days each, so that the 1st, 11th and 21st follow each other in a month of 31 days too.
DATE AddThirds(DATE date, long count) {
    for (; count > 0; --count) {
        DATE next = ClampDate(date + 10);
        // From 21 January ten days lead to the 31st, and one more to 1 February.
        if (PartsOfDate(next).day == 31) next = ClampDate(next + 1);
        // At LatestDate clamping gives the same date again; without this a huge count would go on
        // looping.
        if (next == date) break;
        date = next;
    }
    // Adds nothing when the loop has run to its end. A negative count goes all the way here, and
    // what is left after the break overshoots until AddUnits clamps it.
    return date + 10.0 * count;
}

DATE AddSeconds(DATE date, int64_t seconds) { return DateFromSeconds(SecondsFromDate(date) + seconds); }

DATE Midnight(int year, int month, int day) { return *DateFromParts(year, month, day); }

}  // namespace

// NoDate becomes EarliestDate here, so whoever has to keep it tests for it first. LatestDate is a
// midnight, and later times on that day are cut back to it.
DATE ClampDate(DATE date) {
    if (date <= EarliestDate) return EarliestDate;
    return date < LatestDate ? date : LatestDate;
}

size_t IndexOfUnit(UnitEnum unit) { return std::ranges::find(UnitTable, unit, &UnitRow::unit) - UnitTable.begin(); }

double UnitRatio(UnitEnum one, UnitEnum other) {
    const auto [coarser, finer] = std::minmax({IndexOfUnit(one), IndexOfUnit(other)});
    if (finer == UnitTable.size()) return 1;
    double ratio = 1;
    // Starts one row below the coarser unit, as each row tells its share of the row before. Days
    // and minutes, in either order, give 24 * 60 = 1440.
    for (size_t row = coarser + 1; row <= finer; ++row) ratio *= UnitTable[row].inCoarserOne;
    return ratio;
}

DATE AddUnits(DATE date, UnitEnum unit, long count) {
    if (date == NoDate || !count) return date;
    date = ClampDate(date);
    const auto move = [&]() -> DATE {
        switch (unit) {
            case ovYear:
                return AddMonths(date, count, 12);
            case ovHalfYear:
                // Widened before multiplying: long has 32 bits on Windows, and 400 million times 6
                // doesn't fit.
                return AddMonths(date, int64_t{count} * 6, 1);
            case ovQuarterYear:
                return AddMonths(date, int64_t{count} * 3, 1);
            case ovMonth:
                return AddMonths(date, count, 1);
            case ovThirdMonth:
                return AddThirds(date, count);
            case ovWeek:
                return date + 7.0 * count;
            case ovDay:
                return date + count;
            case ovHour:
                return AddSeconds(date, int64_t{count} * 3600);
            case ovMinute:
                return AddSeconds(date, int64_t{count} * 60);
            case ovSecond:
                return AddSeconds(date, count);
        }
        return date;
    };
    return ClampDate(move());
}

DATE FloorToUnit(DATE date, UnitEnum unit, const WeekRules& weeks) {
    if (date == NoDate) return date;
    const DateParts parts = PartsOfDate(date);
    const auto time = [&](int minute, int second) {
        return *DateFromParts(parts.year, parts.month, parts.day, parts.hour, minute, second);
    };
    switch (unit) {
        case ovYear:
            return Midnight(parts.year, 1, 1);
        case ovHalfYear:
            // Whole division drops the months since the half began: August gives 7 / 6 * 6 + 1 =
            // 7, so 1 July.
            return Midnight(parts.year, (parts.month - 1) / 6 * 6 + 1, 1);
        case ovQuarterYear:
            return Midnight(parts.year, (parts.month - 1) / 3 * 3 + 1, 1);
        case ovMonth:
            return Midnight(parts.year, parts.month, 1);
        case ovThirdMonth:
            // The 31st would open a fourth third, as 30 / 10 is 3; min keeps it in the one that
            // starts on the 21st.
            return Midnight(parts.year, parts.month, std::min((parts.day - 1) / 10, 2) * 10 + 1);
        case ovWeek: {
            // Adding 7 keeps the difference from going negative: weekday 0 with a first day of 1
            // is (-1 + 7) % 7 = 6 days past.
            const int past = ((parts.weekDay - weeks.firstDay) % 7 + 7) % 7;
            // The first week of the range may begin before EarliestDate.
            return ClampDate(Midnight(parts.year, parts.month, parts.day) - past);
        }
        case ovDay:
            return Midnight(parts.year, parts.month, parts.day);
        case ovHour:
            return time(0, 0);
        case ovMinute:
            return time(parts.minute, 0);
        case ovSecond:
            return ClampDate(date);
    }
    return ClampDate(date);
}

DateParts PartsOfDate(DATE date) { return *DateToParts(ClampDate(date)); }

int WeekDayOf(DATE date) {
    constexpr int64_t kWeek = 7 * 86400;
    const int64_t sinceSaturday = SecondsFromDate(ClampDate(date)) % kWeek;  // on which the count of dates begins
    // Before day 0 the remainder is negative, so a week is added before dividing. Date 1 gives one
    // day after Saturday, which is Sunday; date -1 gives six, which is Friday.
    return static_cast<int>(((sinceSaturday + kWeek) % kWeek / 86400 + ovSaturday) % 7);
}

int WeekNumber(DATE date, const WeekRules& weeks) {
    // The week of 4 January is the first one when its fourth day counts, that of 1 January when its last day does.
    const int deciding = weeks.numbering == ovISO8601WeekNumber ? 3 : 6;
    const std::optional<DateParts> parts = DateToParts(FloorToUnit(date, ovWeek, weeks) + deciding);
    // For 1 January 2011 with ISO numbers and weeks from Monday, the deciding day is 30 December
    // 2010, day 364, so the week is 363 / 7 + 1 = 52. A deciding day beyond the last date has no
    // parts and gives 1.
    return parts ? (parts->yearDay - 1) / 7 + 1 : 1;
}

int UnitValue(DATE date, UnitEnum unit, const WeekRules& weeks) {
    const DateParts parts = PartsOfDate(date);
    switch (unit) {
        case ovYear:
            return parts.year;
        case ovHalfYear:
            return (parts.month - 1) / 6;
        case ovQuarterYear:
            return (parts.month - 1) / 3;
        case ovMonth:
            return parts.month;
        case ovThirdMonth:
            return std::min((parts.day - 1) / 10, 2);
        case ovWeek:
            return WeekNumber(date, weeks);
        case ovDay:
            return parts.day;
        case ovHour:
            return parts.hour;
        case ovMinute:
            return parts.minute;
        case ovSecond:
            return parts.second;
    }
    return parts.second;
}

int64_t UnitIndex(DATE date, UnitEnum unit) {
    const int64_t year = PartsOfDate(date).year;
    const int value = UnitValue(date, unit);
    switch (unit) {
        case ovHalfYear:
            return year * 2 + value;
        case ovQuarterYear:
            return year * 4 + value;
        case ovMonth:
            // Months count from 1 here, unlike in DaysInMonth, and still follow without a gap:
            // December 2011 is 24144, January 2012 is 24145.
            return year * 12 + value;
        case ovThirdMonth:
            return UnitIndex(date, ovMonth) * 3 + value;
        default:
            return year;
    }
}

int CompareUnit(DATE one, DATE other, UnitEnum unit, const WeekRules& weeks) {
    if (one == other || UnitValue(one, unit, weeks) == UnitValue(other, unit, weeks)) return 0;
    return one < other ? -1 : 1;
}

std::wstring DateLiteral(DATE date) {
    const DateParts parts = PartsOfDate(date);
    wchar_t text[40];
    int length = std::swprintf(text, std::size(text), L"#%d/%d/%d", parts.month, parts.day, parts.year);
    // Midnight is written as the day alone.
    if (parts.hour || parts.minute || parts.second) {
        length += std::swprintf(text + length, std::size(text) - length, L" %02d:%02d:%02d", parts.hour, parts.minute,
                                parts.second);
    }
    return std::wstring(text, length) + L'#';
}
