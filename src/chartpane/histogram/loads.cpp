/*
 * Cuts the time scale into the units that loads are counted for, and reads results out of finished
 * sums: how much the height of a histogram stands for, the colour of a bar and the greatest sum in
 * a unit. The units from FindLoadUnits index the lists of loads that the other methods work on,
 * and Loads::FindScale has to run again when these loads change.
 */
#include "chartpane/histogram/loads.h"

#include <algorithm>
#include <cmath>

#include "timescale/scale/scale_layout.h"

std::vector<LoadUnit> FindLoadUnits(const ScaleLayout& scale, std::optional<UnitEnum> piece) {
    std::vector<LoadUnit> found;
    if (!scale.HasUnits()) return found;
    constexpr double HalfSecond = 0.5 / 86400;
    const LevelUnits& base = *scale.Base();
    const DATE first = scale.FirstDate();
    const double pixel = (scale.LastDate() - first) / std::max(scale.width, 1);
    // One length, measured at the first date, serves for all units, and it is at least the time
    // that a pixel covers.
    const double step = piece ? std::max(AddUnits(first, *piece, 1) - first, pixel) : 0;
    for (size_t i = 0; i < base.Count(); i++) {
        const ScaleUnit& unit = base.units[i];
        const int right = base.units[i + 1].x;
        if (step < HalfSecond) {
            found.push_back({unit.start, unit.end, unit.x, right});
            continue;
        }
        LoadUnit part = {unit.start, unit.end, unit.x, right};
        // Multiplying from the start of the unit keeps rounding from adding up, and the half
        // second avoids a sliver at the end. A day with a step of 0.25 is cut at 0.25, 0.5 and
        // 0.75, and the rest becomes the fourth piece.
        for (int count = 1; unit.start + count * step < unit.end - HalfSecond; count++) {
            part.end = unit.start + count * step;
            part.right = std::clamp(scale.DateToX(part.end).x, part.left, right);
            found.push_back(part);
            part = {part.end, unit.end, part.right, right};
        }
        found.push_back(part);
    }
    return found;
}

bool AreStacked(const HistogramLook& look) { return look.type & ovHistCumulative && look.cumulativeColours > 1; }

double TypeLoads::GetCritical() const {
    const double value = type->histogram.criticalValue ? type->histogram.criticalValue : 100;
    return IsPercent() ? value / 100 : value;
}

double GroupLoads::FindScale() const {
    double scale = 1;
    for (const TypeLoads& sum : types) {
        const double asked = sum.type->histogram.items;
        const double greatest = sum.loads.empty() ? 0 : std::max(std::ranges::max(sum.loads), 0.0);
        // A negative number ignores the loads: -5 asks for 5. With 0 the scale goes above the
        // greatest load, so 3 gives 4. A positive number is the least: 5 with 3 items and a load
        // of 7.5 gives 7, or 5 for percentages.
        if (asked < 0) {
            scale = std::max(scale, -asked);
        } else if (asked == 0) {
            scale = std::max(scale, std::floor(greatest + 1));
        } else {
            scale =
                std::max({scale, asked, static_cast<double>(itemCount), sum.IsPercent() ? 0 : std::floor(greatest)});
        }
    }
    return scale;
}

void Loads::FindScale() {
    scale = 1;
    for (const GroupLoads& group : Shown()) scale = std::max(scale, group.FindScale());
}

OLE_COLOR Loads::ColourOf(HITEM item, const CViewBar& type) const {
    const HistogramLook& look = type.histogram;
    if (places.empty() || !type.HasHistogram() || !AreStacked(look) || look.cumulativeLegend < 0) return 0;
    const auto place = places.find(item);
    return place == places.end() ? 0 : type.GetCumulativeColour(place->second % look.cumulativeColours);
}

// Groups are added up by type before the types are compared: 2 and 3 of one type and 4 of another
// give 5. The unit has to be a valid index, as it isn't checked.
std::optional<double> Loads::SumAt(size_t unit, std::span<const std::wstring> types,
                                   std::span<const long> inGroups) const {
    std::map<const CViewBar*, double> sums;
    for (size_t group = 0; group < groups.size(); group++) {
        if (!inGroups.empty() && std::ranges::find(inGroups, static_cast<long>(group)) == inGroups.end()) continue;
        for (const TypeLoads& sum : groups[group].types) {
            const bool isAsked = types.empty() || std::ranges::find(types, sum.type->GetName()) != types.end();
            if (isAsked) sums[sum.type.get()] += sum.loads[unit];
        }
    }
    if (sums.empty()) return std::nullopt;
    double greatest = 0;
    for (const auto& [type, sum] : sums) greatest = std::max(greatest, sum);
    return greatest;
}
