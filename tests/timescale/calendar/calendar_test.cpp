#include "timescale/calendar/calendar.h"

#include <gtest/gtest.h>

#include "timescale/calendar/nonworking_time.h"
#include "timescale/calendar/watched_date.h"

TEST(Calendar, TakesNamesFromATextAsFarAsItGoes) {
    CCalendar calendar;
    calendar.SetMonthNames(L"Jan Feb");
    EXPECT_TRUE(calendar.GetMonthNames().starts_with(L"Jan Feb March April"));
    EXPECT_EQ(calendar.MonthName(2), L"Feb");
    EXPECT_EQ(calendar.MonthName(13), L"Jan");
    EXPECT_EQ(calendar.MonthName(-5), L"Jan");

    calendar.SetWeekDays(L"1 2 3 4 5 6 7 8 9");
    EXPECT_EQ(calendar.GetWeekDays(), L"1 2 3 4 5 6 7");
    calendar.SetUnitNames(L"A|B");
    EXPECT_EQ(calendar.GetUnitName(ovHalfYear), L"B");
    EXPECT_EQ(calendar.GetUnitName(ovMonth), L"");
}

TEST(Calendar, WalksTheUnitsThatHaveLabels) {
    CCalendar calendar;
    EXPECT_EQ(calendar.GetLabeledUnitCount(), 7);
    calendar.SetLabel(ovMonth, L"");
    EXPECT_EQ(calendar.GetLabeledUnitCount(), 6);
    EXPECT_EQ(calendar.GetNextLabeledUnit(ovYear), ovWeek);
    EXPECT_EQ(calendar.GetPrevLabeledUnit(ovWeek), ovYear);
    EXPECT_EQ(calendar.GetPrevLabeledUnit(ovYear), std::nullopt);
    EXPECT_EQ(calendar.GetNextLabeledUnit(ovSecond), std::nullopt);
    EXPECT_EQ(calendar.GetNextLabeledUnit(static_cast<UnitEnum>(3)), std::nullopt);
}

TEST(NonworkingTime, IsADayOfTheWeekADateOrWhatAFormulaTells) {
    CNonworkingTime time;
    const DATE saturday = *DateFromParts(2011, 12, 24), sunday = saturday + 1, monday = saturday + 2;
    EXPECT_TRUE(time.IsDay(saturday) && time.IsDay(sunday + 0.9));
    EXPECT_FALSE(time.IsDay(monday) || time.IsDate(saturday));

    time.Add(CVariant::Date(monday + 0.75));
    time.Add(CVariant(L"day(value) = 28"));
    time.Add(CVariant(L"this ( is none"));
    EXPECT_TRUE(time.IsDate(monday) && time.IsDate(monday + 0.99));
    EXPECT_FALSE(time.IsDate(monday + 1));
    EXPECT_TRUE(time.IsDate(monday + 2));

    time.Remove(CVariant::Date(monday + 0.5));
    time.Remove(CVariant(L"day(value) = 28"));
    EXPECT_FALSE(time.IsDate(monday) || time.IsDate(monday + 2));
    time.SetDays(0);
    EXPECT_FALSE(time.HasDays());
}

TEST(WatchedDate, TellsOnceForTheOutermostChange) {
    int told = 0;
    CWatchedDate date(40000, [&] { ++told; });
    {
        const CWatchedDate::Change change(date);
        date.Set(40001);
        date.Set(1e9);
    }
    EXPECT_EQ(told, 1);
    EXPECT_EQ(date.Get(), LatestDate);
    date.Set(LatestDate + 5);
    EXPECT_EQ(told, 1);
}
