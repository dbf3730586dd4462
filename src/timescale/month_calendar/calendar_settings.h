// What the owner of a calendar chooses: its words, its parts, its colours, and which days it offers.
#pragma once

#include <algorithm>
#include <optional>
#include <string>

#include "platform/drawing/system_colour.h"
#include "timescale/calendar/calendar.h"

struct CalendarSettings {
    CalendarSettings();  // weeks begin as the user has set it, and the years are the hundred around this one

    CCalendar words;  // the names of months and days, and the first day of the week
    std::wstring todayCaption = L"Today";
    AlignmentEnum dayAlignment = RightAlignment;

    bool isMultiple = false;  // several days can be selected
    bool hasTodayButton = true;
    bool hasCompareButtons = false;  // "<=" and ">=": all days until the selected one, or all from it on
    bool hasYearBar = true;
    bool hasWeekNumbers = false;
    bool marksToday = false;
    // While the bar with the years is shown, only days from here to there can be chosen, and those of the year that
    // was asked for.
    int firstYear, lastYear;
    std::optional<int> askedYear = {};
    int FirstYear() const { return std::min(firstYear, askedYear.value_or(firstYear)); }
    int LastYear() const { return std::max(lastYear, askedYear.value_or(lastYear)); }

    OLE_COLOR backColor = SystemColour(COLOR_WINDOW);
    OLE_COLOR foreColor = SystemColour(COLOR_WINDOWTEXT);
    OLE_COLOR selBackColor = SystemColour(COLOR_HIGHLIGHT);
    OLE_COLOR selForeColor = SystemColour(COLOR_HIGHLIGHTTEXT);
    OLE_COLOR headerBackColor = SystemColour(COLOR_INACTIVECAPTION);  // of the days' names and the weeks' numbers
    OLE_COLOR headerForeColor = SystemColour(COLOR_WINDOW);

    bool Offers(DATE day) const;
    int WeekNumberOf(DATE firstDayOfWeek) const;
};
