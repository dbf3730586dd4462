/*
 * Works out where loads stand, without painting. The band is cut into splitter, loads and header,
 * and the loads into one slice per group; a slice then turns loads into pixels for the curves and
 * the marks of the scales. A slice points into the loads it was made from, which must outlive it.
 */
#include "chartpane/histogram/load_slices.h"

#include <algorithm>
#include <cmath>

#include "platform/drawing/gdi.h"

HistogramAreas PlaceHistogram(const RECT& band, long splitterHeight, long headerHeight) {
    HistogramAreas areas = {band, band, band};
    // The splitter gets its room first, then the header, and the loads what is left. A band of 10
    // with a splitter of 6 and a header of 20 gives 6, 4 and nothing for the loads.
    areas.splitter.bottom = areas.loads.top = std::min(band.top + splitterHeight, band.bottom);
    areas.header.top = areas.loads.bottom = std::max(band.bottom - headerHeight, areas.loads.top);
    return areas;
}

long LoadSlice::TopOf(double load) const {
    const double height = std::clamp(load * pixelsPerUnit, 0.0, static_cast<double>(Height(rect)));
    return rect.bottom - std::lround(height);
}

std::vector<LoadSlice> PlaceLoads(const Loads& loads, const RECT& area) {
    std::vector<LoadSlice> slices;
    const std::span<const GroupLoads> groups = loads.Shown();
    const long height = groups.empty() ? 0 : Height(area) / static_cast<long>(groups.size());
    // With fewer pixels than groups there are no slices at all.
    if (height <= 0) return slices;
    RECT rect = area;
    for (const GroupLoads& group : groups) {
        // The last slice takes the rest of the division: 100 pixels for three groups are 33, 33
        // and 34. The scale uses 33 for each, so equal loads are equally high in all groups.
        rect.bottom = &group == &groups.back() ? area.bottom : rect.top + height;
        slices.push_back({&group, rect, height / loads.scale});
        rect.top = rect.bottom;
    }
    return slices;
}

std::vector<POINT> JoinLoads(std::span<const LoadUnit> units, std::span<const long> heights, long left, long curve) {
    std::vector<POINT> line;
    if (units.empty()) return line;
    if (curve & ovRectangularCurve) {
        for (size_t i = 0; i < units.size(); i++) {
            line.push_back({left + units[i].left, heights[i]});
            line.push_back({left + units[i].right, heights[i]});
        }
        return line;
    }
    // Points at both outer edges let the curve span the units in full, not just from middle to
    // middle.
    std::vector<POINT> middles = {{left + units.front().left, heights.front()}};
    for (size_t i = 0; i < units.size(); i++) {
        middles.push_back({left + (units[i].left + units[i].right) / 2, heights[i]});
    }
    middles.push_back({left + units.back().right, heights.back()});

    // A soft step is level at each unit; a round curve leans there towards the next one.
    const auto slopeAt = [&](size_t i) {
        if (!(curve & ovRoundCurve) || i == 0 || i + 1 == middles.size()) return 0.0;
        // Units narrower than a pixel can share a middle; the minimum avoids a division by zero.
        const double width = std::max(middles[i + 1].x - middles[i - 1].x, 1L);
        return (middles[i + 1].y - middles[i - 1].y) / width;
    };
    const auto [highest, lowest] = std::ranges::minmax(heights);
    line.push_back(middles.front());
    for (size_t i = 1; i < middles.size(); i++) {
        const POINT from = middles[i - 1], to = middles[i];
        const long width = to.x - from.x;
        constexpr long PixelsPerPiece = 3;
        // At least one piece, so that a narrow stretch still reaches its end point. A width of 10
        // gives points at 3, 6 and 10.
        const long pieces = std::max(width / PixelsPerPiece, 1L);
        for (long piece = 1; piece <= pieces; piece++) {
            const double t = static_cast<double>(piece) / pieces, rest = 1 - t;
            // A cubic that meets both points with the slopes given there. With level ends it is
            // halfway up at half the width.
            const double y = from.y * rest * rest * (1 + 2 * t) + to.y * t * t * (3 - 2 * t) +
                             width * (slopeAt(i - 1) * t * rest * rest - slopeAt(i) * t * t * rest);
            // A leaning curve can swing past its points; the clamp keeps it between the highest
            // and the lowest load.
            line.push_back({from.x + width * piece / pieces, std::clamp(std::lround(y), highest, lowest)});
        }
    }
    return line;
}

// 1, 2, 5, 10, 20, 50… so that scales are easy to read.
static double NextRound(double number) {
    const double tens = std::pow(10, std::floor(std::log10(std::max(number, 1.0))));
    for (const int digit : {1, 2, 5}) {
        if (digit * tens >= number) return digit * tens;
    }
    // Reached above 5 times the power of ten: 7 becomes 10, while 12 becomes 20.
    return 10 * tens;
}

std::vector<LoadMark> PlaceMarks(const LoadSlice& slice, double scale, bool isPercent, long textHeight) {
    std::vector<LoadMark> marks;
    const long height = Height(slice.rect);
    double step = isPercent ? 0.1 : 2;
    if (!isPercent && scale > 4) step = std::max(std::floor(scale / std::max(height / 8, 1L)) * 2, 2.0);
    // With a load of 10 on 100 pixels and a text height of 12, a step of 2 takes 20 pixels and
    // stays: numbers at 2, 4 and so on to 10, ticks between them.
    step *= NextRound(textHeight / std::max(step * slice.pixelsPerUnit, 1e-300));  // as many as have room
    // With a larger step not even the first halfway mark would fit, so a single number marks the
    // top.
    if (!(step < scale * 2)) step = scale;
    const bool hasHalves = step * slice.pixelsPerUnit > 4;
    // The small surplus keeps the topmost mark despite rounding, and the second limit ends the
    // loop when steps are tiny.
    for (int half = 1; half * step / 2 <= scale * (1 + 1e-9) && half <= 2 * height; half++) {
        const bool hasText = half % 2 == 0;
        if (hasText || hasHalves) marks.push_back({half * step / 2, slice.TopOf(half * step / 2), hasText});
    }
    return marks;
}
