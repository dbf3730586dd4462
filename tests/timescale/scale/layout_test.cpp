/*
 * Checks the layout of a time scale against pixels and dates worked out by hand, with time that is
 * hidden, narrowed or magnified. A Scale is its own host, so a test builds one from its levels,
 * alters it and reads Layout() from a single object. Settings are written as plain fields, which
 * is why Changed() usually stands between a write and the next look at the layout.
 */
#include <gtest/gtest.h>

#include <climits>

#include "timescale/scale/scale_host.h"

namespace {

constexpr DATE Monday = 40546;  // 3 January 2011

// The host comes first among the bases, so it is constructed before the levels receive a reference
// to it. By default 180 pixels at 18 per unit show ten base units.
struct Scale : FakeScaleHost, CViewTimeScaleLevels {
    explicit Scale(std::vector<UnitStep> levels, DATE first = Monday, int width = 180)
        : CViewTimeScaleLevels(static_cast<ITimeScaleHost&>(*this)) {
        SetLevelCount(static_cast<long>(levels.size()));
        for (size_t i = 0; i < levels.size(); ++i) GetLevel(static_cast<long>(i))->step = levels[i];
        settings.unitWidth = 18;
        Changed();
        SetSize(width, 18);
        SetFirstVisibleDate(first);
    }
    // Where the units of a level begin, and the end of the last one.
    std::vector<int> EdgesOf(int level) {
        std::vector<int> edges;
        for (const ScaleUnit& unit : Layout().levels[level].units) edges.push_back(unit.x);
        return edges;
    }
    std::vector<DATE> StartsOf(int level) {
        std::vector<DATE> starts;
        for (const ScaleUnit& unit : Layout().levels[level].units) starts.push_back(unit.start);
        return starts;
    }
};

using Edges = std::vector<int>;
using Dates = std::vector<DATE>;

TEST(ScaleLayout, LeadsFromDatesToPixelsAndBack) {
    Scale scale({{ovDay, 1}});
    const ScaleLayout& layout = scale.Layout();
    EXPECT_EQ(layout.DateToX(Monday - 0.5).side, DateSide::Before);
    EXPECT_EQ(layout.DateToX(Monday).x, 0);
    EXPECT_EQ(layout.DateToX(Monday + 1).x, 18);
    EXPECT_EQ(layout.DateToX(Monday + 1 + 1 / 3.0).x, 24);
    // The end of the tenth day still counts as inside and has an x, but pixel 180 has no date and
    // gives 0. Pixels inside a unit lead back to its start: 17 gives Monday.
    EXPECT_EQ(layout.DateToX(Monday + 10).side, DateSide::Inside);
    EXPECT_EQ(layout.DateToX(Monday + 10).x, 180);
    EXPECT_EQ(layout.DateToX(Monday + 10.001).side, DateSide::After);

    EXPECT_EQ(layout.XToDate(-1), 0);
    EXPECT_EQ(layout.XToDate(17), Monday);
    EXPECT_EQ(layout.XToDate(18), Monday + 1);
    EXPECT_EQ(layout.XToDate(180), 0);
}

TEST(ScaleLayout, PutsTheBoundariesOfLevelsOnThoseOfTheBase) {
    Scale scale({{ovMonth, 1}, {ovWeek, 1}, {ovDay, 1}}, Monday + 25);  // 28 January, a Friday
    // January began 27 days before the first visible day, hence the negative edge, and February
    // begins four days after it. The last week's edge is held to 180, where the days end, although
    // its date runs on to Monday + 41.
    EXPECT_EQ(scale.EdgesOf(0), (Edges{-27 * 18, 4 * 18, 180}));
    EXPECT_EQ(scale.EdgesOf(1), (Edges{-5 * 18, 2 * 18, 9 * 18, 180}));
    EXPECT_EQ(scale.StartsOf(1), (Dates{Monday + 20, Monday + 27, Monday + 34, Monday + 41}));
}

// Months begin within weeks.
TEST(ScaleLayout, DividesBaseUnitsInProportion) {
    Scale scale({{ovMonth, 1}, {ovWeek, 1}}, Monday + 20);  // Sunday, 23 January
    // 1 February is the third day of the second week, so two sevenths of that week have passed: 18
    // + 36 / 7 = 23 in whole pixels.
    EXPECT_EQ(scale.EdgesOf(0)[1], 18 + 18 * 2 / 7);
}

TEST(ScaleLayout, MeasuresByTheFinestUnitWithTheSmallestCount) {
    // Among equal units the smallest count wins, and among equal counts the first level. Without
    // levels there is no base, which is told by -1.
    EXPECT_EQ(Scale({{ovDay, 7}, {ovDay, 1}, {ovDay, 1}}).Layout().base, 1);
    EXPECT_EQ(Scale({{ovHour, 1}, {ovDay, 1}}).Layout().base, 0);
    EXPECT_EQ(Scale({{static_cast<UnitEnum>(5), 1}, {ovDay, 1}}).Layout().base, 1);
    EXPECT_EQ(Scale({}).Layout().base, -1);
}

TEST(ScaleLayout, GroupsDaysByMultiplesOfTheirCount) {
    Scale scale({{ovDay, 7}, {ovDay, 1}});
    // Groups are counted from date 0, not from the first visible date: 40546 % 7 is 2, so the
    // group began two days before Monday, at -36.
    const double passed = 40546 % 7;
    EXPECT_EQ(scale.StartsOf(0)[0], Monday - passed);
    EXPECT_EQ(scale.EdgesOf(0)[0], -passed * 18);
}

TEST(ScaleLayout, LeavesOutHiddenDays) {
    Scale scale({{ovWeek, 1}, {ovDay, 1}}, Monday + 4);
    scale.shown.showUnits = scale.shown.showDates = false;
    scale.Changed();
    const ScaleLayout& layout = scale.Layout();
    // Friday takes pixels 0 to 17 and Monday follows at 18. The hidden weekend has no width, so
    // the week that begins on its Sunday also has its edge at 18.
    EXPECT_EQ(layout.XToDate(18), Monday + 7);
    EXPECT_EQ(layout.DateToX(Monday + 6.5).x, 18);  // Sunday noon is where Friday ends
    EXPECT_EQ(scale.EdgesOf(0)[1], 18);
    scale.SetFirstVisibleDate(Monday + 5);
    EXPECT_EQ(scale.GetFirstVisibleDate(), Monday + 7);
}

TEST(ScaleLayout, GivesNonworkingTimeAWidthOfItsOwn) {
    Scale scale({{ovDay, 1}}, Monday + 4, 60);
    scale.settings.unitWidthNonworking = 5;
    scale.Changed();
    EXPECT_EQ(scale.EdgesOf(0), (Edges{0, 18, 23, 28, 46, 64}));
    scale.settings.unitWidthNonworking = -5;
    scale.Changed();
    // A negative width draws a run of nonworking days together into one unit of 5 pixels, and
    // stepping crosses the weekend as one unit too.
    EXPECT_EQ(scale.EdgesOf(0), (Edges{0, 18, 23, 41, 59, 77}));
    EXPECT_EQ(scale.StepUnits(Monday + 5, 1), Monday + 7);
    EXPECT_EQ(scale.StepUnits(Monday + 7, -1), Monday + 5);
}

TEST(ScaleLayout, BeginsGroupsOfHoursAnewEachMorning) {
    constexpr double Hour = 1 / 24.0;
    Scale scale({{ovDay, 1}, {ovHour, 3}}, Monday + 8 * Hour);
    scale.nonworking.SetHours(0xFFFFFF & ~(0x1FF << 8));  // people work from 8 to 17
    scale.shown.showUnits = false;
    scale.Changed();
    // With the nights hidden, groups start at 8, 11 and 14, and the fourth at 8 on the next day:
    // each morning restarts the count.
    EXPECT_TRUE(DatesNear(scale.Layout().XToDate(2 * 18), Monday + 14 * Hour));
    EXPECT_TRUE(DatesNear(scale.Layout().XToDate(3 * 18), Monday + 1 + 8 * Hour));
    EXPECT_TRUE(DatesNear(scale.StepUnits(Monday + 1 + 8 * Hour, -1), Monday + 14 * Hour));
}

TEST(ScaleLayout, MagnifiesSingleUnits) {
    Scale scale({{ovDay, 1}});
    scale.zooms.allowInsideZoom = true;
    scale.AddInsideZoom(Monday + 1)->width = 48;
    scale.Changed();
    const ScaleLayout& layout = scale.Layout();
    // Tuesday is 48 pixels wide, so 8 hours take 48 / 3 = 16 of them. Pixel 17 would be 8:30 and
    // is taken back to 8:00.
    EXPECT_EQ(layout.DateToX(Monday + 1 + 8 / 24.0).x, 18 + 16);
    EXPECT_EQ(layout.DateToX(Monday + 2).x, 18 + 48);
    EXPECT_TRUE(DatesNear(layout.XToDate(18 + 17), Monday + 1 + 8 / 24.0));
    EXPECT_EQ(layout.UnitAt(18 + 17)->start, Monday + 1);
    scale.zooms.allowInsideZoom = false;
    scale.Changed();
    EXPECT_EQ(scale.Layout().DateToX(Monday + 2).x, 36);
}

TEST(ScaleLayout, ShowsTheHoursOfEarlierCenturies) {
    // Dates before 30 December 1899 are negative, yet their fraction still counts forwards through
    // the day: -1.25 is six in the morning of the 29th. Plain addition of hours would go
    // backwards, hence AddUnits().
    const DATE noon = *DateFromParts(1815, 6, 18, 12);
    Scale scale({{ovDay, 1}, {ovHour, 1}}, noon);
    EXPECT_EQ(scale.Layout().DateToX(AddUnits(noon, ovHour, 3)).x, 3 * 18);
    EXPECT_TRUE(DatesNear(scale.Layout().XToDate(3 * 18), AddUnits(noon, ovHour, 3)));
    EXPECT_EQ(scale.EdgesOf(0)[0], -12 * 18);
}

// What nobody can count has to come to an end.
TEST(ScaleLayout, EndsWhateverItIsAsked) {
    // No expectation follows here or for the extreme widths below: what is tested is that Layout()
    // returns at all.
    Scale all({{ovYear, 1}, {ovDay, 1}});
    all.nonworking.Add(CVariant(L"1"));
    all.shown.showUnits = all.shown.showDates = false;
    all.Changed();
    all.Layout();

    Scale last({{ovDay, 1}}, LatestDate);
    EXPECT_EQ(last.Layout().DateToX(Monday).side, DateSide::Before);

    Scale dense({{ovMinute, 1}, {ovSecond, 86400 * 365}});
    EXPECT_EQ(dense.Layout().base, 1);

    Scale wide({{ovWeek, 1}, {ovDay, 1}});
    for (const long width : {LONG_MIN, -1L, LONG_MAX}) {
        wide.settings.unitWidth = wide.settings.unitWidthNonworking = width;
        wide.Changed();
        wide.Layout();
    }

    Scale zoomed({{ovYear, 1}});
    zoomed.zooms.allowInsideZoom = true;
    zoomed.zooms.defaultFormat->step = {ovSecond, 1};
    zoomed.AddInsideZoom(zoomed.GetFirstVisibleDate());
    EXPECT_EQ(zoomed.Layout().magnified[0].inside.Count(), 365 * 86400);
}

TEST(InsideUnits, LeaveOutHiddenHours) {
    CNonworkingTime nonworking;
    nonworking.SetDays(0);
    nonworking.SetHours(0xFFFFFF & ~(0x1FF << 8));  // people work from 8 to 17
    CShownTime shown(nonworking);
    shown.showUnits = false;
    const CInsideUnits hours(Monday, Monday + 2, {ovHour, 3}, shown);
    // These units are counted from midnight, unlike the scale's own groups, which start at 8. A
    // hidden time such as 21:36 gets position 3, where the next day's units begin.
    ASSERT_EQ(hours.Count(), 6);  // 9, 12, 15 on both days
    EXPECT_TRUE(DatesNear(hours.StartOf(3), Monday + 1 + 9 / 24.0));
    EXPECT_DOUBLE_EQ(hours.PositionOf(Monday + 0.9), 3);
}

TEST(InsideUnits, CountAnyUnitsBetweenTwoDates) {
    const CNonworkingTime nonworking;
    const CShownTime shown(nonworking);
    const DATE january = *DateFromParts(2011, 1, 1), march = *DateFromParts(2011, 3, 1);
    // A unit that has only begun counts too, so one more day makes three months. Thirds begin on
    // the 1st, 11th and 21st; pairs of them start on 1 January, 21 January and 11 February.
    EXPECT_EQ(CInsideUnits(january, march, {ovMonth, 1}, shown).Count(), 2);
    EXPECT_EQ(CInsideUnits(january, march + 1, {ovMonth, 1}, shown).Count(), 3);
    EXPECT_EQ(CInsideUnits(january, march, {ovThirdMonth, 1}, shown).Count(), 6);
    EXPECT_EQ(CInsideUnits(january, march, {ovThirdMonth, 2}, shown).StartOf(2), *DateFromParts(2011, 2, 11));
    EXPECT_EQ(CInsideUnits(EarliestDate, LatestDate, {ovThirdMonth, 1}, shown).Count(), 9900 * 36);
}

TEST(TimeScale, LetsTheMousePullTheEdgesOfUnits) {
    Scale scale({{ovDay, 1}});
    EXPECT_EQ(scale.UnitToResizeAt(18), std::nullopt);
    scale.zooms.allowInsideZoom = true;
    EXPECT_EQ(scale.UnitToResizeAt(15), std::nullopt);
    EXPECT_EQ(scale.UnitToResizeAt(16), 0u);
    EXPECT_EQ(scale.UnitToResizeAt(19), 0u);
    const auto zoom = scale.AddInsideZoom(Monday + 1);
    zoom->width = 0;
    scale.Changed();
    // Tuesday has no width now, so two edges lie on 18. Up to there the earlier unit is taken and
    // past it the later one, so that an empty unit can be pulled open again.
    EXPECT_EQ(scale.UnitToResizeAt(18), 0u);
    EXPECT_EQ(scale.UnitToResizeAt(19), 1u);
    zoom->allowResize = false;
    EXPECT_EQ(scale.UnitToResizeAt(19), 0u);
}

TEST(TimeScale, FitsARangeIntoTheChart) {
    // The end of the range gets a unit of its own: seven days need eight units, 1000 / 8 = 125,
    // and a year touches 37 thirds of months, 1000 / 37 = 27. With at least 12 pixels per unit, 83
    // 1/3 units fit, which takes 24 years each to reach 2000 years.
    const struct {
        DATE days;
        long smallest;
        UnitStep step;
        long unitWidth;
    } cases[] = {
        {365, 2, {ovThirdMonth, 1}, 27}, {7, 12, {ovDay, 1}, 125},          {0.5, 12, {ovHour, 1}, 18},
        {-7, 12, {ovDay, 1}, 125},       {730000, 12, {ovYear, 24}, 12},
    };
    for (const auto& each : cases) {
        Scale scale({{ovMonth, 1}, {ovWeek, 1}, {ovDay, 1}}, Monday, 1000);
        for (const UnitEnum unit : {ovHalfYear, ovQuarterYear, ovThirdMonth}) scale.calendar.SetLabel(unit, L"<%m%>");
        scale.settings.minUnitWidth = each.smallest;
        scale.Zoom(Monday, Monday + each.days);
        EXPECT_EQ(scale.GetBaseStep(), each.step) << each.days;
        EXPECT_EQ(scale.settings.unitWidth, each.unitWidth) << each.days;
        EXPECT_EQ(scale.Layout().DateToX(std::max(Monday, Monday + each.days)).side, DateSide::Inside) << each.days;
    }
    Scale morning({{ovDay, 1}});
    morning.Zoom(Monday + 8 / 24.0, Monday + 10 / 24.0);
    EXPECT_TRUE(DatesNear(morning.GetFirstVisibleDate(), Monday + 8 / 24.0));
}

TEST(TimeScale, PutsLabelledUnitsAboveEachOther) {
    Scale scale({{ovDay, 1}, {ovDay, 1}, {ovDay, 1}});
    scale.SetUnitScale(ovDay);
    const auto units = [&] {
        return std::vector{scale.GetLevel(0)->step.unit, scale.GetLevel(1)->step.unit, scale.GetLevel(2)->step.unit};
    };
    EXPECT_EQ(units(), (std::vector{ovMonth, ovWeek, ovDay}));
    scale.SetUnitScale(static_cast<UnitEnum>(3));
    EXPECT_EQ(units(), (std::vector{ovMonth, ovWeek, ovDay}));
}

TEST(TimeScale, TellsOfAnotherFirstDateOnce) {
    Scale scale({{ovMonth, 1}, {ovDay, 1}});
    scale.GetFirstVisibleDate();
    scale.firstDateChanges = 0;
    scale.SetFirstVisibleDate(Monday + 7);
    EXPECT_EQ(scale.firstDateChanges, 1);
    scale.SetFirstVisibleDate(Monday + 7);
    EXPECT_EQ(scale.firstDateChanges, 1);
}

TEST(TimeScale, IsLaidOutAsItStandsAfterWhatHandlersChange) {
    Scale scale({{ovMonth, 1}, {ovWeek, 1}, {ovDay, 1}});
    scale.GetFirstVisibleDate();
    // The handler removes a level and changes another while a change is being worked out, and
    // alternates so that the first date may move again with each call. The layout must match the
    // two levels that are left.
    scale.onFirstDate = [&] {
        scale.SetLevelCount(2);
        scale.GetLevel(1)->step.unit = scale.firstDateChanges % 2 ? ovMonth : ovYear;
        scale.Changed();
    };
    scale.GetLevel(2)->step.unit = ovWeek;  // which begins a day earlier
    scale.Changed();
    EXPECT_EQ(scale.Layout().levels.size(), 2u);
    EXPECT_EQ(scale.Layout().bands.size(), 2u);
}

TEST(LevelBands, GiveAMagnifiedBaseTheRoomOfTwo) {
    const auto heights = [](int count, int base, bool isDouble) {
        std::vector<std::pair<int, int>> bands;
        for (const LevelBand& band : StackLevels(count, base, 18, isDouble)) bands.emplace_back(band.level, band.height);
        return bands;
    };
    using Bands = std::vector<std::pair<int, int>>;
    // A doubled base takes its extra 18 pixels from a level that is left out: level 0, or level 1
    // when the base is level 0 itself. A lone level has nothing to take and stays at 18.
    EXPECT_EQ(heights(3, 2, false), (Bands{{0, 18}, {1, 18}, {2, 18}}));
    EXPECT_EQ(heights(3, 2, true), (Bands{{1, 18}, {2, 36}}));
    EXPECT_EQ(heights(2, 0, true), (Bands{{0, 36}}));
    EXPECT_EQ(heights(1, 0, true), (Bands{{0, 18}}));
}

}  // namespace
