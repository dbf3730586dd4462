// How far the units of the time scale may be pulled wider or narrower, and when finer or coarser ones take their place.
#pragma once

#include "timescale/scale/unit_step.h"

class CCalendar;

// Widths are pixels at 96 DPI.
struct UnitSize {
    UnitEnum unit;
    long width;

    bool operator==(const UnitSize&) const = default;
};

struct UnitSizeLimits {
    long least = 1;
    long most = 0;                     // 0: as wide as anybody likes
    const CCalendar* units = nullptr;  // those with a label may take its place; null: the unit stays
};

UnitSize FitUnitSize(const UnitStep& step, long wantedWidth, bool isWidened, const UnitSizeLimits& limits);
