/*
 * Stacks entries of equal height from a given top one into an area, giving up a button's height at
 * each end beyond which more entries lie.
 */
#include "listwindow/header/float_bar_layout.h"

#include <algorithm>

FloatBarLayout LayOutFloatBar(const FloatBarSizes& sizes, long top) {
    const RECT& area = sizes.area;
    const long room = area.bottom - area.top;
    const auto fitting = [&](long without) { return std::max((room - without) / std::max(sizes.entry, 1L), 1L); };
    FloatBarLayout layout;
    // The last page has only the upper button, so a room of 100 with 8 entries of 20 and a button
    // of 10 fits 4 there and stops at top 4.
    layout.top = std::clamp(top, 0L, std::max(sizes.count - fitting(sizes.button), 0L));
    if (sizes.count <= fitting(0)) layout.top = 0;

    RECT rest = area;
    if (layout.top > 0) {
        layout.up = {area.left, area.top, area.right, std::min(area.top + sizes.button, area.bottom)};
        rest.top = layout.up.bottom;
    }
    if ((sizes.count - layout.top) * sizes.entry > rest.bottom - rest.top) {
        layout.down = {area.left, std::max(area.bottom - sizes.button, rest.top), area.right, area.bottom};
        rest.bottom = layout.down.top;
    }
    for (long index = layout.top; index < sizes.count; index++) {
        const RECT entry = {rest.left, rest.top, rest.right, rest.top + sizes.entry};
        // The first entry stands even where it is too high.
        if (entry.bottom > rest.bottom && !layout.entries.empty()) break;
        layout.entries.push_back(entry);
        rest.top = entry.bottom;
    }
    return layout;
}

long FloatBarPage(const FloatBarSizes& sizes) {
    return std::max((sizes.area.bottom - sizes.area.top - 2 * sizes.button) / std::max(sizes.entry, 1L), 1L);
}
