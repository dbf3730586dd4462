/*
 * Adds overlapping and nested ranges of dates and checks which values they contain.
 */
#include "expression/format_range.h"

#include <gtest/gtest.h>

namespace {

TEST(FormatRangeTest, RangesHoldDatesToHalfASecond) {
    const double second = 1.0 / 86400;
    EXPR::CFormatRange ranges;
    EXPECT_FALSE(ranges.HasRanges() || ranges.Contains(0));
    // The widest range from the same start wins in whatever order they come.
    for (double end : {2.0, 3.0, 2.5}) ranges.Add(1, end);
    ranges.Add(5, 9);
    ranges.Add(6, 7);
    // Values less than half a second below a limit count as the limit, which is inside at the
    // start and outside at the end.
    const struct {
        double value;
        bool isInside;
    } cases[] = {{1 - 0.6 * second, false},
                 {1 - 0.4 * second, true},
                 {2.9, true},
                 {3 - 0.4 * second, false},
                 {4, false},
                 {5, true},
                 {8, true},
                 {9, false}};
    for (const auto& [value, isInside] : cases) EXPECT_EQ(ranges.Contains(value), isInside) << value;
}

}  // namespace
