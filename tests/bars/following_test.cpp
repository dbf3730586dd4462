/*
 * Checks how a change of one bar spreads to others, through ties between their ends and through
 * summaries that span their children. A change is first worked out for all bars concerned and is
 * refused as a whole if one of them may not follow. Working time adds a second measure: some bars
 * keep the days of work they hold, not their length. The last test does the same with a plan of
 * 50000 bars, where any search through all earlier ones would be felt.
 */
#include <algorithm>

#include "bars/bars_fixture.h"

struct BarsThatFollow : BarsFixture {
    CItemBar& a = AddBar(L"a", 10, 12);
    CItemBar& b = AddBar(L"b", 15, 18);

    // The two flags choose the end of each bar that is tied: true for the start, false for the
    // end. The distance between them is taken from the dates at this moment.
    void Tie(CItemBar& one, bool start, CItemBar& other, bool otherStart, long flags, const wchar_t* numbers = L"") {
        bars.Groups().GroupBars(one, start, other, otherStart, flags, CVariant(numbers));
    }
    void Set(CItemBar& bar, long property, double value) { bar.SetProperty(property, CVariant(value)); }
};

TEST_F(BarsThatFollow, GoWhereTheirTieAsksFor) {
    // The end of the first leads the start of the second, which is tied when 3 days lie between them.
    const struct {
        long flags;
        const wchar_t* numbers;
        double move;
        BarDates after;
    } cases[] = {
        {ovGroupBarsOptionNone, L"", 2, {17, 18}},
        {ovGroupBarsOptionNone, L"", 9, {24, 24}},
        {ovPreserveBarLengthB, L"", 2, {17, 20}},
        {ovPreserveBarLengthB, L"1", 2, {18, 21}},
        {ovPreserveBarLengthB | ovIgnoreOriginalInterval, L"", 2, {14, 17}},
        {ovPreserveBarLengthB | ovFlexibleInterval, L"", -5, {15, 18}},
        {ovPreserveBarLengthB | ovFlexibleInterval, L"", 5, {20, 23}},
        {ovPreserveBarLengthB | ovLimitInterval, L"0;0;4", -3, {15, 18}},
        {ovPreserveBarLengthB | ovLimitInterval, L"0;4;0", -5, {14, 17}},
        {ovGroupBarsNone, L"", 2, {15, 18}},
    };
    // Moved by 2, the first bar ends on 14, and 14 + 3 = 17 is the new start of the second.
    // Without a kept length its end stays on 18, or goes along when the start passes it, as with
    // 24. A number of 1 adds a day to the distance. With limits of 0 and 4 a distance of 3 to 7
    // fits, in either order: moved by -3 it is 6 and nothing happens, moved by -5 it would be 8,
    // so the bar is drawn in to 7 + 7 = 14.
    for (const auto& each : cases) {
        Tie(a, false, b, true, each.flags, each.numbers);
        Set(a, ovBarMove, each.move);
        EXPECT_EQ(b.GetDates(), each.after) << "flags " << each.flags << ", moved by " << each.move;
        // The next tie measures its distance anew, so both bars must be back at their first dates
        // by then.
        bars.Groups().UngroupAll(a);
        a.PutDates({10, 12});
        b.PutDates({15, 18});
    }
}

TEST_F(BarsThatFollow, AllMoveOrNone) {
    CItemBar& c = AddBar(L"c", 20, 22);
    Tie(a, true, b, true, ovPreserveBarLength);
    Tie(b, true, c, true, ovPreserveBarLength);
    for (const auto& [property, value] :
         {std::pair<long, CVariant>{ovBarCanMove, CVariant(false)}, {ovBarMaxEnd, CVariant::Date(22)}}) {
        // The third bar is tied to the first only through the second. Moving by 1 would end it on
        // 23, past the limit of 22, so either setting must hold back all three.
        c.SetProperty(property, value);
        Set(a, ovBarMove, 1);
        EXPECT_EQ(a.GetDates(), (BarDates{10, 12})) << property;
        EXPECT_EQ(b.GetDates(), (BarDates{15, 18})) << property;
        c.SetProperty(property, property == ovBarCanMove ? CVariant(true) : CVariant());
    }
    chart.events.clear();
    Set(b, ovBarMove, 1);
    EXPECT_EQ(a.GetDates(), (BarDates{11, 13}));
    EXPECT_EQ(c.GetDates(), (BarDates{21, 23}));
    // The tie works in both directions. Only the bar that is worked on is announced beforehand,
    // and each one that has changed is reported afterwards.
    EXPECT_EQ(chart.events, L"-b+b+a+c");
}

