/*
 * Builds small plans of bars and links, runs the scheduler from one bar and compares the result
 * code, the dates and the marks. Schedule returns 0 when all links could be met and the dates were
 * set, and a negative number when they couldn't, in which case the bars checked here keep their
 * dates. Several tests schedule twice, as a plan that is already in order must not drift. Others
 * put a calendar with days off into the chart first, because bars and delays may count working
 * days.
 */
#include <chrono>
#include <random>

#include "bars/bars_fixture.h"
#include "bars/scheduling/scheduler.h"
#include "platform/com/variant_text.h"

namespace {

struct SchedulingTest : BarsFixture {
    CLinksBars& links = plan.links;
    CScheduler& scheduler = plan.scheduler;

    // Each bar gets a new item, so tests that build several plans can use the same keys again.
    CItemBar& Bar(const wchar_t* key, DATE start, DATE end) { return AddBar(Add(), key, start, end); }
    // By default a link leads from the end of one bar, 2, to the start of the other, 0. AddLink
    // doesn't hand out the link, so it is looked up by its new key before its properties are set.
    CLinkBars& Link(CItemBar& from, CItemBar& to, double delay = 0, long fromEnd = 2, long toEnd = 0) {
        const std::wstring key = links.NewKey();
        links.AddLink(CVariant(key), from, to);
        CLinkBars& link = *links.FindLink(key);
        links.SetProperty(link, ovLinkPDMDelay, CVariant(delay));
        links.SetProperty(link, ovLinkStartPos, CVariant(fromEnd));
        links.SetProperty(link, ovLinkEndPos, CVariant(toEnd));
        return link;
    }
    int Schedule(CItemBar& bar) { return static_cast<int>(scheduler.Schedule(bar)); }
};

}  // namespace

TEST_F(SchedulingTest, BarsFollowAsEarlyAsTheirLeadersAllow) {
    CItemBar &a = Bar(L"a", 10, 13), &b = Bar(L"b", 11, 12), &c = Bar(L"c", 30, 32);
    Link(a, b);
    // b moves to the end of a, on 13, and ends on 14. Two days of delay bring c to 16, although it
    // stood much later, on 30: followers are pulled forward as well as pushed back.
    Link(b, c, 2);
    EXPECT_EQ(Schedule(a), 0);
    EXPECT_EQ(a.GetDates(), (BarDates{10, 13}));
    EXPECT_EQ(b.GetDates(), (BarDates{13, 14}));
    EXPECT_EQ(c.GetDates(), (BarDates{16, 18}));
}

TEST_F(SchedulingTest, TheScheduledBarKeepsItsPlaceOrThePlanStartsOrEndsOnADate) {
    struct {
        long type;
        DATE date;
        // With type 0 the scheduled bar b stays on 20, and a moves to end there. Type 1 starts the
        // plan on 40, so a takes 40 to 43 and b follows. Type 2 ends it on 40, so b takes 38 to 40
        // and a ends on 38.
        BarDates first, last;
    } const cases[] = {{0, 0, {17, 20}, {20, 22}}, {1, 40, {40, 43}, {43, 45}}, {2, 40, {35, 38}, {38, 40}}};
    for (const auto& [type, date, first, last] : cases) {
        CItemBar &a = Bar(L"a", 10, 13), &b = Bar(L"b", 20, 22);
        Link(a, b);
        scheduler.SetOption(ovPDMScheduleType, CVariant(type));
        scheduler.SetOption(ovPDMScheduleDate, CVariant::Date(date));
        EXPECT_EQ(Schedule(b), 0);
        EXPECT_EQ(a.GetDates(), first) << type;
        EXPECT_EQ(b.GetDates(), last) << type;
    }
}

TEST_F(SchedulingTest, ANegativeDelayBindsBothBars) {
    CItemBar &first = Bar(L"1", 7, 10), &second = Bar(L"2", 3, 5), &last = Bar(L"b", 0, 4);
    Link(first, last);
    // A delay of -2 is an exact distance, not just a lower bound. The first bar puts the last one
    // on 10, so this leader has to end on 12 and moves from 3 to 10.
    Link(second, last, -2);
    EXPECT_EQ(Schedule(first), 0);
    EXPECT_EQ(last.GetDates(), (BarDates{10, 14}));
    EXPECT_EQ(second.GetDates(), (BarDates{10, 12}));
}

