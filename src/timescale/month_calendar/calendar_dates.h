// The days that are selected in a calendar, and how the mouse and the keys select them.
#pragma once

#include "timescale/month_calendar/day_set.h"

class CCalendarDates {
public:
    explicit CCalendarDates(DATE focus) : m_focus(focus), m_anchor(focus) {}

    const CDaySet& Days() const { return m_days; }
    DATE Focus() const { return m_focus; }    // the day that the keys move from
    DATE Anchor() const { return m_anchor; }  // where a range begins that Shift or a drag extends

    void Clear() { m_days.Clear(); }
    void Select(const DayRange& days);  // these alone; the focus goes to the first one
    void MoveFocus(DATE day) { m_focus = m_anchor = day; }
    // Whole units from the anchor's to that of the day.
    void ExtendTo(DATE day, UnitEnum unit = ovDay, const WeekRules& weeks = {});
    void Toggle(DATE day, UnitEnum unit = ovDay, const WeekRules& weeks = {});

    bool operator==(const CCalendarDates&) const = default;

private:
    CDaySet m_days;
    DATE m_focus;
    DATE m_anchor;
};