TEST_F(BarsThatFollow, TiedAtBothEndsKeepTheirLengthWithoutBeingResized) {
    Tie(a, true, b, true, 0);
    Tie(a, false, b, false, 0);
    b.SetProperty(ovBarCanResize, CVariant(false));
    // Each tie moves one end by 4. Taken singly that would change the length, which this bar
    // forbids, so the check has to wait for both.
    Set(a, ovBarMove, 4);
    EXPECT_EQ(b.GetDates(), (BarDates{19, 22}));
}

// The last of the three is reached before the one between.
TEST_F(BarsThatFollow, PushEachOtherOnWhateverTheirOrder) {
    CItemBar& between = AddBar(L"c", 12, 14);
    constexpr long Pushes = ovPreserveBarLength | ovIgnoreOriginalInterval | ovFlexibleInterval;
    Tie(a, false, between, true, Pushes);
    Tie(a, false, b, true, Pushes);
    Tie(between, false, b, true, Pushes);
    // The first bar now ends on 18. That pushes b to 18 at first, but the bar between then ends on
    // 20, so b has to be pushed a second time.
    Set(a, ovBarMove, 6);
    EXPECT_EQ(between.GetDates(), (BarDates{18, 20}));
    EXPECT_EQ(b.GetDates(), (BarDates{20, 23}));
    // The same holds backwards: b starts on 14, the one between must end by then, and the first
    // must end by 12.
    Set(b, ovBarMove, -6);
    EXPECT_EQ(between.GetDates(), (BarDates{12, 14}));
    EXPECT_EQ(a.GetDates(), (BarDates{10, 12}));
}

TEST_F(BarsThatFollow, SettleInARingThatCanNeverFit) {
    CItemBar& c = AddBar(L"c", 20, 22);
    // Each bar is to start a day after the one before it, so the first would have to start three
    // days after itself. The work must still end, with the moved bar where it was put.
    for (const auto& [one, other] : {std::pair(&a, &b), {&b, &c}, {&c, &a}}) {
        Tie(*one, true, *other, true, ovPreserveBarLength | ovIgnoreOriginalInterval, L"1");
    }
    Set(a, ovBarMoveStart, 50);
    EXPECT_EQ(a.GetDates().start, 50);
}

TEST_F(BarsThatFollow, KeepTheirWorkingTime) {
    WeekWithASunday week;
    chart.time = &week;
    a.PutDates({1, 4});
    b.PutDates({4, 6});
    b.SetProperty(ovBarKeepWorkingCount, CVariant(true));
    // The bar holds two days of work. From 5 on these are 5 and 7, since 6 is off, so it ends on
    // 8.
    Set(b, ovBarMove, 1);
    EXPECT_EQ(b.GetDates(), (BarDates{5, 8}));
    // Moving the end counts the work backwards from it: 5 and 4.
    Set(b, ovBarMoveEnd, 6);
    EXPECT_EQ(b.GetDates(), (BarDates{4, 6}));
    Tie(a, false, b, true, 0);
    Set(a, ovBarMove, 2);
    EXPECT_EQ(b.GetDates(), (BarDates{7, 9})) << "it starts with a day of work";
    b.SetProperty(ovBarCanResize, CVariant(false));
    Set(a, ovBarMove, 6);
    EXPECT_EQ(b.GetDates(), (BarDates{12, 15})) << "longer by a day off, which is no resizing";
    b.SetProperty(ovBarCanResize, CVariant(true));
    Set(a, ovBarMove, -6);
    Set(b, ovBarWorkingCount, 7);
    // Seven days of work from 7 on are 7 to 12 and 14, with 13 off.
    EXPECT_EQ(b.GetDates(), (BarDates{7, 15}));
}

