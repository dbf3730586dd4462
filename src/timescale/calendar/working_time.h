// Durations in working time: dates moved by them, and how much time is worked between two dates.
//
// The calendar tells what is worked, whatever the chart shows or hides of it.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "timescale/calendar/clock.h"
#include "timescale/calendar/nonworking_time.h"

struct DateSpan {
    DATE start;
    DATE end;
};

// The working time of an item that has one of its own: it replaces the calendar.
struct IOwnWorkingTime {
    virtual ~IOwnWorkingTime() = default;

    virtual std::wstring Key() const = 0;  // the same for all that answer alike
    virtual bool IsNonworking(DATE date) const = 0;
};

class CWorkingTime {
public:
    explicit CWorkingTime(const CNonworkingTime& calendar, IClock& clock = SystemClock())
        : m_calendar(calendar), m_clock(clock) {}

    // Back for a negative duration. None when no time is worked for years, or when it takes a second to find out.
    std::optional<DATE> Add(DATE date, double days, const IOwnWorkingTime* own = nullptr);
    // In days, 0 when the end isn't later. What takes more than a second to find out counts as worked.
    double Between(DATE start, DATE end, const IOwnWorkingTime* own = nullptr);
    // Each as long as it can be.
    std::vector<DateSpan> WorkingSpans(DATE start, DATE end, const IOwnWorkingTime* own = nullptr);
    std::vector<DateSpan> NonworkingSpans(DATE start, DATE end, const IOwnWorkingTime* own = nullptr);

    bool IsNonworking(DATE date) const;  // by the calendar

    // How often items with their own working time are asked for it, in seconds.
    void SetOwnStep(int seconds);

private:
    struct Span {
        int64_t start;  // in seconds, as SecondsFromDate
        int64_t end;
    };
    // So many days, as far as they were asked for.
    struct Block {
        std::vector<Span> spans;
        int64_t worked = 0;
    };
    using Blocks = std::map<int64_t, Block>;
    class CSearch;

    const CNonworkingTime& m_calendar;
    IClock& m_clock;
    Blocks m_ofCalendar;
    std::map<std::wstring, Blocks> m_ofItems;
    unsigned m_version = 0;  // of the calendar
    int m_ownStep = 3600;
};

// One line for each, as "#3/5/2011# - #3/7/2011#".
std::wstring SpansToText(const std::vector<DateSpan>& spans);
