#include "timescale/scale/nonworking_bands.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double kHour = 1.0 / 24;
constexpr int kLongestStretch = 32;  // in days: a month is shown in detail, nothing longer

// Calls `take` with each run of days or hours for which `isMarked` is true: the part of the stretch where it begins, and
// its length in days.
template <class IsMarked, class Take>
void FindRuns(DATE start, DATE end, double step, IsMarked isMarked, Take take) {
    const int count = static_cast<int>(std::ceil((end - start) / step - 1e-6));
    for (int unit = 0; unit < count; ++unit) {
        const int first = unit;
        while (unit < count && isMarked(start + unit * step)) ++unit;
        if (unit > first) take(first * step, std::min((unit - first) * step, end - start - first * step));
    }
}

}  // namespace

void CNonworkingBands::AddUnit(DATE start, int x, int width, UnitEnum unit) {
    if (width <= 0 || !m_shown.IsMarked(start, unit)) return;
    const bool isDay = m_shown.MarksDays() && m_shown.Nonworking().IsDay(start);
    (isDay ? m_days : m_hours).push_back({x, width, !isDay});
}

void CNonworkingBands::AddStretch(DATE start, DATE end, int x, int width, UnitEnum unit) {
    if (width <= 0 || end <= start || end - start >= kLongestStretch || !m_shown.MarksTime()) return;
    if (m_shown.MarksDays()) AddDays(start, end, x, width);
    if (m_shown.Nonworking().GetHours() && unit >= ovHour) AddHours(start, end, x, width);
}

void CNonworkingBands::AddDays(DATE start, DATE end, int x, int width) {
    constexpr int kNarrowest = 3;
    const double pixels = width / (end - start);
    const auto isMarked = [&](DATE date) { return m_shown.Nonworking().IsDay(date); };
    FindRuns(start, end, 1, isMarked, [&](double from, double days) {
        const int bandWidth = static_cast<int>(days * pixels);
        if (bandWidth >= kNarrowest) m_days.push_back({x + static_cast<int>(from * pixels), bandWidth, false});
    });
}

void CNonworkingBands::AddHours(DATE start, DATE end, int x, int width) {
    const double pixels = width / (end - start);
    const CNonworkingTime& nonworking = m_shown.Nonworking();
    const bool hidesHours = m_shown.HidesTime();  // those of the days on which somebody works
    const auto isMarked = [&](DATE date) {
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
            if (std::abs(band.x - last.x - last.width) < kNearest) {
                last.width += band.width;
                continue;
            }
            if (last.width < kNarrowest) merged.pop_back();
        }
        merged.push_back(band);
    }
    bands = std::move(merged);
}