TEST_F(SchedulingTest, StartsAndEndsAreTiedWithTheirDistance) {
    CItemBar &a = Bar(L"a", 10, 13), &b = Bar(L"b", 50, 51), &c = Bar(L"c", 60, 64);
    Link(a, b, 1, 0, 0);
    // Start to start with a day of delay puts b on 11 to 12. End to end then makes c end on 12
    // too, so it goes back from 60 to 8 and keeps its four days.
    Link(b, c, 0, 2, 2);
    EXPECT_EQ(Schedule(a), 0);
    EXPECT_EQ(b.GetDates(), (BarDates{11, 12}));
    EXPECT_EQ(c.GetDates(), (BarDates{8, 12}));

    // b would now have to end on 13 + 5 = 18 while its start is tied to 11, which its length of
    // one day rules out.
    Link(a, b, 5, 2, 2);
    EXPECT_EQ(Schedule(a), -2);
}

TEST_F(SchedulingTest, WhatCannotBeMetMovesNothingAndIsMarked) {
    CItemBar &a = Bar(L"a", 10, 13), &b = Bar(L"b", 11, 12), &c = Bar(L"c", 20, 21);
    // Together with the next link this closes a ring of a and b. Those two are marked with 0xFF; c
    // merely follows the ring and gets no mark.
    CLinkBars& ring = Link(b, a);
    Link(a, b);
    Link(b, c);
    scheduler.SetOption(ovPDMCallHasCycle, CVariant(true));
    EXPECT_EQ(Schedule(a), -1);
    EXPECT_EQ(scheduler.ColourOf(a), 0xFFu);
    EXPECT_EQ(scheduler.ColourOf(b), 0xFFu);
    EXPECT_EQ(scheduler.ColourOf(c), 0u);

    links.RemoveLink(ring);
    // a ends on 13, but b has to stay on 11. It is marked with another colour, and c behind it
    // doesn't move either.
    b.SetProperty(ovBarCanMove, No);
    EXPECT_EQ(Schedule(a), -3);
    EXPECT_EQ(scheduler.ColourOf(b), 0x7Fu);
    EXPECT_EQ(b.GetDates(), (BarDates{11, 12}));
    EXPECT_EQ(c.GetDates(), (BarDates{20, 21}));

    // A link from a bar to itself has a result of its own, and so has a bar without links, which
    // gives 2 and not a failure.
    Link(c, c);
    EXPECT_EQ(Schedule(a), -9);
    EXPECT_EQ(Schedule(Bar(L"alone", 1, 2)), 2);
}

TEST_F(SchedulingTest, LinksOfASummaryHoldForAllThatItSpans) {
    CItemBar &a = Bar(L"a", 10, 13), &summary = Bar(L"s", 0, 1), &b = Bar(L"b", 1, 2), &c = Bar(L"c", 4, 6);
    CItemBar& last = Bar(L"z", 0, 1);
    bars.Summaries().Define(summary, b);
    bars.Summaries().Define(summary, c);
    // The link leads to the summary, so its children move as one. The earliest goes from 1 to 13
    // and the other by the same 12 days, from 4 to 16, which keeps the gap between them. The
    // summary then spans 13 to 18, and what follows it starts on 18.
    Link(a, summary);
    Link(summary, last);
    EXPECT_EQ(Schedule(a), 0);
    EXPECT_EQ(b.GetDates(), (BarDates{13, 14}));
    EXPECT_EQ(c.GetDates(), (BarDates{16, 18}));
    EXPECT_EQ(summary.GetDates(), (BarDates{13, 18}));
    EXPECT_EQ(last.GetDates(), (BarDates{18, 19}));
}

