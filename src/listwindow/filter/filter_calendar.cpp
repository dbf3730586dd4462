#include "listwindow/filter/filter_calendar.h"

#include <algorithm>
#include <cmath>

#include "listwindow/calendar/calendar_window.h"
#include "listwindow/list_window.h"

void SetUpCalendar(CCalendarWindow& calendar, CWindowList& list) {
    const CFilterCaptions& captions = list.Model().filter.captions;
    const ListSettings& colours = list.Look().settings;
    CalendarSettings& settings = calendar.settings;
    settings.isMultiple = true;
    settings.todayCaption = captions[ovFilterBarDateTodayCaption];
    settings.words.SetMonthNames(captions[ovFilterBarDateMonths]);
    settings.words.SetWeekDays(captions[ovFilterBarDateWeekDays]);
    settings.backColor = colours.backColor;
    settings.foreColor = colours.foreColor;
}

void ShowInterval(CCalendarWindow& calendar, const DateInterval& days) {
    if (!days.IsSet()) return calendar.ClearDates();
    const auto [first, last] = std::minmax(std::floor(days.first.value_or(*days.last)),
                                           std::floor(days.last.value_or(*days.first)));
    calendar.SelectDates({first, last});
}

DateInterval GetPickedInterval(const CCalendarWindow& calendar, const DateInterval& before) {
    const std::vector<DayRange> days = calendar.GetDates();
    if (days.empty()) return {};
    const bool isOpenFrom = before.IsSet() && !before.first, isOpenTo = before.IsSet() && !before.last;
    return {isOpenFrom ? std::nullopt : std::optional(days.front().first),
            isOpenTo ? std::nullopt : std::optional(days.back().last)};
}
