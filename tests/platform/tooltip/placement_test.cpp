/*
 * Checks two calculations for a tooltip's rectangle: placing a box of a given size around a point
 * by its alignment, and pushing a rectangle back onto a monitor.
 */
#include "platform/tooltip/placement.h"

#include <gtest/gtest.h>

namespace {

TEST(ToolTipPlacement, FollowsTheAlignment) {
    // For a box of 30 by 11, value 1 gives 100 - 30 = 70 as the left edge, and 0x10 centres both
    // ways: 100 - 15 = 85 and 100 - 5 = 95, since 11 / 2 is cut to 5.
    const struct {
        int alignment;
        POINT corner;
    } cases[] = {
        {0, {100, 100}},   {1, {70, 100}},   {2, {100, 89}},    {3, {70, 89}},    {0x10, {85, 95}},
        {0x11, {100, 95}}, {0x12, {70, 95}}, {0x13, {85, 100}}, {0x14, {85, 89}}, {0x1F, {85, 95}},
    };
    for (const auto& now : cases) {
        const RECT place = PlaceToolTip({100, 100}, {30, 11}, static_cast<ToolTipAlignment>(now.alignment));
        EXPECT_EQ(place.left, now.corner.x) << now.alignment;
        EXPECT_EQ(place.top, now.corner.y) << now.alignment;
    }
}

TEST(ToolTipPlacement, StaysOnTheMonitor) {
    constexpr RECT Monitor = {-100, 0, 100, 50};
    // The last rectangle is 300 wide on a monitor of 200, so the left edge wins.
    const struct {
        RECT wanted;
        POINT corner;
    } cases[] = {
        {{10, 10, 20, 20}, {10, 10}},
        {{95, 45, 105, 55}, {90, 40}},
        {{-120, -5, -110, 5}, {-100, 0}},
        {{0, 0, 300, 10}, {-100, 0}},
    };
    for (const auto& now : cases) {
        const RECT place = KeepWithin(now.wanted, Monitor);
        EXPECT_EQ(place.left, now.corner.x);
        EXPECT_EQ(place.top, now.corner.y);
    }
}

}  // namespace