TEST_F(SchedulingTest, LinksDecideOverThePlacesWithinASummary) {
    CItemBar &summary = Bar(L"s", 0, 1), &a = Bar(L"a", 7, 10), &b = Bar(L"b", 5, 8), &last = Bar(L"z", 0, 1);
    bars.Summaries().Define(summary, a);
    bars.Summaries().Define(summary, b);
    // The link within the summary moves b alone, from 5 to 10, so the children don't keep their
    // distance here. The summary ends with b on 13, and that is where the last bar starts.
    Link(a, b);
    Link(summary, last);
    EXPECT_EQ(Schedule(a), 0);
    EXPECT_EQ(a.GetDates(), (BarDates{7, 10}));
    EXPECT_EQ(b.GetDates(), (BarDates{10, 13}));
    EXPECT_EQ(last.GetDates(), (BarDates{13, 14}));
}

// A leads B, which leads C, while the ends of two of them are tied.
TEST_F(SchedulingTest, LinksThatContradictATieEndAndMoveNothing) {
    for (const long end : {0, 2}) {
        for (const bool isFar : {false, true}) {
            CItemBar &a = Bar(L"a", 5, 8), &b = Bar(L"b", 5, 7), &c = Bar(L"c", 5, 7);
            Link(a, b);
            Link(b, c);
            // With starts tied, the follower would have to start on 5 with a, though it can't
            // start before a ends on 8; tied ends fail in the same way. The result is -3 when the
            // tie joins neighbours and -1 when b lies between the tied bars.
            Link(a, isFar ? c : b, 0, end, end);
            EXPECT_EQ(Schedule(a), isFar ? -1 : -3) << end;
            EXPECT_EQ(b.GetDates(), (BarDates{5, 7}));
        }
    }
}

TEST_F(SchedulingTest, TiesIntoTimeOffHoldAfterIt) {
    WeekWithASunday week;
    chart.time = &week;
    CItemBar &a = Bar(L"a", 1, 3), &b = Bar(L"b", 1, 2);
    for (CItemBar* bar : {&a, &b}) bar->SetProperty(ovBarKeepWorkingCount, Yes);
    // Five days after the start of a is day 6, the day off in this calendar. b counts working
    // days, so it starts on 7.
    Link(a, b, 5, 0, 0);
    EXPECT_EQ(Schedule(a), 0);
    EXPECT_EQ(a.GetDates(), (BarDates{1, 3}));
    EXPECT_EQ(b.GetDates(), (BarDates{7, 8}));
}

TEST_F(SchedulingTest, WorkOnAWeekendStaysThereOrTakesAsManyDaysElsewhere) {
    WeekWithASunday week;
    week.daysOff = 2;
    chart.time = &week;
    CItemBar &a = Bar(L"a", 2, 5), &move = Bar(L"b", 5, 7);
    for (CItemBar* bar : {&a, &move}) bar->SetProperty(ovBarKeepWorkingCount, Yes);
    Link(a, move, 0, 2, 2);
    EXPECT_EQ(Schedule(move), 0);
    // Days 5 and 6 are the weekend, so this bar holds no working day at all. It is the scheduled
    // one and stays. When it has to end with a on 11, it takes two days there, as many as it had,
    // and doesn't shrink to nothing.
    EXPECT_EQ(move.GetDates(), (BarDates{5, 7}));
    a.PutDates({8, 11});
    for (int time = 0; time < 2; time++) {
        EXPECT_EQ(Schedule(a), 0);
        EXPECT_EQ(move.GetDates(), (BarDates{9, 11}));
    }
}

