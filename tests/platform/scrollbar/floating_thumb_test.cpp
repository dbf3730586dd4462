/*
 * Checks where the floating thumb and the wider band of a thin scroll bar are placed. Around
 * describes bars at the edges of one fixed window, on a screen that can be made narrower, and the
 * tests compare the resulting rectangles.
 */
#include "platform/scrollbar/floating_thumb.h"

#include <gtest/gtest.h>

namespace OVSCROLLBAR {
namespace {

// A window of 300 x 200 at 100, 100 with a thin bar at one of its edges.
BarSurroundings Around(const RECT& bar, bool isHorizontal, const RECT& screen = {0, 0, 1000, 800}) {
    return {bar, {100, 100, 400, 300}, screen, isHorizontal};
}

TEST(FloatingThumb, StandsOutsideOfTheWindowWhereTheMouseIs) {
    // The thumb is 24 by 64 and centred on the mouse along the bar: 200 - 32 = 168. Across it, it
    // touches the window from outside: 100 - 24 = 76 at the left. On a screen ending at 410 it
    // would reach 424, so it moves to the inner side of the bar, 395 - 24 = 371. Near an end it
    // stops with the bar: 300 - 64 = 236.
    const struct {
        const char* name;
        BarSurroundings around;
        POINT mouse, corner;
    } cases[] = {
        {"right edge", Around({395, 100, 400, 300}, false), {396, 200}, {400, 168}},
        {"left edge", Around({100, 100, 105, 300}, false), {101, 200}, {76, 168}},
        {"the screen ends", Around({395, 100, 400, 300}, false, {0, 0, 410, 800}), {396, 200}, {371, 168}},
        {"not above the bar", Around({395, 100, 400, 300}, false), {396, 110}, {400, 100}},
        {"nor below it", Around({395, 100, 400, 300}, false), {396, 295}, {400, 236}},
        {"lower edge", Around({100, 295, 400, 300}, true), {200, 296}, {188, 300}},
        {"upper edge", Around({100, 100, 400, 105}, true), {200, 101}, {188, 36}},
    };
    for (const auto& place : cases) {
        SCOPED_TRACE(place.name);
        const RECT thumb = PlaceFloatingThumb(place.around, {24, 64}, place.mouse);
        EXPECT_EQ(thumb.left, place.corner.x);
        EXPECT_EQ(thumb.top, place.corner.y);
    }
}

TEST(FloatingThumb, ComesNearAThinBar) {
    const RECT atRight = BandAlong(Around({395, 100, 400, 300}, false), {17, 17});
    // The 5 pixel bar grows to 17 inwards, keeping its outer edge: 400 - 17 = 383.
    EXPECT_EQ(atRight.left, 383);
    EXPECT_EQ(atRight.right, 400);
    const RECT atTop = BandAlong(Around({100, 100, 400, 105}, true), {17, 17});
    EXPECT_EQ(atTop.top, 100);
    EXPECT_EQ(atTop.bottom, 117);
}

}  // namespace
}  // namespace OVSCROLLBAR
