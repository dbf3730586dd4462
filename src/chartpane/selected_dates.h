// The units of the time scale that the user or the host has selected, for each level of the header.
#pragma once

#include <map>
#include <vector>

#include "timescale/scale/time_scale.h"

class CSelectedDates {
public:
    explicit CSelectedDates(const CViewTimeScaleLevels& scale) : m_scale(scale) {}

    long level = -1;           // where the last one was selected: dates without a level go there
    bool coversUnits = false;  // a date stands for its whole unit

    // Without a level: unselected in all of them. Both say whether anything changed.
    bool Select(DATE date, long level = -1);
    bool Unselect(DATE date, long level = -1);
    bool IsSelected(DATE date, long level = -1) const;
    void Clear() { m_levels.clear(); }

    bool IsEmpty() const { return m_levels.empty(); }
    std::vector<DATE> Dates() const;  // each once, from the earliest

    // By their starts. A date that stands for itself ends where it starts.
    using Spans = std::map<DATE, DATE>;
    const std::map<long, Spans>& Levels() const { return m_levels; }

    // Of the level that holds the date.
    Spans::value_type UnitOf(DATE date, long level) const;

private:
    Spans::const_iterator FindIn(const Spans& spans, DATE date, long level) const;

    const CViewTimeScaleLevels& m_scale;
    std::map<long, Spans> m_levels;  // none of them empty
};
