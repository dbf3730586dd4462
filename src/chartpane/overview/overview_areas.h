// Where the overview has its bars and the units that the user can pick for the time scale.
#pragma once

#include <windows.h>

#include <optional>
#include <vector>

#include "bars/item/bar_dates.h"
#include "timescale/scale/scale_layout.h"

class CCalendar;
struct OverviewSettings;

// Units side by side, equally wide; some may lie beside the area that they are seen in.
struct UnitCells {
    std::vector<UnitEnum> units;  // from left to right
    long left = 0;
    long width = 0;
    RECT area = {};

    RECT RectOf(size_t cell) const;
    UnitEnum NearestTo(long x) const;
};

struct OverviewAreas {
    RECT bars;
    std::optional<UnitCells> units;  // none while there is nothing to pick
};

// What the user can do with the right button, and whether units are there all the time.
struct OverviewZoom {
    bool showsUnits = false;
    bool picksUnit = false;
    bool picksDates = false;
};

OverviewZoom ZoomOf(const OverviewSettings& settings, const CCalendar& calendar);

OverviewAreas PlaceOverview(RECT strip, const OverviewSettings& settings, const CCalendar& calendar);
// Over the bars, while the right button picks one of them.
struct UnitPick {
    long x;         // where it went down, from the left edge of the bars
    UnitEnum unit;  // that the chart had, and that stands there
};
UnitCells PlaceUnits(const UnitPick& pick, const RECT& bars, const OverviewSettings& settings,
                     const CCalendar& calendar);

// The dates of the plan along the bars, as a time scale with a single unit. Without a plan it has none.
struct PlanScale {
    PlanScale(const RECT& bars, const std::optional<BarDates>& plan);

    RECT bars;
    ScaleLayout layout;  // from the left edge of the bars

    bool IsEmpty() const { return !layout.HasUnits(); }
    DATE DateAt(long x) const;  // beside them, too; NoDate without a plan
};
