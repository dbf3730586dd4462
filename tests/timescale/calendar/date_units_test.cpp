/*
 * Checks calendar arithmetic on OLE dates: adding units, finding where a unit begins and its
 * number, numbering weeks and writing dates as literals. A DATE counts days from 30 December 1899
 * in its whole part and holds the time in its fraction. Results are compared as exact doubles, so
 * rounding noise fails a case.
 */
#include "timescale/calendar/date_units.h"

#include <gtest/gtest.h>

namespace {

// The parts must make a valid date, since the optional result is dereferenced without a test.
DATE Date(int year, int month, int day, int hour = 0, int minute = 0, int second = 0) {
    return *DateFromParts(year, month, day, hour, minute, second);
}

}  // namespace

// A day that is cut to a shorter month stays cut in later steps: 29 February 2012 plus four years
// passes 28 February 2013 and ends on 28 February 2016. Results beyond the calendar stop at
// LatestDate or EarliestDate, and an unknown unit leaves the date as it is.
TEST(DateUnits, AreAddedAsTheCalendarHasThem) {
    const struct {
        DATE from;
        UnitEnum unit;
        long count;
        DATE to;
    } cases[] = {
        {Date(2011, 1, 31), ovMonth, 1, Date(2011, 2, 28)},
        {Date(2012, 1, 31), ovMonth, 1, Date(2012, 2, 29)},
        {Date(2011, 1, 31), ovMonth, -2, Date(2010, 11, 30)},
        {Date(2012, 2, 29), ovYear, 1, Date(2013, 2, 28)},
        {Date(2012, 2, 29), ovYear, 4, Date(2016, 2, 28)},
        {Date(2012, 1, 31), ovYear, 20, Date(2032, 1, 31)},
        {Date(2011, 8, 31), ovHalfYear, 1, Date(2012, 2, 29)},
        {Date(2011, 8, 31), ovHalfYear, 2, Date(2012, 8, 29)},
        {Date(2011, 12, 31, 8), ovQuarterYear, -1, Date(2011, 9, 30, 8)},
        {Date(2011, 1, 21), ovThirdMonth, 1, Date(2011, 2, 1)},
        {Date(2011, 2, 21), ovThirdMonth, 1, Date(2011, 3, 3)},
        {Date(2011, 3, 1), ovThirdMonth, -1, Date(2011, 2, 19)},
        {Date(2011, 1, 3), ovWeek, -2, Date(2010, 12, 20)},
        {Date(2010, 12, 31, 23, 30), ovHour, 1, Date(2011, 1, 1, 0, 30)},
        {Date(2011, 1, 1), ovSecond, -1, Date(2010, 12, 31, 23, 59, 59)},
        {Date(1899, 12, 29, 23, 30), ovHour, 1, Date(1899, 12, 30, 0, 30)},
        {-1.25, ovDay, 1, -0.25},
        {Date(2011, 1, 1), static_cast<UnitEnum>(3), 5, Date(2011, 1, 1)},
        {Date(9999, 12, 30), ovMonth, 1, LatestDate},
        {Date(9999, 12, 30), ovThirdMonth, 2000000000, LatestDate},
        {Date(2011, 1, 31), ovYear, 2000000000, LatestDate},
        {Date(2011, 1, 31), ovMonth, -2147483647 - 1, EarliestDate},
        {Date(2011, 1, 1), ovHour, 2147483647, LatestDate},
        {NoDate, ovDay, 1, NoDate},
    };
    for (const auto& each : cases) {
        EXPECT_EQ(AddUnits(each.from, each.unit, each.count), each.to)
            << each.from << " and " << each.count << " of unit " << each.unit;
    }
}

TEST(DateUnits, BeginWhereTheUnitOfADateBegins) {
    const DATE date = Date(2011, 8, 25, 15, 40, 50);  // a Thursday
    const struct {
        UnitEnum unit;
        DATE start;
        // Halves, quarters and thirds count from 0, so August is in quarter 2; months count from
        // 1.
        int value;
    } cases[] = {
        {ovYear, Date(2011, 1, 1), 2011},
        {ovHalfYear, Date(2011, 7, 1), 1},
        {ovQuarterYear, Date(2011, 7, 1), 2},
        {ovMonth, Date(2011, 8, 1), 8},
        {ovThirdMonth, Date(2011, 8, 21), 2},
        {ovWeek, Date(2011, 8, 22), 35},
        {ovDay, Date(2011, 8, 25), 25},
        {ovHour, Date(2011, 8, 25, 15), 15},
        {ovMinute, Date(2011, 8, 25, 15, 40), 40},
        {ovSecond, date, 50},
    };
    const WeekRules weeks{ovMonday};
    for (const auto& each : cases) {
        EXPECT_EQ(FloorToUnit(date, each.unit, weeks), each.start) << each.unit;
        EXPECT_EQ(UnitValue(date, each.unit, weeks), each.value) << each.unit;
    }
    // Before day 0 the fraction still counts forward: -1.25 is 6:00 on day -1, so rounding down to
    // -2 would give the wrong weekday.
    for (const DATE day : {date, -1.25, -0.25, 0.99999999, EarliestDate, LatestDate}) {
        EXPECT_EQ(WeekDayOf(day), PartsOfDate(day).weekDay) << day;
    }
    EXPECT_EQ(FloorToUnit(EarliestDate, ovWeek), EarliestDate);
    EXPECT_EQ(UnitRatio(ovMonth, ovYear), 12);
    EXPECT_EQ(UnitRatio(ovWeek, ovHour), 168);
    // Compares the units' own numbers, not the moments: both dates are a 5th, hence 0.
    EXPECT_EQ(CompareUnit(Date(2011, 1, 5), Date(2011, 2, 5), ovDay), 0);
    EXPECT_EQ(CompareUnit(Date(2011, 1, 5), Date(2011, 2, 5), ovMonth), -1);
}

TEST(DateUnits, NumberWeeksByEitherRule) {
    // The simple rule gives number 1 to the week that holds 1 January, so Sunday 26 December 2010
    // is already in week 1 and 2 January 2011 begins week 2.
    const WeekRules iso{ovMonday, ovISO8601WeekNumber}, simple{ovSunday, ovSimpleWeekNumber};
    const struct {
        DATE date;
        const WeekRules& weeks;
        int number;
    } cases[] = {
        {Date(2014, 12, 29), iso, 1},   {Date(2020, 12, 31), iso, 53},  {Date(2021, 1, 1), iso, 53},
        {Date(2021, 1, 3, 12), iso, 53},  // the half day before the first week isn't in it
        {Date(2021, 1, 4), iso, 1},     {Date(2011, 1, 1), simple, 1},  {Date(2011, 1, 2), simple, 2},
        {Date(2010, 12, 26), simple, 1}, {Date(2012, 12, 31), simple, 1}, {Date(2000, 12, 30), simple, 53},
    };
    for (const auto& each : cases) EXPECT_EQ(WeekNumber(each.date, each.weeks), each.number) << DateLiteral(each.date);
}

// Month and day have no leading zeros, and midnight is written without a time.
TEST(DateUnits, AreWrittenAsFormulasDo) {
    EXPECT_EQ(DateLiteral(Date(2011, 3, 7)), L"#3/7/2011#");
    EXPECT_EQ(DateLiteral(Date(2011, 3, 7, 9, 5)), L"#3/7/2011 09:05:00#");
}