// Tasks that count working days and others, linked from an end to a start or from start to start.
TEST_F(SchedulingTest, AnyPlanHoldsOverWeekendsAndStaysWhenItIsScheduledAgain) {
    static WeekWithASunday week;  // the fixture outlives the test
    week.daysOff = 2;
    chart.time = &week;
    // The fixed seed gives the same plans in each run, so the number of a round that fails leads
    // to the same plan again.
    std::mt19937 random(1);
    for (int round = 0; round < 300; round++) {
        std::vector<CItemBar*> tasks;
        for (int i = 0; i < 3; i++) {
            // 700 is a multiple of 7 and so the first day of a week. Adding 0 to 4 days stays
            // clear of the weekend on days 5 and 6.
            const DATE start = 700 + 7 * (random() % 3) + random() % 5;  // on a day of work
            const double days = 1 + random() % 4;
            const bool keepsWork = random() % 2;
            // A bar that keeps its work gets its end from the calendar: three days from 704 reach
            // over the weekend to 709. For others the days are simply added.
            const auto end = keepsWork ? week.Add(item, start, days) : start + days;
            tasks.push_back(&Bar(std::to_wstring(i).c_str(), start, *end));
            tasks.back()->SetProperty(ovBarKeepWorkingCount, CVariant(keepsWork));
        }
        const double delay = random() % 5;
        Link(*tasks[0], *tasks[1], delay, 0, 0);
        Link(*tasks[1], *tasks[2]);
        CItemBar& scheduled = *tasks[random() % 3];

        const auto datesOfAll = [&] {
            return std::vector{tasks[0]->GetDates(), tasks[1]->GetDates(), tasks[2]->GetDates()};
        };
        // The start is met exactly, or, for a bar that counts working days, moved across time off.
        // Asked for 705, such a bar may start on 707, as no working time lies between.
        const auto holds = [&](DATE asked, CItemBar& follower) {
            const DATE start = follower.GetDates().start;
            return start == asked || (follower.KeepsWorkingCount() && week.Between(item, InOrder(asked, start)) == 0);
        };
        ASSERT_EQ(Schedule(scheduled), 0) << round;
        const std::vector<BarDates> found = datesOfAll();
        EXPECT_TRUE(holds(found[0].start + delay, *tasks[1])) << round << ": " << found[0] << ", " << found[1];
        EXPECT_GE(found[2].start, found[1].end) << round;
        // This limit lies far before the plan. It must not change the result, even though the
        // scheduler now has limits to look at.
        for (CItemBar* task : tasks) task->SetProperty(ovBarMinStart, CVariant::Date(1));  // which is no matter
        EXPECT_EQ(Schedule(scheduled), 0) << round;
        EXPECT_EQ(datesOfAll(), found) << round;
    }
}

TEST_F(SchedulingTest, BarsThatNothingLeadsStayWhenThePlanIsScheduledAgain) {
    CItemBar &a = Bar(L"a", 9, 13), &free = Bar(L"b", 13, 19), &tied = Bar(L"c", 6, 8), &last = Bar(L"d", 2, 7);
    Link(a, tied, 0, 0, 0);
    Link(a, last);
    Link(free, last);
    EXPECT_EQ(Schedule(a), 0);
    // Nothing leads this bar, but it leads the last one, so the first run may place it. The test
    // asks for no certain dates, just that the second run finds the same ones.
    const BarDates found = free.GetDates();
    EXPECT_EQ(Schedule(a), 0);
    EXPECT_EQ(free.GetDates(), found);
}

TEST_F(SchedulingTest, WorkingDaysOfADelayAloneLeaveThePlanWhereItIsWhenItIsScheduledAgain) {
    WeekWithASunday week;
    week.daysOff = 2;
    chart.time = &week;
    CItemBar &a = Bar(L"a", 700, 705), &b = Bar(L"b", 702, 703), &last = Bar(L"c", 704, 706);
    Link(a, last);
    // Here the delay counts in working days while the bars themselves don't. The last bar goes
    // from 704 to the end of a on 705, and the second run has to leave both where they are.
    links.SetProperty(Link(b, last, 0, 2, 2), ovLinkPDMWorkingDelay, CVariant(-1L));
    for (int time = 0; time < 2; time++) {
        EXPECT_EQ(Schedule(last), 0);
        EXPECT_EQ(a.GetDates(), (BarDates{700, 705}));
        EXPECT_EQ(last.GetDates(), (BarDates{705, 707}));
    }
}

