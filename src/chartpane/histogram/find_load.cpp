/*
 * Answers from loads that are already summed. FindLoad goes by a date or by "max" and "min", and
 * narrows the sum by types and groups; FindLoadAt goes from a pixel to the unit, the slice and the
 * type drawn there.
 */
#include "chartpane/histogram/find_load.h"

#include <algorithm>
#include <cwchar>

#include "chartpane/histogram/load_slices.h"
#include "platform/com/variant_text.h"
#include "platform/split_text.h"
#include "platform/text_case.h"

namespace {

std::vector<std::wstring> ReadNames(const VARIANT& list) {
    std::vector<std::wstring> names;
    const std::wstring text = VariantToText(list);
    if (text.empty()) return names;
    for (const std::wstring_view name : SplitText(text, L",")) names.emplace_back(name);
    return names;
}

std::vector<long> ReadPlaces(const VARIANT& list) {
    std::vector<long> places;
    // Text that doesn't begin with a number gives 0.
    for (const std::wstring& place : ReadNames(list)) places.push_back(std::wcstol(place.c_str(), nullptr, 10));
    return places;
}

// The unit in which the date lies.
std::optional<size_t> FindUnit(const std::vector<LoadUnit>& units, DATE date) {
    // Dates are fractions of days and may fall just short of a start by rounding: 99.999999 still
    // counts as 100.
    constexpr double HalfSecond = 0.5 / 86400;
    date += HalfSecond;
    // With starts 10, 20 and 30, the date 25 finds 30, so the unit is the one before, at 1. A date
    // in a gap between units has none.
    const auto next = std::ranges::upper_bound(units, date, {}, &LoadUnit::start);
    if (next == units.begin() || date >= std::prev(next)->end) return std::nullopt;
    return next - units.begin() - 1;
}

}  // namespace

double FindLoad(const Loads& loads, const VARIANT& date, const VARIANT& types, const VARIANT& groups) {
    const std::vector<std::wstring> names = ReadNames(types);
    const std::vector<long> places = ReadPlaces(groups);
    const std::wstring which = VariantToText(date);
    const bool isMax = EqualsIgnoringCase(which, L"max");
    if (!isMax && !EqualsIgnoringCase(which, L"min")) {
        const std::optional<size_t> unit = FindUnit(loads.units, VariantToDateOrNow(date));
        return unit ? loads.SumAt(*unit, names, places).value_or(-1) : -1;
    }
    std::vector<double> sums;
    for (size_t unit = 0; unit < loads.units.size(); unit++) {
        if (const auto sum = loads.SumAt(unit, names, places)) sums.push_back(*sum);
    }
    if (sums.empty()) return -1;
    // The minimum is sought downwards from the maximum: sums 0, 3, 5 give 3, and sums of 0 alone
    // give 0.
    double found = std::ranges::max(sums);
    for (const double sum : sums) {
        if (!isMax && sum) found = std::min(found, sum);  // units without any load are no minimum
    }
    return found;
}

double FindLoadAt(const Loads& loads, const RECT& area, POINT point) {
    // The units count from the left edge of the area, the point doesn't.
    const long x = point.x - area.left;
    const auto unit =
        std::ranges::find_if(loads.units, [x](const LoadUnit& at) { return at.left <= x && x < at.right; });
    if (unit == loads.units.end()) return 0;
    for (const LoadSlice& slice : PlaceLoads(loads, area)) {
        if (!PtInRect(&slice.rect, point)) continue;
        for (const TypeLoads& type : slice.group->types) {
            const double load = type.loads[unit - loads.units.begin()];
            // The first type in the group's order whose load reaches up to the point wins, even if
            // a later one does so too.
            if (load && point.y >= slice.TopOf(load)) return type.Shown(load);
        }
    }
    return 0;
}
