// Finds the units that fit a range of dates into the width of the chart.
#pragma once

#include <optional>

#include "timescale/scale/unit_step.h"

class CCalendar;

struct ZoomFit {
    UnitStep step;                  // of the lowest level
    std::optional<long> unitWidth;  // none leaves it as it is
};

// Units without a label don't take part. The widths are pixels at 96 DPI.
ZoomFit FitZoom(DATE start, DATE end, long width, long minUnitWidth, const CCalendar& calendar);
