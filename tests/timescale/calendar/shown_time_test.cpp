/*
 * Checks which times a scale skips, where its shown stretches end and which times off it marks.
 * CShownTime reads a CNonworkingTime that the tests go on changing after it is built, so later
 * answers must follow those changes. Skipping depends on the two show flags and on the unit.
 */
#include "timescale/calendar/shown_time.h"

#include <gtest/gtest.h>

namespace {

// The weekend between these two days is off without any setting.
const DATE friday = *DateFromParts(2011, 12, 23), monday = friday + 3;
constexpr double hour = 1.0 / 24;

}  // namespace

TEST(ShownTime, LeavesDaysOutOnlyWhenNeitherUnitsNorDatesAreShown) {
    CNonworkingTime nonworking;
    // Bit n stands for the hour that starts at n, so 0xFF covers hours 0 to 7.
    nonworking.SetHours(0xFF);  // until 8:00
    CShownTime shown(nonworking);
    const struct {
        bool units, dates;
        UnitEnum unit;
        // With dates shown, Saturday 0:00 moves on only to 8:00 the same day; with both flags off
        // it moves to Monday 8:00. Going back, both give Friday 23:00.
        DATE from, next, previous;
    } cases[] = {
        {true, false, ovDay, friday + 1, friday + 1, friday + 1},
        {false, true, ovDay, friday + 1, friday + 1, friday + 1},
        {false, true, ovHour, friday + 1, friday + 1 + 8 * hour, friday + 23 * hour},
        {false, false, ovHour, friday + 1, monday + 8 * hour, friday + 23 * hour},
        {false, false, ovHour, friday + 12 * hour, friday + 12 * hour, friday + 12 * hour},
        {false, false, ovMonth, friday + 1, friday + 1, friday + 1},
        {false, false, ovDay, NoDate, NoDate, NoDate},
    };
    for (const auto& each : cases) {
        shown.showUnits = each.units;
        shown.showDates = each.dates;
        EXPECT_NEAR(shown.NextShown(each.from, each.unit), each.next, 1e-9) << &each - cases;
        EXPECT_NEAR(shown.PrevShown(each.from, each.unit), each.previous, 1e-9) << &each - cases;
    }
    // The end looked for lies before the given time: Monday's first shown hour follows Friday's
    // last, which ended at Saturday 0:00.
    EXPECT_NEAR(shown.EndOfShown(monday + 8 * hour, ovHour), friday + 1, 1e-9);
    EXPECT_NEAR(shown.Step(friday + 23 * hour, ovHour, 1), monday + 8 * hour, 1e-9);

    nonworking.SetHours(0);
    EXPECT_EQ(shown.EndOfShown(monday, ovDay), friday + 1);
    // A step over the weekend keeps the time of day, from Friday noon to Monday noon.
    EXPECT_EQ(shown.Step(friday + 0.5, ovDay, 1), monday + 0.5);
    EXPECT_EQ(shown.Step(monday, ovDay, -1), friday);
}

TEST(ShownTime, ShowsEverythingWhenNothingWouldBeLeft) {
    CNonworkingTime nonworking;
    CShownTime shown(nonworking);
    shown.showUnits = shown.showDates = false;
    EXPECT_TRUE(shown.HidesTime());
    nonworking.Add(CVariant(L"1"));  // true for every day
    // With every day off there is no shown date to find, so the date comes back unchanged.
    EXPECT_EQ(shown.NextShown(friday, ovDay), friday);
    EXPECT_EQ(shown.EndOfShown(friday, ovDay), friday);
    nonworking.SetDays(127);
    EXPECT_FALSE(shown.HidesTime());
}

TEST(ShownTime, MarksDaysOnAnyScaleAndHoursOnFineOnes) {
    CNonworkingTime nonworking;
    nonworking.SetHours(1 << 12);
    CShownTime shown(nonworking);
    const DATE fridayNoon = friday + 0.5;
    EXPECT_TRUE(shown.IsMarked(friday + 1, ovMonth));
    EXPECT_TRUE(shown.IsMarked(fridayNoon, ovMinute));
    EXPECT_FALSE(shown.IsMarked(fridayNoon, ovDay));
    // Hiding the dates unmarks days off, but an hour off stays marked.
    shown.showDates = false;
    EXPECT_FALSE(shown.IsMarked(friday + 1, ovDay));
    EXPECT_TRUE(shown.IsMarked(fridayNoon, ovHour));
}
