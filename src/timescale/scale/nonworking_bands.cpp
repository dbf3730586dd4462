/*
 * Turns the units of the base level into pixel bands of nonworking time. For the whole scale the
 * units go to CNonworkingBands, singly or as stretches to look into; days and hours gather in two
 * lists that Bands merges into one. For an item its own working time is asked along the pixels
 * instead. Units have to come from left to right, since merging compares neighbours and Bands
 * searches by x.
 */
#include "timescale/scale/nonworking_bands.h"

#include <algorithm>
#include <cmath>

#include "timescale/calendar/working_time.h"
#include "timescale/scale/time_scale.h"

namespace {

constexpr double kHour = 1.0 / 24;
constexpr int kLongestStretch = 32;  // in days: a month is shown in detail, nothing longer

// Calls `take` with each run of days or hours for which `isMarked` is true: where in the stretch it begins and how long
// it is, both in days.
template <class IsMarked, class Take>
void FindRuns(DATE start, DATE end, double step, IsMarked isMarked, Take take) {
    // The small amount taken off keeps a rounding error from adding a unit: 24.0000001 hours are
    // 24, not 25.
    const int count = static_cast<int>(std::ceil((end - start) / step - 1e-6));
    for (int unit = 0; unit < count; ++unit) {
        // The inner loop stops at a unit that isn't marked, so the outer one may step over it
        // without asking again.
        const int first = unit;
        while (unit < count && isMarked(start + unit * step)) ++unit;
        // The last unit may reach beyond the stretch, so the run is cut at its end.
        if (unit > first) take(first * step, std::min((unit - first) * step, end - start - first * step));
    }
}

}  // namespace

void CNonworkingBands::AddUnit(DATE start, int x, int width, UnitEnum unit) {
    if (width <= 0 || !m_shown.IsMarked(start, unit)) return;
    // Days come before hours: an hour on a nonworking day goes to the days if those are marked.
    const bool isDay = m_shown.MarksDays() && m_shown.Nonworking().IsDay(start);
    (isDay ? m_days : m_hours).push_back({x, width, !isDay});
}

void CNonworkingBands::AddStretch(DATE start, DATE end, int x, int width, UnitEnum unit) {
    // An empty stretch has to be turned away here, because AddDays and AddHours divide by its
    // length.
    if (width <= 0 || end <= start || end - start >= kLongestStretch || !m_shown.MarksTime()) return;
    // Days go first, since AddHours leaves out what m_days already covers.
    if (m_shown.MarksDays()) AddDays(start, end, x, width);
    if (m_shown.Nonworking().GetHours() && unit >= ovHour) AddHours(start, end, x, width);
}

void CNonworkingBands::AddDays(DATE start, DATE end, int x, int width) {
    constexpr int kNarrowest = 3;
    const double pixels = width / (end - start);
    const auto isMarked = [&](DATE date) { return m_shown.Nonworking().IsDay(date); };
    FindRuns(start, end, 1, isMarked, [&](double from, double days) {
        const int bandWidth = static_cast<int>(days * pixels);
        // With 30 days in 60 pixels a single day has 2 pixels and is dropped, while two in a row
        // have 4 and stay.
        if (bandWidth >= kNarrowest) m_days.push_back({x + static_cast<int>(from * pixels), bandWidth, false});
    });
}

void CNonworkingBands::AddHours(DATE start, DATE end, int x, int width) {
    const double pixels = width / (end - start);
    const CNonworkingTime& nonworking = m_shown.Nonworking();
    const bool hidesHours = m_shown.HidesTime();  // those of the days on which somebody works
    const auto isMarked = [&](DATE date) {
        // FindRuns steps through hidden hours too. Where those of working days are hidden, only
        // hours on nonworking days may be marked.
        return nonworking.IsHour(PartsOfDate(date).hour) && (!hidesHours || nonworking.IsDay(date));
    };
    FindRuns(start, end, kHour, isMarked, [&](double from, double days) {
        const NonworkingBand band = {x + static_cast<int>(from * pixels),
                                     static_cast<int>(std::nearbyint(days * pixels)), true};
        const bool isCovered = std::ranges::any_of(m_days, [&](const NonworkingBand& day) {
            return day.x <= band.x && band.x + band.width <= day.x + day.width;
        });
        if (band.width > 0 && !isCovered) m_hours.push_back(band);
    });
}

