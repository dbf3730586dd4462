// The words of labels that stand for a part of a date: "<%mmmm%>" shows the name of the month.
#pragma once

#include <string>
#include <string_view>

#include "platform/com/date.h"
#include "typelib/ovtrovel.h"

class CCalendar;

// A date as its label shows it.
struct LabelDate {
    DATE date;
    DateParts parts;
    const CCalendar& calendar;
    bool has12HourClock;
};

struct DateTag {
    std::wstring_view name;
    UnitEnum unit;  // the shortest one that the text tells apart
    std::wstring (*text)(const LabelDate& date);
};

// By its exact name; null for any other word.
const DateTag* FindDateTag(std::wstring_view name);
