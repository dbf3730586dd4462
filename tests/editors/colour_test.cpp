// The grid that offers colours.
#include <gtest/gtest.h>

#include "editors/colour/colour_palette.h"

namespace {

TEST(ColourPalette, IsWalkedWithArrowKeys) {
    using namespace palette;
    CustomColours custom;
    // White in all custom cells keeps them from matching the colours looked up below.
    custom.fill(RGB(255, 255, 255));
    EXPECT_EQ(Find(RGB(0, 255, 0), custom), 20);
    EXPECT_EQ(Find(RGB(1, 2, 3), custom), None);
    // Right wraps from the last of 64 cells to the first, but left stops at 0. Up goes back by 8,
    // the length of a row.
    EXPECT_EQ(CellBeside(63, VK_RIGHT), 0);
    EXPECT_EQ(CellBeside(0, VK_LEFT), 0);
    EXPECT_EQ(CellBeside(20, VK_UP), 12);
    EXPECT_EQ(CellBeside(None, VK_RIGHT), 0);
    EXPECT_EQ(CellBeside(None, VK_LEFT), None);
    EXPECT_EQ(At({1, 1}), 0);
    EXPECT_EQ(At({119, 119}), 63);
    EXPECT_EQ(At({0, 5}), None);
}

}  // namespace
