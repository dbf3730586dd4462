/*
 * Checks the conversion between DATE values and calendar parts in both directions. Show turns the
 * split parts, or their absence, into one line of text, so a single comparison covers date, time,
 * weekday and day of the year. Weekdays count from 0 for Sunday, days of the year from 1.
 */
#include "platform/com/date.h"

#include <gtest/gtest.h>

#include <cstdio>

namespace {

std::string Show(DATE date) {
    const std::optional<DateParts> parts = DateToParts(date);
    if (!parts) return "none";
    char text[64];
    std::snprintf(text, sizeof text, "%04d-%02d-%02d %02d:%02d:%02d weekday %d, day %d", parts->year, parts->month,
                  parts->day, parts->hour, parts->minute, parts->second, parts->weekDay, parts->yearDay);
    return text;
}

}  // namespace

// Before day 0 the fraction still counts forward within its day: -1.25 is day -1, 1899-12-29, plus
// a quarter, so 06:00. Rounding may carry into the next day, as -1.99999999 does.
TEST(Date, SplitsIntoTheNearestSecondOfTheCalendar) {
    const struct {
        DATE date;
        const char* parts;
    } cases[] = {
        {0.0, "1899-12-30 00:00:00 weekday 6, day 364"},
        {0.99999999, "1899-12-31 00:00:00 weekday 0, day 365"},
        {-0.25, "1899-12-30 06:00:00 weekday 6, day 364"},
        {-1.25, "1899-12-29 06:00:00 weekday 5, day 363"},
        {-1.99999999, "1899-12-30 00:00:00 weekday 6, day 364"},
        {36585.75, "2000-02-29 18:00:00 weekday 2, day 60"},
        {-657434.0, "0100-01-01 00:00:00 weekday 5, day 1"},
        {2958465.0, "9999-12-31 00:00:00 weekday 5, day 365"},
        {2958465.5, "none"},
        {-657435.0, "none"},
    };
    for (const auto& each : cases) EXPECT_EQ(Show(each.date), each.parts) << each.date;
}

TEST(Date, IsMadeFromPartsThatExist) {
    EXPECT_EQ(DateFromParts(1899, 12, 30), 0.0);
    EXPECT_EQ(DateFromParts(1900, 1, 1, 12, 0, 0), 2.5);
    EXPECT_EQ(DateFromParts(1899, 12, 29, 6, 0, 0), -1.25);
    EXPECT_EQ(DateFromParts(2000, 2, 29), 36585.0);
    EXPECT_EQ(DateFromParts(1900, 2, 29), std::nullopt);
    EXPECT_EQ(DateFromParts(10000, 1, 1), std::nullopt);
    // 257 would pass as January if the month were cut to a byte before the check.
    EXPECT_EQ(DateFromParts(2000, 257, 1), std::nullopt);
    EXPECT_EQ(DateFromParts(2000, 1, 1, 24, 0, 0), std::nullopt);
}
