// The units that a magnified one is divided into, all equally wide: the hours of a day, or the seconds of a year.
#pragma once

#include <vector>

#include "timescale/scale/unit_step.h"

// Each is computed from its number when it is asked for, so it doesn't matter how many there are.
class CInsideUnits {
public:
    CInsideUnits() = default;
    // From `start` up to `end`, without those that aren't shown.
    CInsideUnits(DATE start, DATE end, const UnitStep& step, const CShownTime& shown);

    int64_t Count() const { return m_count; }
    DATE StartOf(int64_t unit) const;
    DATE EndOf(int64_t unit) const;
    // 2.5 in the middle of the third unit; from 0 to their count.
    double PositionOf(DATE date) const;

private:
    // Shown units that follow each other. The places count the hidden ones between them too.
    struct Run {
        int64_t first;  // number of its first unit
        int64_t place;
    };

    DATE DateOfPlace(int64_t place) const;
    int64_t PlaceFrom(DATE date) const;  // the first that begins at or after the date
    void AddRun(DATE from, DATE to);

    DATE m_start = 0;
    DATE m_end = 0;
    UnitStep m_step;
    std::vector<Run> m_runs;
    int64_t m_count = 0;
};