TEST_F(BarsThatFollow, BecomeLongerWithTheBarThatTheyShareATaskWith) {
    WeekWithASunday week;
    chart.time = &week;
    b.PutDates(a.GetDates());
    b.SetProperty(ovBarKeepWorkingCount, CVariant(true));
    for (const bool start : {true, false}) Tie(a, start, b, start, 0);
    // Both ends are tied, so the new end is taken over although the bar otherwise keeps its count
    // of work.
    a.SetProperty(ovBarEnd, CVariant::Date(16));
    EXPECT_EQ(b.GetDates(), (BarDates{10, 16}));
}

TEST_F(BarsThatFollow, KeepTheirDatesInARowWhereTheseHoldAsMuchWork) {
    WeekWithASunday week;
    chart.time = &week;
    a.PutDates({10, 14});
    a.SetProperty(ovBarKeepWorkingCount, CVariant(true));
    // Three days of work from 10 on would already end on 13. As 10 to 14 holds three as well, the
    // dates are left alone.
    EXPECT_TRUE(bars.Changes().MoveToItem(a, Add()));
    EXPECT_EQ(a.GetDates(), (BarDates{10, 14})) << "it ends with a day off";
}

// The end before a day off is tied to the start after it.
TEST_F(BarsThatFollow, StayAsTheyStandWhereOnlyTimeOffLiesBetween) {
    WeekWithASunday week;
    chart.time = &week;
    a.PutDates({3, 6});
    b.PutDates({7, 9});
    // Day 6 is off, so in working time the distance is 0. It must not pull the second bar onto 6.
    Tie(a, false, b, true, ovPreserveBarLength | ovLimitIntervalTreatAsWorking);
    EXPECT_EQ(b.GetDates(), (BarDates{7, 9}));
    Set(a, ovBarMove, 7);
    EXPECT_EQ(b.GetDates(), (BarDates{14, 16}));
}

TEST_F(BarsThatFollow, KeepTheirLengthWhereNobodyWorks) {
    WeekWithASunday week;
    chart.time = &week;
    // The bar lies on a day off and holds no work at all. Counting out its work after a move would
    // leave it without any length, so its one day is kept, also on -1, which is no day off.
    a.PutDates({6, 7});
    a.SetProperty(ovBarKeepWorkingCount, CVariant(true));
    for (const double days : {7, -14}) Set(a, ovBarMove, days);
    EXPECT_EQ(a.GetDates(), (BarDates{-1, 0}));
}

TEST_F(BarsThatFollow, MoveOnceWhenAllAreMoved) {
    CItemBar &c = AddBar(L"c", 20, 22), &summary = AddBar(L"s", 1, 2);
    Tie(a, false, b, true, ovPreserveBarLength);
    Tie(b, false, c, true, ovPreserveBarLength | ovFlexibleInterval);
    bars.Summaries().Define(summary, a);
    // Bars are reached both by the list and by a tie or a summary, and in differing order. Each
    // must move just once: every round adds 2 - 2 + 1 = 1 day, 3 in all.
    for (const std::vector<CItemBar*>& all : {std::vector{&a, &b, &c}, {&summary, &c}, {&c, &a, &summary}}) {
        bars.Changes().MoveEach(all, 2);
        bars.Changes().MoveEach(all, -2);
        bars.Changes().MoveEach(all, 1);
    }
    EXPECT_EQ(a.GetDates(), (BarDates{13, 15}));
    EXPECT_EQ(b.GetDates(), (BarDates{18, 21}));
    EXPECT_EQ(c.GetDates(), (BarDates{23, 25}));
}

