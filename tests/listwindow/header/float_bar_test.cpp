/*
 * Checks which entries a float bar shows and when it needs scroll buttons.
 */
#include "listwindow/header/float_bar_layout.h"

#include <gtest/gtest.h>

TEST(FloatBar, ShowsScrollButtonsWhereEntriesAreLeft) {
    const struct {
        long count, top;
        long first, shown;
        bool up, down;
    } cases[] = {{5, 0, 0, 5, false, false}, {5, 3, 0, 5, false, false}, {9, 0, 0, 4, false, true},
                 {9, 2, 2, 3, true, true},   {9, 99, 5, 4, true, false}, {0, 1, 0, 0, false, false}};
    for (const auto& test : cases) {
        const FloatBarLayout layout =
            LayOutFloatBar({.area = {0, 16, 100, 116}, .count = test.count, .entry = 20, .button = 14}, test.top);
        SCOPED_TRACE(std::to_string(test.count) + " from " + std::to_string(test.top));
        EXPECT_EQ(layout.top, test.first);
        EXPECT_EQ(static_cast<long>(layout.entries.size()), test.shown);
        EXPECT_EQ(!IsRectEmpty(&layout.up), test.up);
        EXPECT_EQ(!IsRectEmpty(&layout.down), test.down);
    }
}