TEST_F(SchedulingTest, AMilestoneKeepsItsDeadlineBeforeADayOff) {
    WeekWithASunday week;
    chart.time = &week;
    CItemBar &work = Bar(L"a", 8, 14), &done = Bar(L"b", 10, 10);
    done.SetProperty(ovBarKeepWorkingCount, Yes);
    done.SetProperty(ovBarMaxEnd, CVariant::Date(13));
    Link(work, done);
    // The work ends on 14, so the milestone would have to go past its latest end, 13.
    EXPECT_LT(Schedule(work), 0);
    bars.Changes().SetDates(work, {8, 13});
    EXPECT_EQ(Schedule(work), 0);
    // Day 13 is off, but a bar without length needs no working time. It stays at the beginning of
    // that day; moving it to 14 would break the limit.
    EXPECT_EQ(done.GetDates(), (BarDates{13, 13}));
}

TEST_F(SchedulingTest, APlanEndsOnTheDateOverAWeekend) {
    WeekWithASunday week;
    week.daysOff = 2;
    chart.time = &week;
    CItemBar &work = Bar(L"a", 22, 25), &rest = Bar(L"b", 14, 18);
    work.SetProperty(ovBarKeepWorkingCount, Yes);
    Link(work, rest);
    scheduler.SetOption(ovPDMScheduleType, CVariant(2L));
    scheduler.SetOption(ovPDMScheduleDate, CVariant::Date(19));
    EXPECT_EQ(Schedule(rest), 0);
    // The second bar takes its four days back from 19 and starts on 15. The first has to end there
    // with three working days: 14, 11 and 10, as 12 and 13 are a weekend.
    EXPECT_EQ(work.GetDates(), (BarDates{10, 15}));
    EXPECT_EQ(rest.GetDates(), (BarDates{15, 19}));
}

TEST_F(SchedulingTest, WhatIsLinkedEndsOnTheDateOrNothingMoves) {
    CItemBar &phase = Bar(L"p", 0, 1), &a = Bar(L"a", 10, 12), &b = Bar(L"b", 12, 14), &free = Bar(L"x", 20, 22);
    for (CItemBar* task : {&a, &b, &free}) bars.Summaries().Define(phase, *task);
    Link(a, b);
    scheduler.SetOption(ovPDMScheduleType, CVariant(2L));
    scheduler.SetOption(ovPDMScheduleDate, CVariant::Date(16));
    // Starting from a linked bar or from the phase around it gives the same plan. The third child
    // has no link, so it neither moves nor counts for the end of the plan, though it lies after
    // 16.
    for (CItemBar* scheduled : {&b, &phase}) {
        EXPECT_EQ(Schedule(*scheduled), 0);
        EXPECT_EQ(a.GetDates(), (BarDates{12, 14}));
        EXPECT_EQ(b.GetDates(), (BarDates{14, 16}));
        EXPECT_EQ(free.GetDates(), (BarDates{20, 22}));
    }

    // The limit of the first keeps the second too late.
    a.SetProperty(ovBarMinStart, CVariant::Date(12));
    // To end on 15, b would start on 13 and a on 11, a day before its limit. The run is refused as
    // a whole, and both bars are marked.
    scheduler.SetOption(ovPDMScheduleDate, CVariant::Date(15));
    EXPECT_EQ(Schedule(b), -3);
    EXPECT_EQ(b.GetDates(), (BarDates{14, 16}));
    EXPECT_EQ(scheduler.ColourOf(a), 0x7Fu);
    EXPECT_EQ(scheduler.ColourOf(b), 0x7Fu);
}

TEST_F(SchedulingTest, WhatIsTiedToALinkedBarGoesAlongIfItMay) {
    CItemBar &a = Bar(L"a", 10, 12), &b = Bar(L"b", 18, 20), &tied = Bar(L"c", 20, 22), &held = Bar(L"d", 21, 22);
    Link(a, b);
    for (CItemBar* bar : {&tied, &held}) {
        // The tie is no link, yet it takes part: b moves from 18 to 12, and the tied bar goes the
        // same 6 days from 20 to 14. The one that can't move stays behind and doesn't make the run
        // fail.
        bars.Groups().GroupBars(b, false, *bar, true, ovPreserveBarLength, CVariant());
    }
    held.SetProperty(ovBarCanMove, No);
    EXPECT_EQ(Schedule(a), 0);
    EXPECT_EQ(b.GetDates(), (BarDates{12, 14}));
    EXPECT_EQ(tied.GetDates(), (BarDates{14, 16}));
    EXPECT_EQ(held.GetDates(), (BarDates{21, 22}));
}

