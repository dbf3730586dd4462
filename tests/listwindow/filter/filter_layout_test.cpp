/*
 * Checks how a filter window divides its height among an exclude line, rows of entries, an
 * optional calendar and a field line, and how its lines are mirrored for reading from the right.
 */
#include "listwindow/filter/filter_layout.h"

#include <gtest/gtest.h>

namespace {

constexpr int Line = 20, Grip = 6;

FilterLayoutSettings DateFilter() {
    return {.hasExclude = true,
            .hasField = true,
            .isDate = true,
            .entryCount = 5,
            .specialCount = 1,
            .line = Line,
            .captionWidth = 40,
            .gripWidth = Grip};
}

TEST(FilterLayoutTest, RowsTakeWholeLinesAndACalendarWhatTheyLeave) {
    FilterLayoutSettings settings = DateFilter();
    // The rows begin below the exclude line and end at 180. A ninth row would end at 200 and leave
    // 9 pixels, too few for the field line.
    const FilterLayout rowsAlone = LayOutFilter(settings, {200, 209});
    EXPECT_EQ(rowsAlone.rows.top, Line);
    EXPECT_EQ(rowsAlone.rows.bottom, 9 * Line);

    settings.month = {150, 120};
    const SIZE least = GetLeastFilterSize(settings);
    EXPECT_EQ(least.cx, 150);
    const FilterLayout narrow = LayOutFilter(settings, least), high = LayOutFilter(settings, {200, 600});
    EXPECT_EQ(narrow.rows.bottom, 2 * Line) << "room for the special entry";
    EXPECT_EQ(narrow.calendar.bottom - narrow.calendar.top, 120);
    // Five entries below the exclude line end at 20 + 5 * 20 = 120; the calendar gets the
    // remaining height.
    EXPECT_EQ(high.rows.bottom, 6 * Line) << "no empty rows above a calendar";
    EXPECT_EQ(high.calendar.bottom, high.fieldLine.top);
}

TEST(FilterLayoutTest, LinesBeginAtTheRightWhereOneReadsFromThere) {
    FilterLayoutSettings settings = DateFilter();
    settings.rightToLeft = true;
    const FilterLayout layout = LayOutFilter(settings, {200, 200});
    EXPECT_GT(layout.excludeBox.left, layout.excludeCaption.left);
    EXPECT_GT(layout.fieldCaption.left, layout.field.right);
    // From the left come grip, button, field and caption, the button starting where the grip ends
    // at 6.
    EXPECT_EQ(layout.field.left, layout.button.right);
    EXPECT_EQ(layout.button.left, Grip) << "beside the grip, which stays at the left";
}

}  // namespace
