/*
 * Lays out the strip and maps its pixels to units and to dates of the plan. PlaceOverview sets
 * lasting unit cells at the right edge, while PlaceUnits lays them over the bars for a pick; both
 * draw on the list that ZoomOf also counts. Painting and hit testing then share the same UnitCells
 * and PlanScale.
 */
#include "chartpane/overview/overview_areas.h"

#include <algorithm>

#include "chartpane/overview/overview_settings.h"
#include "platform/drawing/gdi.h"
#include "timescale/calendar/calendar.h"

RECT UnitCells::RectOf(size_t cell) const {
    const long x = left + static_cast<long>(cell) * width;
    return {x, area.top, x + width, area.bottom};
}

UnitEnum UnitCells::NearestTo(long x) const {
    // Left of the cells the first unit counts, right of them the last. The test for x comes first
    // because a negative quotient would turn into a huge index and pick the last unit. With left
    // 100 and width 42, x 190 gives cell 2.
    const long cell = x < left ? 0 : (x - left) / width;
    return units[std::min<size_t>(cell, units.size() - 1)];
}

// From the coarsest on: those with a label and a name.
static std::vector<UnitEnum> UnitsToPick(const CCalendar& calendar) {
    std::vector<UnitEnum> units;
    for (auto unit = calendar.GetFirstLabeledUnit(); unit; unit = calendar.GetNextLabeledUnit(*unit)) {
        if (!calendar.GetUnitName(*unit).empty()) units.push_back(*unit);
    }
    return units;
}

OverviewZoom ZoomOf(const OverviewSettings& settings, const CCalendar& calendar) {
    const OverviewZoomEnum allowed = settings.allowZoom;
    // A single unit would leave nothing to choose.
    const bool hasUnits = UnitsToPick(calendar).size() > 1 && settings.zoomUnitWidth > 0;
    if (allowed == ovZoomOnRClick) return {.picksUnit = hasUnits};
    return {.showsUnits = hasUnits && allowed & ovAlwaysZoom, .picksDates = (allowed & ovSelectOnRClick) != 0};
}

OverviewAreas PlaceOverview(RECT strip, const OverviewSettings& settings, const CCalendar& calendar) {
    constexpr int Margin = 2;
    InflateRect(&strip, -Margin, -Margin);
    if (!ZoomOf(settings, calendar).showsUnits) return {strip, {}};

    std::vector<UnitEnum> units = UnitsToPick(calendar);
    std::ranges::reverse(units);  // the coarsest stands at the edge
    const long width = PixelsOf(settings.zoomUnitWidth), count = static_cast<long>(units.size());
    const long left = strip.right - count * width;
    RECT bars = strip, area = strip;
    // Cells that don't fit reach out past the left of the area and leave the bars no width: eight
    // units of 42 in a strip from 0 to 300 start at -36, while the area starts at 0.
    bars.right = area.left = std::max(left, strip.left);
    return {bars, UnitCells{std::move(units), left, width, area}};
}

UnitCells PlaceUnits(const UnitPick& pick, const RECT& bars, const OverviewSettings& settings,
                     const CCalendar& calendar) {
    std::vector<UnitEnum> units = UnitsToPick(calendar);
    const long width = std::max(PixelsOf(settings.zoomUnitWidth), 1);  // hosts may change it meanwhile
    // The search relies on the units being in rising order of the enum. A unit that isn't listed
    // gets the place of the next one.
    const auto present = std::ranges::lower_bound(units, pick.unit);
    const long before = static_cast<long>(present - units.begin());
    // Puts the present unit under the mouse: with x 100, width 42 and three units before it, the
    // cells start at (2 - 3) * 42 = -42, and the present one covers 84 to 126.
    return {std::move(units), bars.left + (pick.x / width - before) * width, width, bars};
}

PlanScale::PlanScale(const RECT& bars, const std::optional<BarDates>& plan) : bars(bars) {
    layout.width = Width(bars);
    layout.base = 0;
    layout.levels.resize(1);
    if (!plan || plan->Length() <= 0 || layout.width <= 0) return;
    // The second entry has no length and marks the end of the plan at the right edge.
    layout.levels[0] = {{{0, plan->start, plan->end}, {layout.width, plan->end, plan->end}}, layout.width};
}

DATE PlanScale::DateAt(long x) const {
    if (IsEmpty()) return NoDate;
    const double days = layout.LastDate() - layout.FirstDate();
    return ClampDate(layout.FirstDate() + days * (x - bars.left) / layout.width);
}
