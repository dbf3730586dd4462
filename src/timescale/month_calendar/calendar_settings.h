// What the owner of a calendar chooses: its words, its parts, its colours, and which days it offers.
#pragma once

#include <algorithm>
#include <optional>
#include <string>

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

    OLE_COLOR backColor = 0x80000005;
    OLE_COLOR foreColor = 0x80000008;
    OLE_COLOR selBackColor = 0x8000000D;
    OLE_COLOR selForeColor = 0x8000000E;
    OLE_COLOR headerBackColor = 0x80000003;  // of the names of the days and the numbers of the weeks
    OLE_COLOR headerForeColor = 0x80000005;

    bool Offers(DATE day) const;
    int WeekNumberOf(DATE firstDayOfWeek) const;
};