TEST_F(SchedulingTest, WhatIsTiedToALinkedBarGoesAlongWithinAPhaseToo) {
    CItemBar &a = Bar(L"a", 2, 6), &b = Bar(L"b", 4, 8), &tied = Bar(L"c", 3, 9), &phase = Bar(L"d", 3, 9);
    Link(a, b);
    for (CItemBar* bar : {&b, &tied}) bars.Summaries().Define(phase, *bar);
    bars.Groups().GroupBars(b, true, tied, true, ovPreserveBarLength, CVariant());
    EXPECT_EQ(Schedule(a), 0);
    // b moves from 4 to 6, after the end of a. The tied bar goes the same two days, from 3 to 5,
    // and the phase grows around both.
    EXPECT_EQ(tied.GetDates(), (BarDates{5, 11}));
    EXPECT_EQ(phase.GetDates(), (BarDates{5, 11}));
}

// Without a limit, the leader would go before the bar that is scheduled.
TEST_F(SchedulingTest, ALimitThatHoldsAnywayRefusesNothing) {
    CItemBar &leader = Bar(L"a", 16, 19), &bar = Bar(L"b", 9, 12);
    Link(leader, bar);
    leader.SetProperty(ovBarMinStart, CVariant::Date(1));
    // The scheduled bar stays on 9, so its leader goes back to 6, which is well after the limit of
    // 1.
    EXPECT_EQ(Schedule(bar), 0);
    EXPECT_EQ(leader.GetDates(), (BarDates{6, 9}));
}

// Days off don't let the leader end just where the negative delay wants it.
TEST_F(SchedulingTest, TheScheduledBarStaysThoughDaysOffKeepItsLeaderAway) {
    WeekWithASunday week;
    chart.time = &week;
    CItemBar &leader = Bar(L"a", 8, 9), &bar = Bar(L"b", 4, 5), &tied = Bar(L"c", 5, 6), &last = Bar(L"d", 4, 5);
    for (CItemBar* each : {&leader, &last}) each->SetProperty(ovBarKeepWorkingCount, Yes);
    Link(leader, bar, -3);
    Link(bar, tied, 0, 0, 0);
    Link(tied, last, -1);
    EXPECT_EQ(Schedule(bar), 0);
    // To end exactly 3 days after the bar's start on 4, the leader would have to take day 6, which
    // is off. It takes day 5 instead, and the scheduled bar must not follow it to 3. The other two
    // then line up with the bar: the tied one starts on 4 too, and the last a day before that one
    // ends.
    EXPECT_EQ(leader.GetDates(), (BarDates{5, 6}));
    EXPECT_EQ(bar.GetDates(), (BarDates{4, 5}));
    EXPECT_EQ(tied.GetDates(), (BarDates{4, 5}));
    EXPECT_EQ(last.GetDates(), (BarDates{4, 5}));
}

TEST_F(SchedulingTest, TheLongestChainWithTheFewestLinksIsCritical) {
    CItemBar &a = Bar(L"a", 10, 11), &b = Bar(L"b", 0, 5), &c = Bar(L"c", 0, 2), &d = Bar(L"d", 0, 1);
    Link(a, b);
    Link(a, c);
    // The way through b takes five days and the one through c two, so b decides when d can start.
    // Links on the longer way get the critical colour and the others the one for links off the
    // path.
    CLinkBars& critical = Link(b, d);
    CLinkBars& other = Link(c, d);
    scheduler.SetOption(ovPDMCriticalPathBarColor, CVariant(1L));
    scheduler.SetOption(ovPDMCriticalPathLinkColor, CVariant(2L));
    scheduler.SetOption(ovPDMCriticalPathOffLinkColor, CVariant(3L));
    EXPECT_EQ(Schedule(a), 0);
    for (const CItemBar* bar : {&a, &b, &d}) EXPECT_TRUE(scheduler.IsOnCriticalPath(*bar));
    EXPECT_FALSE(scheduler.IsOnCriticalPath(c));
    EXPECT_EQ(scheduler.ColourOf(critical), 2u);
    EXPECT_EQ(scheduler.ColourOf(other), 3u);
}

