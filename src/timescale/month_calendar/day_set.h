// Any set of days. It is kept as runs, so that a thousand years take as much room as one day.
#pragma once

#include <vector>

#include "timescale/calendar/date_units.h"

struct DayRange {
    DATE first = NoDate, last = NoDate;  // both belong to it
    bool operator==(const DayRange&) const = default;
};
// The week, the month… that holds the day.
DayRange RangeAround(DATE day, UnitEnum unit, const WeekRules& weeks);

class CDaySet {
public:
    void Set(const DayRange& days);     // these and no others
    void Toggle(const DayRange& days);  // those of them that it has go, the rest come
    void Clear() { m_edges.clear(); }

    bool IsEmpty() const { return m_edges.empty(); }
    bool Has(DATE day) const;
    bool HasSeveral() const { return !IsEmpty() && First() != Last(); }
    DATE First() const { return IsEmpty() ? NoDate : m_edges.front(); }
    DATE Last() const { return IsEmpty() ? NoDate : m_edges.back() - 1; }
    std::vector<DayRange> Ranges() const;

    bool operator==(const CDaySet&) const = default;

private:
    void ToggleFrom(DATE day);

    std::vector<DATE> m_edges;  // the first day of each run, and the first one after it
};
