/*
 * Checks how LayOutAreas divides the client area of a list window into bands. The tests start from
 * the same sizes, in which no band is empty, change what they are about and compare the rectangles
 * that come back. They cover the usual order, the mirrored one and a window that is too small.
 */
#include "listwindow/list_areas.h"

#include <gtest/gtest.h>

#include "platform/drawing/gdi.h"

// This and the comparison below stand outside the unnamed namespace because googletest finds them
// through the namespace of RECT, the global one.
static void PrintTo(const RECT& r, std::ostream* out) {
    *out << '(' << r.left << ", " << r.top << ", " << r.right << ", " << r.bottom << ')';
}
static bool operator==(const RECT& a, const RECT& b) {
    return EqualRect(&a, &b);
}

namespace {

BandSizes Everything() {
    return {.client = {600, 400},
            .verticalBar = 16,
            .horizontalBar = 15,
            .chart = 200,
            .overview = 20,
            .sortBar = 25,
            .header = 18,
            .lockedTop = 36,
            .lockedBottom = 18,
            .filterBar = 21,
            .histogram = 40};
}

TEST(ListAreas, BandsFollowEachOtherWithoutGaps) {
    const ListAreas areas = LayOutAreas(Everything());
    EXPECT_EQ(areas.overview, (RECT{0, 0, 600, 20}));
    EXPECT_EQ(areas.sortBar, (RECT{0, 20, 384, 45}));
    EXPECT_EQ(areas.header, (RECT{0, 45, 384, 63}));
    EXPECT_EQ(areas.lockedTop, (RECT{0, 63, 384, 99}));
    // The rows get what is left: 400 less 193 for the other bands and the horizontal bar is 207
    // pixels, from 99 to 306.
    EXPECT_EQ(areas.rows, (RECT{0, 99, 384, 306}));
    EXPECT_EQ(areas.lockedBottom, (RECT{0, 306, 384, 324}));
    EXPECT_EQ(areas.filterBar, (RECT{0, 324, 384, 345}));
    EXPECT_EQ(areas.histogram, (RECT{0, 345, 384, 385}));
    EXPECT_EQ(areas.chart, (RECT{384, 45, 584, 400}));
    EXPECT_EQ(areas.horizontalBar, (RECT{0, 385, 384, 400}));
    EXPECT_EQ(areas.verticalBar, (RECT{584, 20, 600, 385}));
    EXPECT_EQ(areas.sizeBox, (RECT{584, 385, 600, 400}));
}

TEST(ListAreas, RightToLeftMirrorsBarsAndChart) {
    BandSizes sizes = Everything();
    sizes.rightToLeft = sizes.chartOnLeft = true;
    const ListAreas areas = LayOutAreas(sizes);
    EXPECT_EQ(areas.overview, (RECT{0, 0, 600, 20}));
    EXPECT_EQ(areas.verticalBar, (RECT{0, 20, 16, 385}));
    EXPECT_EQ(areas.chart, (RECT{16, 45, 216, 400}));
    EXPECT_EQ(areas.header, (RECT{216, 45, 600, 63}));
    EXPECT_EQ(areas.horizontalBar, (RECT{216, 385, 600, 400}));
}

TEST(ListAreas, AWindowTooSmallForItsBandsHasNoneOfNegativeSize) {
    BandSizes sizes = Everything();
    sizes.client = {100, 50};
    const ListAreas areas = LayOutAreas(sizes);
    // 100 - 16 - 200 would be a width of -116, so it stops at 0; the height is 50 - 15 = 35.
    EXPECT_EQ(areas.list, (RECT{0, 0, 0, 35}));
    for (const RECT& rect : {areas.overview, areas.sortBar, areas.header, areas.lockedTop, areas.rows,
                             areas.lockedBottom, areas.filterBar, areas.histogram, areas.chart}) {
        EXPECT_TRUE(Width(rect) >= 0 && Height(rect) >= 0 && rect.bottom <= 50) << testing::PrintToString(rect);
    }
}

}  // namespace
