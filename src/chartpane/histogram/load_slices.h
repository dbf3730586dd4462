// Where the loads of each group stand in the histogram, and how high they are.
#pragma once

#include <windows.h>

#include <span>
#include <vector>

#include "chartpane/histogram/loads.h"

struct HistogramAreas {
    RECT splitter;  // pulled, it makes the histogram higher or lower
    RECT loads;
    RECT header;  // the copy of the time scale; empty without one
};
// Alike in the chart and in the list beside it.
HistogramAreas PlaceHistogram(const RECT& band, long splitterHeight, long headerHeight);

struct LoadSlice {
    const GroupLoads* group;
    RECT rect;
    double pixelsPerUnit;  // of load

    long TopOf(double load) const;  // within the slice, whatever the load is
};
std::vector<LoadSlice> PlaceLoads(const Loads& loads, const RECT& area);

// Neighbouring units that look alike.
template <class IsAlike>
std::vector<UnitRange> FindLoadRuns(size_t units, IsAlike isAlike) {
    std::vector<UnitRange> runs;
    for (size_t unit = 0; unit < units; unit++) {
        if (runs.empty() || !isAlike(unit - 1, unit)) runs.push_back({unit, unit});
        runs.back().last = unit + 1;
    }
    return runs;
}

// The line that joins the loads of all units, at the given heights: a curve of PatternEnum.
std::vector<POINT> JoinLoads(std::span<const LoadUnit> units, std::span<const long> heights, long left, long curve);

// Where a scale has its numbers, from the bottom up.
struct LoadMark {
    double load;
    long y;
    bool hasText;  // others stand halfway between
};
std::vector<LoadMark> PlaceMarks(const LoadSlice& slice, double scale, bool isPercent, long textHeight);
