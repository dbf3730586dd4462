// Which days a calendar selects.
#include <gtest/gtest.h>

#include "timescale/month_calendar/calendar_dates.h"
#include "timescale/month_calendar/calendar_settings.h"

// Test failures print ranges through this overload, which is found by the namespace of its
// argument. It therefore stands outside the unnamed namespace, and static keeps it from clashing
// with other files at link time.
static void PrintTo(const DayRange& days, std::ostream* out) { *out << days.first << " to " << days.last; }

namespace {

using Ranges = std::vector<DayRange>;
constexpr WeekRules FromSunday = {ovSunday};

DATE Day(int year, int month, int day) { return *DateFromParts(year, month, day); }

TEST(CalendarDates, ToggledDaysLeaveAndJoinTheRest) {
    CDaySet days;
    days.Set({45000, 45010});
    days.Toggle({45003, 45003});
    EXPECT_EQ(days.Ranges(), (Ranges{{45000, 45002}, {45004, 45010}}));
    // Each day is flipped by itself: 45008 to 45010 were selected and leave, 45011 to 45014 were
    // not and join.
    days.Toggle({45008, 45014});
    EXPECT_EQ(days.Ranges(), (Ranges{{45000, 45002}, {45004, 45007}, {45011, 45014}}));
    EXPECT_TRUE(days.Has(45007) && !days.Has(45008) && !days.Has(45003) && days.Has(45014) && !days.Has(45015));
    // Filling the gap must merge the neighbours into one range again, not leave three that touch.
    days.Toggle({45003, 45003});
    EXPECT_EQ(days.Ranges(), (Ranges{{45000, 45007}, {45011, 45014}}));
}

TEST(CalendarDates, ADragSelectsEitherWayAndGivesBackWhatItLeaves) {
    CCalendarDates dates(45000);
    dates.Select({45005, 45005});
    // The range is always rebuilt from the day where the drag began, 45005, so the days up to
    // 45050 are given back once the drag turns to 45002.
    dates.ExtendTo(45050);
    dates.ExtendTo(45002);
    EXPECT_EQ(dates.Days().Ranges(), (Ranges{{45002, 45005}}));
    EXPECT_EQ(dates.Focus(), 45002);
    dates.ExtendTo(45007);
    EXPECT_EQ(dates.Days().Ranges(), (Ranges{{45005, 45007}}));
}

TEST(CalendarDates, WeeksAndMonthsAreTakenWhole) {
    CCalendarDates dates(Day(2026, 3, 18));  // a Wednesday
    // The starting date serves as the fixed end. Both ends grow to whole weeks, from Sunday 8
    // March to Saturday 21 March.
    dates.ExtendTo(Day(2026, 3, 10), ovWeek, FromSunday);
    EXPECT_EQ(dates.Days().Ranges(), (Ranges{{Day(2026, 3, 8), Day(2026, 3, 21)}}));
    dates.Toggle(Day(2026, 3, 15), ovWeek, FromSunday);
    EXPECT_EQ(dates.Days().Ranges(), (Ranges{{Day(2026, 3, 8), Day(2026, 3, 14)}}));
    EXPECT_EQ(RangeAround(Day(2024, 2, 10), ovMonth, {}), (DayRange{Day(2024, 2, 1), Day(2024, 2, 29)}));
    EXPECT_EQ(RangeAround(LatestDate - 1, ovDay, {}), (DayRange{LatestDate - 1, LatestDate - 1}));
    // The end of the last month must be found without the first day of a following one, which
    // would be past LatestDate.
    EXPECT_EQ(RangeAround(LatestDate, ovMonth, {}), (DayRange{LatestDate - 30, LatestDate}));
}

TEST(CalendarSettings, NumberWeeksByTheirFirstDay) {
    CalendarSettings settings;
    settings.words.weeks.firstDay = ovMonday;
    EXPECT_EQ(settings.WeekNumberOf(Day(2020, 12, 28)), 53) << "1 January 2021 is in it";
    EXPECT_EQ(settings.WeekNumberOf(Day(2024, 12, 30)), 1);
    settings.words.weeks.firstDay = ovSunday;
    // 1 January 2026 is a Thursday in the week before, yet that week isn't number 1; the week that
    // starts on the 4th is.
    EXPECT_EQ(settings.WeekNumberOf(Day(2026, 1, 4)), 1);
    EXPECT_EQ(settings.WeekNumberOf(Day(2026, 1, 11)), 2);
}

}  // namespace