// A task of two phases, one of which belongs to a project.
TEST_F(BarsThatFollow, MoveOnceWithAllSummariesThatSpanThem) {
    CItemBar &phase = AddBar(L"p", 1, 2), &other = AddBar(L"o", 1, 2), &project = AddBar(L"s", 1, 2);
    bars.Summaries().Define(phase, a);
    bars.Summaries().Define(other, a);
    bars.Summaries().Define(project, phase);
    std::vector<BarMove> moves;
    for (CItemBar* bar : {&a, &project, &phase, &other}) moves.push_back({bar, bar->GetDates(), 5});
    EXPECT_TRUE(bars.Changes().Move(moves));
    // Counting the move of a once more for each summary would give 20 or later instead of 15.
    for (const CItemBar* bar : {&a, &project, &phase, &other}) EXPECT_EQ(bar->GetDates(), (BarDates{15, 17}));
}

struct SummaryBars : BarsThatFollow {
    CItemBar& summary = AddBar(L"s", 1, 2);
    CItemBar& top = AddBar(L"t", 1, 2);

    SummaryBars() {
        bars.Summaries().Define(summary, a);
        bars.Summaries().Define(summary, b);
        bars.Summaries().Define(top, summary);
    }
};

TEST_F(SummaryBars, SpanTheirChildrenThroughEveryLevel) {
    EXPECT_EQ(top.GetDates(), (BarDates{10, 18}));
    chart.events.clear();
    Set(a, ovBarMoveStart, 16);
    EXPECT_EQ(top.GetDates(), (BarDates{15, 18}));
    // The children come before the summaries that span them, up to the topmost.
    EXPECT_EQ(chart.events, L"-a+a+s+t");
    bars.BarsOf(item).RemoveBar(b);
    EXPECT_EQ(top.GetDates(), (BarDates{16, 18}));
}

TEST_F(SummaryBars, RefuseTheChangeOfAChildThatTheyMayNotFollow) {
    top.SetProperty(ovBarMinStart, CVariant::Date(9));
    // The child itself may move, but starting on 8 it would take the topmost summary past its
    // limit of 9, two levels up.
    Set(a, ovBarMove, -2);
    EXPECT_EQ(a.GetDates(), (BarDates{10, 12}));
    summary.SetProperty(ovBarCanResize, CVariant(false));
    // The summary would have to reach to 19, which is a resizing that it doesn't allow.
    Set(b, ovBarMove, 1);
    EXPECT_EQ(b.GetDates(), (BarDates{15, 18}));
}

TEST_F(SummaryBars, MoveWithAllThatTheySpanOrNotAtAll) {
    Set(top, ovBarMove, 5);
    EXPECT_EQ(a.GetDates(), (BarDates{15, 17}));
    EXPECT_EQ(summary.GetDates(), (BarDates{15, 23}));
    b.SetProperty(ovBarCanMove, CVariant(false));
    Set(top, ovBarMove, 5);
    EXPECT_EQ(a.GetDates(), (BarDates{15, 17}));
}

TEST_F(SummaryBars, NeverSpanThemselves) {
    // The topmost bar spans this one already, through the summary between them, so the opposite
    // would close a circle.
    EXPECT_FALSE(bars.Summaries().Define(a, top));
    EXPECT_FALSE(bars.Summaries().Define(top, top));
    EXPECT_FALSE(a.IsSummary());
}

// Each step of the loop would otherwise look at every bar before it.
TEST_F(BarsFixture, LongPlansTakeNoTime) {
    // Looking back at every earlier bar would take about 1.25 billion steps with this many.
    constexpr int Many = 50000;
    CItemBar& summary = AddBar(L"summary", 0, 1);
    CItemBar* last = nullptr;
    for (int i = 0; i < Many; i++) {
        CItemBar& bar = AddBar(Add(), L"", i, i + 1);
        bars.Summaries().Define(summary, bar);
        if (last) bars.Groups().GroupBars(*last, false, bar, true, ovPreserveBarLength, CVariant());
        last = &bar;
    }
    EXPECT_EQ(summary.GetDates(), (BarDates{0, Many}));
    // The change starts at the last bar and runs back through all ties to the first, which then
    // starts on 1.
    last->SetProperty(ovBarMove, CVariant(1));
    EXPECT_EQ(summary.GetDates(), (BarDates{1, Many + 1}));
}
