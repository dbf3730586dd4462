// How a calendar serves the drop-down filter of a column with dates: it shows the interval that stands in the field,
// and what is picked in it goes there.
#pragma once

#include "model/date_interval.h"

class CCalendarWindow;
class CWindowList;

void SetUpCalendar(CCalendarWindow& calendar, CWindowList& list);  // in the list's words and colours
void ShowInterval(CCalendarWindow& calendar, const DateInterval& days);
// Open on a side while the button "<=" or ">=" is pressed.
DateInterval GetPickedInterval(const CCalendarWindow& calendar);
