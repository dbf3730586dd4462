/*
 * Checks how labels with date tags become text, how a level's label is split into alternatives,
 * count and unit, and which alternative fits a width. Captions take their names and week rules
 * from a CCalendar, and the width test measures its texts with the same caption class and device
 * context that CLabelWidths is given.
 */
#include <gtest/gtest.h>

#include "platform/drawing/gdi.h"
#include "timescale/calendar/calendar.h"
#include "timescale/labels/date_caption.h"
#include "timescale/labels/level_label.h"

namespace {

DATE At(int year, int month, int day, int hour = 0, int minute = 0) {
    return *DateFromParts(year, month, day, hour, minute);
}

TEST(DateCaption, ShowsTheTagsOfADate) {
    // The presence of <%AM/PM%> turns <%h%> to a twelve-hour clock, so 13:05 reads 1:05 and 0:30
    // reads 12 AM. Tags are case-sensitive: <%YYYY%> is unknown and leaves its bare name. Markup
    // is dropped, and a tag without its closing mark is still read.
    const struct {
        const wchar_t* label;
        DATE date;
        const wchar_t* text;
    } cases[] = {
        {L"<%yyyy%> <%yy%> <%y%>", At(2005, 1, 1), L"2005 05 1"},
        {L"<%hy%> <%q%> <%mr%> <%m%> <%mm%>", At(2005, 9, 4), L"2 3 IX 9 09"},
        {L"<%m1%> <%m3%> <%mmm%> <%mmmm%>", At(2005, 9, 4), L"S Sep Sep September"},
        {L"<%w%> <%d%> <%dd%> <%d2%> <%dddd%>", At(2005, 9, 4), L"1 4 04 Su Sunday"},
        {L"<%h%>:<%nn%>:<%s%>", At(2005, 9, 4, 13, 5), L"13:05:0"},
        {L"<%h%>:<%nn%> <%AM/PM%>", At(2005, 9, 4, 13, 5), L"1:05 PM"},
        {L"<%hh%> <%AM/PM%>", At(2005, 9, 4, 0, 30), L"12 AM"},
        {L"<%ww%>", At(2011, 1, 2), L"2"},
        {L"<%i%>", 40000, L"40000"},
        {L"<b><%d%></b> &amp; <%YYYY%>", At(2005, 9, 4), L"4 & YYYY"},
        {L"<%d", At(2005, 9, 4), L"4"},
        {L"%><%%><%yyyy%>", At(2005, 9, 4), L"2005"},
        {L"<%loc_yyyy%> <%loc_mmmm%>", At(2005, 9, 4), L"2005 September"},
    };
    const CCalendar calendar;
    for (const auto& each : cases) {
        CDateCaption caption(calendar);
        caption.SetText(each.label);
        EXPECT_EQ(caption.PlainText(each.date), each.text) << each.label;
    }
}

TEST(DateCaption, UsesTheNamesOfItsCalendar) {
    CCalendar calendar;
    // Names are split at spaces and begin with Sunday, so Monday 5 September 2005 takes the second
    // one.
    calendar.SetWeekDays(L"Do Lu Ma Mi Ju Vi Sa");
    CDateCaption caption(calendar);
    caption.SetText(L"<%ddd%>");
    EXPECT_EQ(caption.PlainText(At(2005, 9, 5)), L"Lu");
}

TEST(LevelLabel, ReadsAlternativesCountAndUnit) {
    // <||> separates the label, the count and the unit, while <|> separates alternatives, of which
    // an empty one is kept. A count of 0 or text gives no count, but text in place of the unit
    // gives ovYear. A fourth part is ignored.
    const struct {
        const wchar_t* text;
        std::vector<std::wstring> alternatives;
        std::optional<long> count, unit;
    } cases[] = {
        {L"<%d%><||>2<||>4096", {L"<%d%>"}, 2, ovDay},
        {L"<|>a<|>b", {L"", L"a", L"b"}, {}, {}},
        {L"a<||>0<||>-1", {L"a"}, {}, {}},
        {L"a<||>x<||>weeks", {L"a"}, {}, ovYear},
        {L"a<||><||>256<||>7", {L"a"}, {}, ovWeek},
        {L"", {L""}, {}, {}},
    };
    for (const auto& each : cases) {
        const LevelLabel label = ReadLevelLabel(each.text);
        EXPECT_EQ(label.alternatives, each.alternatives) << each.text;
        EXPECT_EQ(label.count, each.count) << each.text;
        EXPECT_EQ(label.unit, each.unit) << each.text;
    }
}

TEST(LabelWidths, GiveTheWidestTextThatFits) {
    const CCalendar calendar;
    const CMemoryContext dc(1, 1);
    const auto widthOf = [&](const wchar_t* text) {
        CDateCaption caption(calendar);
        caption.SetText(text);
        return static_cast<int>(caption.Measure(dc, At(1900, 9, 12)).cx);
    };
    // The alternatives are deliberately out of order by width, so the choice can't rest on their
    // position.
    const CLabelWidths widths({L"<%mmmm%>", L"<%m1%>", L"<%m3%>"}, dc, calendar, nullptr);
    EXPECT_EQ(widths.Fitting(4), L"");
    // The narrowest label is given from 5 pixels on; a wider one needs the width of its text plus
    // 5.
    EXPECT_EQ(widths.Fitting(5), L"<%m1%>");
    EXPECT_EQ(widths.Fitting(widthOf(L"Sep") + 4), L"<%m1%>");
    EXPECT_EQ(widths.Fitting(widthOf(L"Sep") + 5), L"<%m3%>");
    EXPECT_EQ(widths.Fitting(1000), L"<%mmmm%>");
}

}  // namespace
