// The stripes behind the chart's rows that mark time in which nobody works.
#pragma once

#include <vector>

#include "timescale/calendar/shown_time.h"

class CViewTimeScaleLevels;
struct IOwnWorkingTime;

struct NonworkingBand {
    int x;
    int width;
    bool isHours;  // else it marks days
};

// Takes the units of the scale from left to right.
class CNonworkingBands {
public:
    explicit CNonworkingBands(const CShownTime& shown) : m_shown(shown) {}

    // A single day, hour, minute or second: marked whole or not at all.
    void AddUnit(DATE start, int x, int width, UnitEnum unit);
    // Any other stretch of such units: the days and hours inside of it are marked where they are wide enough.
    void AddStretch(DATE start, DATE end, int x, int width, UnitEnum unit);

    // From the left. Neighbours are one band; what is too narrow to be told from dirt is left out.
    std::vector<NonworkingBand> Bands() const;

private:
    void AddDays(DATE start, DATE end, int x, int width);
    void AddHours(DATE start, DATE end, int x, int width);

    const CShownTime& m_shown;
    std::vector<NonworkingBand> m_days;
    std::vector<NonworkingBand> m_hours;
};

void MergeBands(std::vector<NonworkingBand>& bands);

// Those of the whole scale as it stands now, and those of an item with working time of its own.
std::vector<NonworkingBand> FindNonworkingBands(CViewTimeScaleLevels& scale);
std::vector<NonworkingBand> FindNonworkingBands(CViewTimeScaleLevels& scale, const IOwnWorkingTime& ofItem);
