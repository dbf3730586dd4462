// Where the months of a calendar stand, and what lies under the mouse.
#include <gtest/gtest.h>

#include "platform/drawing/gdi.h"
#include "timescale/month_calendar/calendar_layout.h"

namespace {

constexpr CalendarMetrics Texts = {.line = 18, .today = 30, .compare = 14};  // cells of 23 pixels

DATE Day(int year, int month, int day) { return *DateFromParts(year, month, day); }
POINT CentreOf(const RECT& rect) { return {(rect.left + rect.right) / 2, (rect.top + rect.bottom) / 2}; }

// Starts with the optional bars off, so that the sizes come from the month alone; tests turn on
// what they need.
CalendarSettings Plain(WeekDayEnum firstDay = ovSunday) {
    CalendarSettings settings;
    settings.hasTodayButton = settings.hasYearBar = false;
    settings.words.weeks.firstDay = firstDay;
    return settings;
}

TEST(CalendarLayout, ShowsAsManyMonthsAsFit) {
    CalendarSettings settings = Plain();
    const SIZE one = CCalendarLayout::SizeOfOne(settings, Texts);
    // Seven columns of 23 pixels.
    EXPECT_EQ(one.cx, 161);
    EXPECT_EQ(one.cy, 188);
    // At least one month is laid out, even in an empty window. A width of 330 holds two months of
    // 161, with 8 pixels left over. In 2000 by 2000 pixels twelve columns would fit, but the
    // expected grid stops at twelve months in six columns.
    const struct {
        SIZE client;
        long columns;
        size_t months;
    } cases[] = {{{161, 188}, 1, 1}, {{10, 10}, 1, 1}, {{0, 0}, 1, 1}, {{330, 188}, 2, 2}, {{2000, 2000}, 6, 12}};
    for (const auto& [client, columns, months] : cases) {
        const CCalendarLayout layout(settings, Texts, client, Day(2026, 3, 15));
        EXPECT_EQ(layout.Columns(), columns) << client.cx << " by " << client.cy;
        EXPECT_EQ(layout.Months().size(), months) << client.cx << " by " << client.cy;
    }
    // No month follows that of LatestDate, so the rest of the large window stays empty.
    EXPECT_EQ(CCalendarLayout(settings, Texts, {2000, 2000}, LatestDate).Months().size(), 1u);
}

TEST(CalendarLayout, MonthsBeginInTheWeekOfTheirFirstDay) {
    // 1 February 2026 is a Sunday. With weeks from Sunday it takes the first cell itself; with
    // weeks from Monday it comes last in its row, which then begins on 26 January.
    const struct {
        WeekDayEnum firstDay;
        DATE month, firstCell;
    } cases[] = {{ovSunday, Day(2026, 2, 1), Day(2026, 2, 1)},
                 {ovMonday, Day(2026, 2, 1), Day(2026, 1, 26)},
                 {ovSaturday, Day(2026, 3, 1), Day(2026, 2, 28)}};
    for (const auto& [firstDay, month, firstCell] : cases) {
        const CalendarSettings settings = Plain(firstDay);
        const CCalendarLayout layout(settings, Texts, {161, 188}, month);
        EXPECT_EQ(layout.DayIn(layout.Months()[0], 0, 0), firstCell) << "weeks from day " << firstDay;
    }
}

TEST(CalendarLayout, OnlyTheFirstAndTheLastMonthShowTheirNeighbours) {
    const CalendarSettings settings = Plain();
    // Twice 161 pixels gives room for exactly two months side by side.
    const CCalendarLayout layout(settings, Texts, {322, 188}, Day(2026, 4, 1));
    const ShownMonth &april = layout.Months()[0], &may = layout.Months()[1];
    EXPECT_EQ(layout.DayIn(april, 0, 0), Day(2026, 3, 29));
    // Row 4 of April begins on 26 April, so column 5 would be 1 May. That day already stands in
    // the next month, and showing it here too would give one date two cells.
    EXPECT_EQ(layout.DayIn(april, 4, 5), std::nullopt) << "1 May";
    EXPECT_EQ(layout.DayIn(may, 0, 4), std::nullopt) << "30 April";
    // May is the last month, so its grid runs on: 41 days after 26 April is 6 June.
    EXPECT_EQ(layout.DayIn(may, 5, 6), Day(2026, 6, 6));
}

TEST(CalendarLayout, TellsWhatIsUnderAPoint) {
    CalendarSettings settings = Plain(ovMonday);
    // The parts are optional, so those that the table points at have to be turned on before the
    // layout is built.
    settings.hasWeekNumbers = settings.hasYearBar = settings.hasTodayButton = settings.hasCompareButtons = true;
    settings.firstYear = 1976;
    settings.lastYear = 2076;
    // Taken after the settings, since the extra bars and the column of week numbers have to fit in
    // as well.
    const SIZE size = CCalendarLayout::SizeOfOne(settings, Texts);
    const CCalendarLayout layout(settings, Texts, size, Day(2026, 3, 1));
    const ShownMonth& march = layout.Months()[0];
    const RECT title = layout.TitleOf(march);
    // Weeks start on Monday and 1 March 2026 is a Sunday, so row 0 begins on 23 February. Row 1
    // then begins on 2 March, the date of its week number, and row 2 ends on 15 March. Row -1 of
    // the numbers is the corner that stands for the whole month. The middle of the title and the
    // weekday names answer to nothing.
    const struct {
        POINT point;
        CalendarPart part;
        DATE date;
    } cases[] = {{{title.left + 3, title.top + 3}, CalendarPart::PreviousMonth, march.first},
                 {{title.right - 3, title.top + 3}, CalendarPart::NextMonth, march.first},
                 {CentreOf(title), CalendarPart::None, NoDate},
                 {CentreOf(layout.NameOf(march, 2)), CalendarPart::None, NoDate},
                 {CentreOf(layout.NumberOf(march, -1)), CalendarPart::WholeMonth, march.first},
                 {CentreOf(layout.NumberOf(march, 1)), CalendarPart::WeekNumber, Day(2026, 3, 2)},
                 {CentreOf(layout.CellOf(march, 2, 6)), CalendarPart::Day, Day(2026, 3, 15)},
                 {CentreOf(layout.YearThumb()), CalendarPart::YearThumb, NoDate},
                 {CentreOf(layout.today), CalendarPart::Today, NoDate},
                 {CentreOf(layout.until), CalendarPart::CompareUntil, NoDate},
                 {CentreOf(layout.from), CalendarPart::CompareFrom, NoDate},
                 {{-1, 50}, CalendarPart::None, NoDate}};
    for (const auto& [point, part, date] : cases) {
        const CalendarHit hit = layout.HitTest(point);
        // Cast to int so that a failure prints the part as a number.
        EXPECT_EQ(static_cast<int>(hit.part), static_cast<int>(part)) << point.x << ", " << point.y;
        EXPECT_EQ(hit.date, date) << point.x << ", " << point.y;
    }
    const RECT years = layout.YearBar();
    EXPECT_EQ(CentreOf(layout.YearThumb()).x, CentreOf(years).x) << "2026 lies in the middle";
    // A point beyond either end of the bar gives the nearest year, so a drag that leaves the bar
    // still has a valid result.
    EXPECT_EQ(layout.YearAt(years.left - 20), 1976);
    EXPECT_EQ(layout.YearAt(CentreOf(years).x), 2026);
    EXPECT_EQ(layout.YearAt(years.right + 20), 2076);
}

TEST(CalendarLayout, ABarOfOneYearHasNoThumb) {
    CalendarSettings settings = Plain();
    settings.hasYearBar = true;
    // With equal first and last years there is no span to place a thumb along, so its rectangle is
    // empty and any point has to give that one year.
    settings.firstYear = settings.lastYear = 2000;
    const CCalendarLayout layout(settings, Texts, {1, 1}, Day(2000, 1, 1));
    const RECT thumb = layout.YearThumb();
    EXPECT_TRUE(IsRectEmpty(&thumb));
    EXPECT_EQ(layout.YearAt(5), 2000);
}

}  // namespace
