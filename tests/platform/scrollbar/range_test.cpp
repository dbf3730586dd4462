#include "platform/scrollbar/range.h"

#include <gtest/gtest.h>

#include <climits>

namespace {

using OVSCROLLBAR::CScrollRange;

TEST(ScrollRange, KeepsThePositionWhereTheLastPageIsInView) {
    const struct {
        int minimum, maximum, page;
        bool reachesMaximum;
        int wanted, position;
    } cases[] = {
        {0, 100, 10, false, 95, 91},
        {0, 100, 10, true, 95, 95},
        {0, 100, 0, false, 120, 100},
        {0, 9, 50, false, 5, 0},
        {-20, -10, 1, false, -50, -20},
        {200, 300, 1, false, 250, 250},
        {INT_MIN, INT_MAX, 10, false, INT_MAX, INT_MAX - 9},
    };
    for (const auto& now : cases) {
        SCOPED_TRACE(now.wanted);
        CScrollRange range;
        range.SetReachesMaximum(now.reachesMaximum);
        range.SetRange(now.minimum, now.maximum);
        range.SetPage(now.page);
        range.SetPosition(now.wanted);
        EXPECT_EQ(range.Position(), now.position);
    }
}

TEST(ScrollRange, AMinimumBeyondTheMaximumStopsThere) {
    CScrollRange range;
    range.SetMinimum(200);
    EXPECT_EQ(range.Minimum(), 100);
    EXPECT_EQ(range.Position(), 100);
    range.SetMaximum(50);
    EXPECT_EQ(range.Maximum(), 100);
}

}  // namespace
