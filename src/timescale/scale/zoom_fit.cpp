/*
 * Picks one of the labelled units, days at the finest, for a range of dates, and bundles several
 * into a step where single ones would be too narrow. A range of less than a whole day gets hours
 * and leaves the unit width alone.
 */
#include "timescale/scale/zoom_fit.h"

#include <algorithm>
#include <cmath>

#include "timescale/calendar/calendar.h"

namespace {

const UnitRow& RowOf(UnitEnum unit) { return UnitTable[IndexOfUnit(unit)]; }

}  // namespace

ZoomFit FitZoom(DATE start, DATE end, long width, long minUnitWidth, const CCalendar& calendar) {
    const int64_t days = static_cast<int64_t>(std::abs(ClampDate(end) - ClampDate(start)));
    if (!days) return {{ovHour, 1}, {}};

    const auto finer = [&](UnitEnum unit) { return calendar.GetNextLabeledUnit(unit).value_or(ovHour); };
    UnitEnum unit = calendar.GetFirstLabeledUnit().value_or(ovDay);
    while (unit < ovDay && RowOf(unit).days > days) unit = finer(unit);
    unit = std::min(unit, ovDay);

    // Finer units are taken as long as they aren't too many.
    const int64_t smallest = std::max(minUnitWidth, 1L);
    int64_t units = days / RowOf(unit).days;
    for (UnitEnum next; unit < ovDay && (next = finer(unit)) <= ovDay; unit = next, units = days / RowOf(unit).days) {
        if (width / std::max<int64_t>(units * days / RowOf(unit).days, 1) < smallest) break;
    }

    long count = 1;
    int64_t unitWidth = width / (units + 1);
    if (unitWidth < smallest) {
        // Bundling aims at about twice the least width: 365 units in 800 pixels get 800 / 366 = 2
        // each, so with a least of 12 the count is 24 / 2 = 12 and the width 800 / (30 + 1) = 25.
        count = static_cast<long>(2 * smallest / std::max<int64_t>(unitWidth, 1));
        unitWidth = width / (units / count + 1);
    }
    return {{unit, count}, static_cast<long>(std::max(unitWidth, smallest))};
}
