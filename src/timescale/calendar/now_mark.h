// The mark of now on the chart: a stretch of time that moves on by itself.
#pragma once

#include <functional>

#include "platform/com/variant.h"
#include "platform/window/timer.h"
#include "timescale/calendar/clock.h"
#include "timescale/calendar/date_units.h"

class CNowMark {
public:
    // `moved` is told when the mark goes on to its next place.
    CNowMark(const WeekRules& weeks, std::function<void()> moved, IClock& clock = SystemClock())
        : m_weeks(weeks), m_clock(clock), m_moved(std::move(moved)) {}

    // A colour or a skin; 0 shows no mark.
    OLE_COLOR GetColor() const { return m_color; }
    void SetColor(OLE_COLOR color);
    bool IsShown() const { return m_color != 0; }
    long width = 1;         // in pixels; 0 or less: as wide as its time
    long transparency = 0;  // in percent

    // So many units, from the start of the one that holds the time.
    UnitEnum GetUnit() const { return m_unit; }
    void SetUnit(UnitEnum unit);
    long GetCount() const { return m_count; }
    void SetCount(long count);

    // The time that is marked: a date that stands still, or now for an empty value.
    DATE GetTime() const;
    void SetTime(const VARIANT& time);
    double GetDelay() const { return m_delay; }  // in days, that the mark stays behind
    void SetDelay(double days);

    DATE GetStart() const { return m_start; }
    DATE GetEnd() const { return AddUnits(m_start, m_unit, m_count); }

    // Looks at the clock, and again when the mark has to move. After a change of the calendar's weeks, too.
    void Update();

private:
    bool StandsStill() const;
    void MoveTo(DATE start);

    const WeekRules& m_weeks;
    IClock& m_clock;
    std::function<void()> m_moved;
    CTimer m_timer{[this] { Update(); }};

    OLE_COLOR m_color = 0;
    UnitEnum m_unit = ovSecond;
    long m_count = 1;
    CVariant m_time;
    double m_delay = 0;
    DATE m_start = 0;
};

// Until the date, in milliseconds. Never for ever, since the clock may be set; never no time at all.
DWORD TimeToWait(DATE now, DATE until);
