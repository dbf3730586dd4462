// Where everything in a calendar stands, and what lies under a point.
#pragma once

#include <windows.h>

#include <optional>
#include <vector>

#include "timescale/month_calendar/calendar_settings.h"

struct ILook;

// What the texts of a calendar take, in pixels.
struct CalendarMetrics {
    int line = 0;
    int today = 0;             // the width of that caption
    int compare = 0;           // of the wider one of both
    bool hasSeparator = true;  // above the Today button
};
CalendarMetrics MeasureCalendar(const CalendarSettings& settings, const ILook& look);

enum class CalendarPart {
    None,
    PreviousMonth,
    NextMonth,
    WeekNumber,
    WholeMonth,  // the corner above the numbers of the weeks
    Day,
    YearThumb,
    Today,
    CompareUntil,
    CompareFrom
};
struct CalendarHit {
    CalendarPart part = CalendarPart::None;
    DATE date = NoDate;  // the day; of a week or month one that is in it
    RECT rect = {};
};

// Months have six rows of seven days. The first one shows the days before it too, the last one those after it.
struct ShownMonth {
    DATE first;  // its first day
    RECT rect;
    long column;
    bool isFirst, isLast;
};

class CCalendarLayout {
public:
    // As many months as fit, from that of the date on.
    CCalendarLayout(const CalendarSettings& settings, const CalendarMetrics& metrics, SIZE client, DATE month);

    // What a calendar of one month takes.
    static SIZE SizeOfOne(const CalendarSettings& settings, const CalendarMetrics& metrics);

    const std::vector<ShownMonth>& Months() const { return m_months; }
    long Columns() const { return m_columns; }
    bool Shows(DATE day) const;  // in its own month

    RECT TitleOf(const ShownMonth& month) const;
    // Each row of months has them at its ends.
    std::optional<RECT> ArrowOf(const ShownMonth& month, CalendarPart arrow) const;
    static constexpr int Weeks = 6;
    RECT NumberOf(const ShownMonth& month, int week) const;  // of the week; -1 is the corner above
    RECT NameOf(const ShownMonth& month, int column) const;  // of the day of the week
    RECT CellOf(const ShownMonth& month, int week, int column) const;
    std::optional<DATE> DayIn(const ShownMonth& month, int week, int column) const;  // none in cells that stay empty
    std::optional<DATE> WeekIn(const ShownMonth& month, int week) const;             // the first day of a numbered one

    RECT YearBar() const { return m_years; }  // empty when there is none
    RECT YearThumb() const;
    int YearAt(long x) const;

    RECT separator = {}, today = {}, until = {}, from = {};  // below the months; empty when they aren't there

    CalendarHit HitTest(POINT point) const;

private:
    void PlaceTodayBar(RECT& room, const CalendarMetrics& metrics);
    CalendarHit HitTestMonth(const ShownMonth& month, POINT point) const;
    DATE FirstCellOf(const ShownMonth& month) const;

    const CalendarSettings& m_settings;
    long m_cell;
    long m_columns;
    std::vector<ShownMonth> m_months;
    RECT m_years = {};
};
