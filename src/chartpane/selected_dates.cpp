/*
 * Keeps the selected spans for each level, by their start. A date is stored as its whole unit or
 * as a span without length, depending on coversUnits at that moment, so both kinds can stand side
 * by side. Unselecting and asking share FindIn, which finds either kind from any date in the unit.
 */
#include "chartpane/selected_dates.h"

#include <algorithm>
#include <set>

bool CSelectedDates::Select(DATE date, long onLevel) {
    // Until a level has been set, it is -1 and dates go to level 0.
    if (onLevel < 0) onLevel = std::max(level, 0L);
    date = ClampDate(date);
    const auto [start, end] = coversUnits ? UnitOf(date, onLevel) : Spans::value_type(date, date);
    const auto [span, isNew] = m_levels[onLevel].emplace(start, end);
    // A span with this start may be there with another end, as when coversUnits was switched on
    // since. It takes the new end, which counts as a change.
    return isNew || std::exchange(span->second, end) != end;
}

bool CSelectedDates::Unselect(DATE date, long onLevel) {
    bool hasChanged = false;
    for (auto each = m_levels.begin(); each != m_levels.end();) {
        auto& [index, spans] = *each;
        if (onLevel < 0 || onLevel == index) {
            // Several spans can start in one unit, such as 9:00 and 15:00 on the same day, so the
            // search goes on until none is left.
            for (auto span = FindIn(spans, date, index); span != spans.end(); span = FindIn(spans, date, index)) {
                spans.erase(span);
                hasChanged = true;
            }
        }
        // IsEmpty looks at the levels alone, so one without spans must not stay.
        each = spans.empty() ? m_levels.erase(each) : std::next(each);
    }
    return hasChanged;
}

bool CSelectedDates::IsSelected(DATE date, long onLevel) const {
    return std::ranges::any_of(m_levels, [&](const auto& each) {
        const auto& [index, spans] = each;
        return (onLevel < 0 || onLevel == index) && FindIn(spans, date, index) != spans.end();
    });
}

std::vector<DATE> CSelectedDates::Dates() const {
    std::set<DATE> dates;
    for (const auto& [index, spans] : m_levels) {
        for (const auto& [start, end] : spans) dates.insert(start);
    }
    return {dates.begin(), dates.end()};
}

// A span that holds the date, or else one that starts in the same unit.
CSelectedDates::Spans::const_iterator CSelectedDates::FindIn(const Spans& spans, DATE date, long index) const {
    const auto [start, end] = UnitOf(date, index);
    const auto after = spans.upper_bound(date);
    // The end is exclusive, so a span without length never passes here; the search by unit below
    // finds it.
    if (after != spans.begin() && date < std::prev(after)->second) return std::prev(after);
    const auto span = spans.lower_bound(start);
    return span != spans.end() && span->first < end ? span : spans.end();
}

CSelectedDates::Spans::value_type CSelectedDates::UnitOf(DATE date, long index) const {
    const std::shared_ptr<CTimeScaleLevel> found = m_scale.GetLevel(index);
    // A level that the scale doesn't have falls back to the base step.
    const UnitStep step = found ? found->step : m_scale.GetBaseStep();
    const DATE start = FloorToUnit(date, step.unit, m_scale.calendar.weeks);
    return {start, AddUnits(start, step.unit, step.count)};
}
