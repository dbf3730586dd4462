/*
 * Places labels at even strides of units, widening the stride until the widest label met so far
 * fits, and falls back to the start and the middle.
 */
#include "timescale/scale/inside_labels.h"

#include <algorithm>

#include "timescale/labels/date_caption.h"
#include "timescale/scale/inside_zooms.h"

std::vector<InsideLabel> PlaceInsideLabels(const CInsideUnits& inside, int width, int seen,
                                           const CInsideZoomLevel& format, HDC dc, const CCalendar& calendar,
                                           IHTMLCaptionHost* host) {
    constexpr int Margins = 4;  // beside a label, both together
    std::vector<InsideLabel> labels;
    if (!inside.Count() || width <= 0) return labels;

    CDateCaption caption(calendar, host);
    caption.SetText(format.insideLabel);
    const double unitWidth = static_cast<double>(width) / inside.Count();
    int64_t stride = 1;  // every third hour is labelled, say, or every second month
    for (int64_t unit = 0; unit < inside.Count();) {
        const double x = unit * unitWidth;
        if (x > seen) break;
        const LONG labelWidth = caption.Measure(dc, inside.StartOf(unit)).cx;
        // Starts over with a wider stride: a label of 30 and units of 10 give 34 / 10 = 3, plus 1,
        // so every fourth. The stride only grows, so this ends.
        if (const auto needed = static_cast<int64_t>((labelWidth + Margins) / unitWidth) + 1; needed > stride) {
            stride = needed;
            labels.clear();
            unit = 0;
            continue;
        }
        // A label that would cross the right end is left out.
        if (labelWidth < width - x) labels.push_back({static_cast<int>(x), inside.StartOf(unit)});
        unit += stride;
    }
    if (labels.size() > 2) return labels;

    // For 24 units in a width of 48 these stand at 0 and 24.
    const int64_t middle = inside.Count() / 2;
    labels = {{0, inside.StartOf(0)}};
    if (middle) labels.push_back({static_cast<int>(middle * unitWidth), inside.StartOf(middle)});
    return labels;
}
