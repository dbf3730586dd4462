/*
 * Sets up a calendar for a filter and translates between its picked days and a date interval.
 * SetUpCalendar allows several days and the compare buttons, which the other two functions rely
 * on: the buttons stand for an interval that is open on one side. ShowInterval and
 * GetPickedInterval are each other's counterparts.
 */
#include "listwindow/filter/filter_calendar.h"

#include <algorithm>
#include <cmath>

#include "listwindow/filter/filter_colours.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "timescale/month_calendar/calendar_window.h"

void SetUpCalendar(CCalendarWindow& calendar, CWindowList& list) {
    const CFilterCaptions& captions = list.Model().filter.captions;
    const FilterColours colours = ColoursOfFilter(list.Look());
    CalendarSettings& settings = calendar.settings;
    settings.isMultiple = settings.hasCompareButtons = true;
    settings.todayCaption = captions[ovFilterBarDateTodayCaption];
    settings.words.SetMonthNames(captions[ovFilterBarDateMonths]);
    settings.words.SetWeekDays(captions[ovFilterBarDateWeekDays]);
    settings.backColor = colours.back;
    settings.foreColor = colours.fore;
}

void ShowInterval(CCalendarWindow& calendar, const DateInterval& days) {
    calendar.SetCompare(days.IsSet() && !days.first  ? DayCompare::Until
                        : days.IsSet() && !days.last ? DayCompare::From
                                                     : DayCompare::None);
    if (!days.IsSet()) return calendar.ClearDates();
    // Cuts off the time of day, so 45000.75 becomes 45000, and puts reversed ends in order. A
    // missing end takes the other's day, which needs IsSet to mean that at least one is there. The
    // braces matter: this form of minmax returns values, not references to the temporaries.
    const auto [first, last] = std::minmax(
        {std::floor(days.first ? *days.first : *days.last), std::floor(days.last ? *days.last : *days.first)});
    calendar.SelectDates({first, last});
}

DateInterval GetPickedInterval(const CCalendarWindow& calendar) {
    const std::vector<DayRange> days = calendar.GetDates();
    if (days.empty()) return {};
    // Separate ranges become one interval from the first start to the last end, with the gaps
    // included.
    DateInterval interval = {days.front().first, days.back().last};
    if (calendar.GetCompare() == DayCompare::Until) interval.first.reset();
    if (calendar.GetCompare() == DayCompare::From) interval.last.reset();
    return interval;
}
