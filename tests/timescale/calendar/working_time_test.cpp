/*
 * Checks adding working time to a date, measuring it between two dates and listing the spans of
 * work and time off. CWorkingTime remembers what it has found out about the calendar, so a change
 * to the calendar must reach its next answer. An item's own hours can take the calendar's place,
 * and a search that can't end gives nullopt.
 */
#include "timescale/calendar/working_time.h"

#include <gtest/gtest.h>

namespace {

const DATE monday = *DateFromParts(2011, 12, 19), friday = monday + 4;
constexpr double hour = 1.0 / 24;

// Moves on with every look at it.
struct RunningClock : IClock {
    // With step at 0 the clock stands still, so a test decides when time begins to run.
    ULONGLONG ticks = 0, step = 0;
    ULONGLONG Ticks() override { return ticks += step; }
};

struct EvenHours : IOwnWorkingTime {
    // Counts the questions from within a const method, which shows whether an answer was looked up
    // again.
    mutable int asked = 0;
    std::wstring Key() const override { return L"even hours"; }
    bool IsNonworking(DATE date) const override {
        ++asked;
        return PartsOfDate(date).hour % 2 == 0;
    }
};

}  // namespace

TEST(WorkingTime, MovesDatesPastTimeOff) {
    CNonworkingTime calendar;
    CWorkingTime time(calendar);
    const struct {
        // A result stays at the end of the work instead of jumping over the time off: one day from
        // Friday gives Saturday 0:00, not Monday. With 0xFF, eight hours from Friday 20:00 use
        // four until midnight and four from Monday 8:00, ending at noon.
        long hours;  // off
        DATE from;
        double days;
        DATE to;
    } cases[] = {
        {0, monday, 1, monday + 1},
        {0, friday, 1, friday + 1},
        {0, friday, 1.5, friday + 3.5},
        {0, friday + 1.5, 1, friday + 4},
        {0, friday + 3, -1, friday},
        {0, friday + 1, -5, monday},
        {0, monday, 0.000001, monday},
        {0, monday, 10000, monday + 14000 - 2},
        {0xFF, monday, 8 * hour, monday + 16 * hour},      // work begins at 8:00
        {0xFF, monday, 16 * hour, monday + 1},
        {0xFF, friday + 20 * hour, 8 * hour, friday + 3 + 12 * hour},
        {0xFF, friday + 3 + 9 * hour, -2 * hour, friday + 23 * hour},
    };
    for (const auto& each : cases) {
        calendar.SetHours(each.hours);
        const std::optional<DATE> to = time.Add(each.from, each.days);
        ASSERT_TRUE(to) << &each - cases;
        // Literals hold whole seconds, so tiny differences between doubles don't matter here.
        EXPECT_EQ(DateLiteral(*to), DateLiteral(each.to)) << "case " << &each - cases;
    }
}

TEST(WorkingTime, IsMeasuredAndListedBetweenDates) {
    CNonworkingTime calendar;
    CWorkingTime time(calendar);
    EXPECT_EQ(time.Between(monday, monday + 7), 5);
    EXPECT_EQ(time.Between(monday, monday + 7000), 5000);
    // Dates in reverse order give 0, not a negative amount.
    EXPECT_EQ(time.Between(monday + 7, monday), 0);
    EXPECT_EQ(SpansToText(time.NonworkingSpans(monday, monday + 14)),
              L"#12/24/2011# - #12/26/2011#\r\n#12/31/2011# - #1/2/2012#");
    EXPECT_EQ(time.WorkingSpans(monday - 1, monday + 1000).front().start, monday);

    calendar.Add(CVariant::Date(monday));  // what was known before is forgotten
    EXPECT_EQ(time.Between(monday, monday + 7), 4);
}

TEST(WorkingTime, OfAnItemReplacesTheCalendar) {
    CNonworkingTime calendar;
    CWorkingTime time(calendar);
    const EvenHours own;
    // The calendar has Saturday off, but the item's own hours decide: hours 1 and 3 are worked, so
    // two hours of work end at 4:00.
    EXPECT_NEAR(*time.Add(friday + 1, 2 * hour, &own), friday + 1 + 4 * hour, 1e-9);
    const int asked = own.asked;
    EXPECT_NEAR(time.Between(friday + 1, friday + 2, &own), 0.5, 1e-9);
    // The same day is measured from what the first question found, without asking the item again.
    EXPECT_EQ(own.asked, asked);
}

TEST(WorkingTime, IsNotSoughtForEver) {
    CNonworkingTime calendar;
    RunningClock clock;
    CWorkingTime time(calendar, clock);
    calendar.Add(CVariant(L"1"));
    EXPECT_EQ(time.Add(monday, 1), std::nullopt);
    calendar.Clear();
    calendar.SetDays(127);
    EXPECT_EQ(time.Add(monday, -1), std::nullopt);

    calendar.SetDays(65);
    // At five working days a week this takes seven million days, far beyond the year 9999.
    EXPECT_EQ(time.Add(monday, 1e6 * 5), std::nullopt);
    EXPECT_EQ(time.Add(monday, 1e300), std::nullopt);
    calendar.SetDays(65);  // as another calendar, of which nothing is known yet
    // Each look at the clock now adds 600 ticks, so a long search runs out of time.
    clock.step = 600;
    EXPECT_EQ(time.Add(monday + 100000, 1000), std::nullopt);
    clock.step = 0;
    // Giving up isn't remembered as an answer. The start is a Saturday, so five working days run
    // from Monday and end seven days after the start.
    EXPECT_EQ(time.Add(monday + 100000, 5), monday + 100007);
}
