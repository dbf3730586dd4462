// What screen readers find in a calendar: its months with their days, and its buttons.
#pragma once

#include "platform/accessibility/element.h"

class CCalendarDates;
class CCalendarLayout;
struct CalendarSettings;

std::vector<CElement::Ptr> PartsOf(const CCalendarLayout& layout, const CalendarSettings& settings,
                                   const CCalendarDates& dates);