// Up to c, the way through b is shorter by a Sunday that nobody works on; d makes that so for the other way too.
TEST_F(SchedulingTest, AChainMayBecomeTheLongestByWhatFollows) {
    WeekWithASunday week;
    chart.time = &week;
    CItemBar &a = Bar(L"a", 0, 1), &b = Bar(L"b", 1, 2), &c = Bar(L"c", 7, 8), &d = Bar(L"d", 8, 9);
    for (CItemBar* bar : {&b, &d}) bar->SetProperty(ovBarKeepWorkingCount, Yes);
    Link(a, b);
    Link(b, c, 5);
    Link(a, c);
    Link(c, d);
    scheduler.SetOption(ovPDMCriticalPathBarColor, CVariant(1L));
    scheduler.SetOption(ovPDMCriticalPathLenMethod, CVariant(1L));
    EXPECT_EQ(Schedule(a), 0);
    // A search that kept only the longest way up to c would lose b, which belongs to a longest
    // chain once d is counted.
    for (const CItemBar* bar : {&a, &b, &c, &d}) EXPECT_TRUE(scheduler.IsOnCriticalPath(*bar));
}

// Diamonds have more paths than anybody can count; rings of many bars go round and round.
TEST_F(SchedulingTest, LargePlansEndInTime) {
    scheduler.SetOption(ovPDMCriticalPathBarColor, CVariant(1L));
    CItemBar* last = &Bar(L"0", 0, 1);
    CItemBar& first = *last;
    // Each diamond doubles the number of paths, which makes 2 to the power of 40 of them, so the
    // critical path can't be found by trying them one by one. The longer side takes two days and
    // the end one, so 40 diamonds bring the last bar to 40 * 3 = 120.
    for (int i = 0; i < 40; i++) {
        CItemBar &left = Bar(L"l", 0, 1), &right = Bar(L"r", 0, 2), &end = Bar(L"e", 0, 1);
        for (CItemBar* side : {&left, &right}) {
            // The underscore keeps the link into a side apart from the link out of it; with equal
            // keys, the second call would move the first link.
            links.AddLink(CVariant(side->GetKey() + std::to_wstring(i)), *last, *side);
            links.AddLink(CVariant(side->GetKey() + L"_" + std::to_wstring(i)), *side, end);
        }
        last = &end;
    }
    EXPECT_EQ(Schedule(first), 0);
    EXPECT_EQ(last->GetDates(), (BarDates{120, 121}));

    const auto begun = std::chrono::steady_clock::now();
    CItemBar* phases[] = {&Bar(L"1", 0, 1), &Bar(L"2", 0, 1)};
    for (CItemBar* phase : phases) {
        // One link between two phases of 5000 children each stands for 25 million pairs, too many
        // to spell out one by one.
        for (int i = 0; i < 5000; i++) bars.Summaries().Define(*phase, Bar(L"p", 0, 1));
    }
    links.AddLink(CVariant(L"phases"), *phases[0], *phases[1]);
    EXPECT_EQ(Schedule(*phases[0]), 0);
    EXPECT_EQ(phases[1]->GetDates(), (BarDates{1, 2}));
    // The chain goes on from the last diamond, so the ring that closes below runs through all of
    // these bars. That also tests how deep a walk along the links can go.
    for (int i = 0; i < 20000; i++) {
        CItemBar& next = Bar(L"n", 0, 1);
        links.AddLink(CVariant(L"c" + std::to_wstring(i)), *last, next);
        last = &next;
    }
    EXPECT_EQ(Schedule(first), 0);
    links.AddLink(CVariant(L"ring"), *last, first);
    EXPECT_EQ(Schedule(first), -1);
    // The limit covers the phases, the chain and the ring, including the time to build them; the
    // clock starts after the diamonds.
    EXPECT_LT(std::chrono::steady_clock::now() - begun, std::chrono::seconds(20));
}
