/*
 * Decides how wide a unit is after it was pulled to a wanted width, and puts the next finer or
 * coarser labelled unit in its place where the width calls for one.
 */
#include "timescale/scale/unit_size.h"

#include <algorithm>

#include "timescale/calendar/calendar.h"

UnitSize FitUnitSize(const UnitStep& step, long wantedWidth, bool isWidened, const UnitSizeLimits& limits) {
    const long least = std::max(limits.least, 1L), count = std::max(step.count, 1L);
    const auto next = !limits.units ? std::nullopt
                      : isWidened   ? limits.units->GetNextLabeledUnit(step.unit)
                                    : limits.units->GetPrevLabeledUnit(step.unit);
    if (!next) {
        // With no limit the wanted width stands for it; the least width wins over both.
        const long most = limits.most > 0 ? limits.most : wantedWidth;
        return {step.unit, std::max(std::min(wantedWidth, most), least)};
    }
    const double ratio = UnitRatio(step.unit, *next);
    // A finer unit comes in only once its own steps reach the least width: with a least of 12, a
    // ratio of 24 and a count of 1, 288 pixels give units of 12, while 287 change nothing.
    if (isWidened && wantedWidth >= least * ratio * count) {
        return {*next, static_cast<long>(wantedWidth / (ratio * count))};
    }
    if (!isWidened && wantedWidth < least) return {*next, std::max(static_cast<long>(least * ratio / count), least)};
    return {step.unit, std::max(wantedWidth, least)};
}
