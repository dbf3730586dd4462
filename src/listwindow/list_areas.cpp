/*
 * Divides the client area by cutting strips off a rectangle that shrinks with each cut. The order
 * of the cuts decides who gets the room: the scroll bars come first, then the overview, the chart
 * and the bands of the list. In a small window later bands get less or nothing, and the rows have
 * what is left.
 */
#include "listwindow/list_areas.h"

#include <algorithm>

#include "platform/drawing/gdi.h"

namespace {

// Each cuts a strip off the rectangle, as much as there is of it.
RECT TakeTop(RECT& from, int height) {
    RECT strip = from;
    // Both edges are set to the same value, so strip and rest meet without a gap. Asking for 30
    // where 20 are left gives 20 and an empty rest.
    strip.bottom = from.top = from.top + std::clamp(height, 0, Height(from));
    return strip;
}

RECT TakeBottom(RECT& from, int height) {
    RECT strip = from;
    strip.top = from.bottom = from.bottom - std::clamp(height, 0, Height(from));
    return strip;
}

RECT TakeSide(RECT& from, int width, bool left) {
    RECT strip = from;
    width = std::clamp(width, 0, Width(from));
    if (left) {
        strip.right = from.left = from.left + width;
    } else {
        strip.left = from.right = from.right - width;
    }
    return strip;
}

}  // namespace

ListAreas LayOutAreas(const BandSizes& sizes) {
    ListAreas areas = {};
    areas.drawing = {0, 0, std::max(sizes.client.cx, 0L), std::max(sizes.client.cy, 0L)};

    RECT strip = TakeBottom(areas.drawing, sizes.horizontalBar);
    areas.verticalBar = TakeSide(areas.drawing, sizes.verticalBar, sizes.rightToLeft);
    areas.sizeBox = TakeSide(strip, sizes.verticalBar, sizes.rightToLeft);

    RECT rest = areas.drawing;
    areas.overview = TakeTop(rest, sizes.overview);
    areas.verticalBar.top = areas.overview.bottom;
    (sizes.rightToLeft ? areas.overview.left : areas.overview.right) =
        sizes.rightToLeft ? areas.verticalBar.left : areas.verticalBar.right;

    areas.chart = TakeSide(rest, sizes.chart, sizes.chartOnLeft);
    // The same cut as above, made in the bottom strip, so that the horizontal bar stands under the
    // list only. The chart is lengthened over its own part at the end.
    TakeSide(strip, sizes.chart, sizes.chartOnLeft);
    areas.horizontalBar = strip;
    areas.list = {rest.left, areas.drawing.top, rest.right, areas.drawing.bottom};

    areas.sortBar = TakeTop(rest, sizes.sortBar);
    areas.header = TakeTop(rest, sizes.header);
    areas.histogram = TakeBottom(rest, sizes.histogram);
    areas.filterBar = TakeBottom(rest, sizes.filterBar);
    areas.lockedTop = TakeTop(rest, sizes.lockedTop);
    areas.lockedBottom = TakeBottom(rest, sizes.lockedBottom);
    areas.rows = rest;

    areas.chart.top = areas.sortBar.bottom;
    areas.chart.bottom = strip.bottom;
    return areas;
}
