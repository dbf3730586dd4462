// Draws a calendar as its layout placed it.
#pragma once

#include "timescale/month_calendar/calendar_dates.h"
#include "timescale/month_calendar/calendar_layout.h"

enum class DayCompare { None, Until, From };  // the pressed one of the buttons "<=" and ">="

struct CalendarView {
    const CalendarSettings& settings;
    ILook& look;
    const CCalendarLayout& layout;
    const CCalendarDates& dates;
    DATE today;
    DayCompare compare = DayCompare::None;
    bool isTodayPressed = false;
};
void PaintCalendar(HDC dc, const RECT& client, const CalendarView& view);
