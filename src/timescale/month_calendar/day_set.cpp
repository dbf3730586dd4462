/*
 * Keeps a set of days as sorted edges at which membership flips, so toggling a range touches just
 * its two ends.
 */
#include "timescale/month_calendar/day_set.h"

#include <algorithm>

DayRange RangeAround(DATE day, UnitEnum unit, const WeekRules& weeks) {
    const DATE first = FloorToUnit(day, unit, weeks);
    const DATE next = AddUnits(first, unit, 1);
    // At the end of the calendar no next unit can be reached, and next is then itself the last
    // day.
    const bool isLastOfAll = FloorToUnit(next, unit, weeks) == first;
    return {first, isLastOfAll ? next : next - 1};
}

void CDaySet::Set(const DayRange& days) { m_edges = {days.first, days.last + 1}; }

void CDaySet::Toggle(const DayRange& days) {
    ToggleFrom(days.first);
    ToggleFrom(days.last + 1);
}

// An odd count of edges up to the day means inside: with 3 and 6, day 5 has passed one, day 6
// both.
bool CDaySet::Has(DATE day) const { return (std::ranges::upper_bound(m_edges, day) - m_edges.begin()) % 2; }

std::vector<DayRange> CDaySet::Ranges() const {
    std::vector<DayRange> ranges;
    for (size_t i = 0; i < m_edges.size(); i += 2) ranges.push_back({m_edges[i], m_edges[i + 1] - 1});
    return ranges;
}

// All days from this one on change: an edge that stands there goes, otherwise one comes.
void CDaySet::ToggleFrom(DATE day) {
    const auto place = std::ranges::lower_bound(m_edges, day);
    if (place != m_edges.end() && *place == day) {
        m_edges.erase(place);
    } else {
        m_edges.insert(place, day);
    }
}