std::vector<NonworkingBand> CNonworkingBands::Bands() const {
    std::vector<NonworkingBand> days = m_days, bands = m_hours;
    MergeBands(days);
    MergeBands(bands);
    // Where a day and a band of hours begin at the same pixel, the hours stay. The search needs
    // `bands` sorted by x, so it comes before the days are appended.
    std::erase_if(days, [&](const NonworkingBand& day) {
        return std::ranges::binary_search(bands, day.x, {}, &NonworkingBand::x);
    });
    const auto hours = static_cast<std::ptrdiff_t>(bands.size());
    bands.insert(bands.end(), days.begin(), days.end());
    std::ranges::inplace_merge(bands, bands.begin() + hours, {}, &NonworkingBand::x);
    return bands;
}

void MergeBands(std::vector<NonworkingBand>& bands) {
    constexpr int kNearest = 3, kNarrowest = 8;
    std::vector<NonworkingBand> merged;
    for (const NonworkingBand& band : bands) {
        if (!merged.empty()) {
            NonworkingBand& last = merged.back();
            // Rounding can leave a small gap or overlap between neighbours; less than 3 pixels of
            // it still joins them.
            if (std::abs(band.x - last.x - last.width) < kNearest) {
                last.width += band.width;
                continue;
            }
            // Judged only when the next band stands apart, as the last one can't grow any more:
            // two touching bands of 5 pixels stay as one of 10.
            if (last.width < kNarrowest) merged.pop_back();
        }
        merged.push_back(band);
    }
    bands = std::move(merged);
}

std::vector<NonworkingBand> FindNonworkingBands(CViewTimeScaleLevels& scale) {
    const ScaleLayout& layout = scale.Layout();
    if (!layout.HasUnits()) return {};
    const UnitStep step = scale.GetBaseStep();
    CNonworkingBands bands(scale.shown);
    for (size_t unit = 0; unit < layout.Base()->Count(); ++unit) {
        const ScaleUnit& place = layout.Base()->units[unit];
        const int width = layout.Base()->WidthOf(unit);
        // A magnified unit is looked into even if it is a single day, with the unit of its own
        // format deciding whether hours are marked.
        if (const auto zoom = layout.MagnifiedAt(unit) ? scale.InsideZoomAt(place.start) : nullptr) {
            bands.AddStretch(place.start, place.end, place.x, width, scale.zooms.FormatOf(*zoom).step.unit);
        } else if (step.count == 1 && step.unit >= ovDay) {
            bands.AddUnit(place.start, place.x, width, step.unit);
        } else {
            bands.AddStretch(place.start, place.end, place.x, width, step.unit);
        }
    }
    return bands.Bands();
}

std::vector<NonworkingBand> FindNonworkingBands(CViewTimeScaleLevels& scale, const IOwnWorkingTime& ofItem) {
    const ScaleLayout& layout = scale.Layout();
    std::vector<NonworkingBand> bands;
    if (!layout.HasUnits()) return bands;

    // Kept from one unit to the next, so that a band runs on across their border.
    bool isInBand = false;
    for (size_t unit = 0; unit < layout.Base()->Count(); ++unit) {
        const ScaleUnit& place = layout.Base()->units[unit];
        const int width = layout.Base()->WidthOf(unit);
        // One unit this long leaves the item without any bands, also those found so far.
        if (place.end - place.start >= kLongestStretch) return {};
        // The formulas are asked for each pixel, or for each unit inside of a magnified one.
        const MagnifiedUnit* magnified = layout.MagnifiedAt(unit);
        const double count = magnified ? static_cast<double>(magnified->inside.Count()) : 0;
        // A magnified unit of 200 pixels with 8 units inside is asked 8 times, every 25 pixels,
        // but never more than once a pixel.
        const double step = count > 0 ? std::max(width / count, 1.0) : 1;
        // Added fractions may end just short of the width: three steps of 33.33 could stop at
        // 99.9999, and rounding up prevents a fourth question there.
        for (double x = 0; std::ceil(x) < width; x += step) {
            const bool isNonworking = ofItem.IsNonworking(place.start + x * (place.end - place.start) / width);
            const int left = place.x + static_cast<int>(x), right = place.x + static_cast<int>(x + step);
            if (isNonworking && !isInBand) bands.push_back({left, 0, false});
            // Measured from the left edge of the band instead of adding up steps, so rounding
            // errors don't grow.
            if (isNonworking) bands.back().width = right - bands.back().x;
            isInBand = isNonworking;
        }
    }
    MergeBands(bands);
    return bands;
}
