/*
 * Drives a mark for the current time with a clock that the test sets by hand, checking its span,
 * its move notices and the wait until the next look.
 */
#include "timescale/calendar/now_mark.h"

#include <gtest/gtest.h>

namespace {

struct FixedClock : IClock {
    DATE now = *DateFromParts(2011, 3, 7, 10, 7, 30);
    DATE Now() override { return now; }
};

}  // namespace

TEST(NowMark, StandsAtTheStartOfItsUnitAndMovesOn) {
    FixedClock clock;
    int moves = 0;
    CNowMark mark({}, [&] { ++moves; }, clock);
    mark.SetUnit(ovMinute);
    mark.SetCount(5);
    EXPECT_EQ(moves, 0);  // it isn't shown yet
    mark.SetColor(0xFF);
    EXPECT_EQ(DateLiteral(mark.GetStart()), L"#3/7/2011 10:07:00#");
    EXPECT_EQ(DateLiteral(mark.GetEnd()), L"#3/7/2011 10:12:00#");

    clock.now = *DateFromParts(2011, 3, 7, 10, 12);
    mark.Update();
    mark.Update();
    // The colour and two updates at the same time make two moves, not three.
    EXPECT_EQ(moves, 2);
    mark.SetDelay(0.5);
    EXPECT_EQ(DateLiteral(mark.GetStart()), L"#3/6/2011 22:12:00#");

    mark.SetTime(CVariant::Date(40000.7));
    EXPECT_EQ(mark.GetStart(), 40000.7 - 0.5);
    EXPECT_EQ(mark.GetTime(), 40000.7 - 0.5);
    mark.SetTime(CVariant());
    EXPECT_EQ(mark.GetTime(), clock.now - 0.5);
}

TEST(NowMark, LooksAtTheClockAgainInTime) {
    const DATE now = *DateFromParts(2011, 3, 7, 10, 7, 30);
    // From 10:07:30 to 10:12:00 is 270 seconds; waits are kept between one second and one hour.
    EXPECT_EQ(TimeToWait(now, now + 270.0 / 86400), 270000u);
    EXPECT_EQ(TimeToWait(now, now - 1), 1000u);
    EXPECT_EQ(TimeToWait(now, LatestDate), 3600000u);
}
