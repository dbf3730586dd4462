/*
 * Checks the arithmetic of CRowScroll without a window: from the heights of the rows and of the
 * view follow the row on top and how far it is moved up. Rows stands in for the list and counts
 * how often it is asked for a height. Each test sets the view before it moves, then reads the top
 * and, where rows are cut, the offset.
 */
#include "listwindow/row_scroll.h"

#include <gtest/gtest.h>

#include <vector>

namespace {

struct Rows : IRowHeights {
    std::vector<long> heights;
    long asked = 0;

    explicit Rows(std::vector<long> heights) : heights(std::move(heights)) {}
    long Count() override { return static_cast<long>(heights.size()); }
    long HeightOf(long row) override {
        asked++;
        // A row that does not exist makes at() throw, so asking beyond the ends fails the test.
        return heights.at(row);
    }
};

TEST(RowScroll, TheLastPageEndsWithTheLastRowHoweverHighTheRowsAre) {
    Rows rows({10, 10, 10, 40, 30, 20});
    CRowScroll scroll(rows);
    scroll.SetView(60, ScrollEnd::LastPage);
    // The last rows of 30 and 20 pixels fit into 60, but not with the 40 above them, so row 4 is
    // the last top.
    EXPECT_EQ(scroll.MaxTop(), 4);
    scroll.MoveTo(100);
    EXPECT_EQ(scroll.Top(), 4);
    scroll.SetView(60, ScrollEnd::LastRow);
    scroll.MoveTo(100);
    EXPECT_EQ(scroll.Top(), 5);
    scroll.SetView(1000, ScrollEnd::LastPage);
    EXPECT_EQ(scroll.Top(), 0) << "everything fits";
    EXPECT_TRUE(scroll.DoAllFit());
}

TEST(RowScroll, AMillionRowsAreAskedForNoMoreHeightsThanTen) {
    Rows rows(std::vector<long>(1'000'000, 18));
    CRowScroll scroll(rows);
    scroll.SetView(180, ScrollEnd::LastPage);
    scroll.MoveTo(500'000);
    scroll.MoveTo(scroll.TopToShow(900'000));
    EXPECT_EQ(scroll.Top(), 900'000 - 9);
    EXPECT_EQ(scroll.CountFitting(), 10);
    EXPECT_LT(rows.asked, 100);
}

TEST(RowScroll, ShowsARowWithTheLeastScrolling) {
    Rows rows(std::vector<long>(100, 10));
    CRowScroll scroll(rows);
    scroll.SetView(55, ScrollEnd::LastPage);
    scroll.MoveTo(20);
    // Five rows of 10 fit whole into 55 pixels: with 20 on top, row 24 needs no scrolling and row
    // 25 needs 21.
    struct {
        long row, top;
    } cases[] = {{20, 20}, {24, 20}, {25, 21}, {5, 5}, {99, 95}};
    for (const auto& [row, top] : cases) EXPECT_EQ(scroll.TopToShow(row), top) << "row " << row;
}

TEST(RowScroll, StepsPassHiddenRows) {
    Rows rows({0, 10, 0, 0, 10, 0, 10, 10, 0});
    CRowScroll scroll(rows);
    scroll.SetView(10, ScrollEnd::LastPage);
    // Rows 1, 4, 6 and 7 have a height. With row 0 on top, row 1 is the first one seen, so one
    // step leads to 4.
    for (const long top : {4, 6, 7, 7}) {
        scroll.StepRow(true);
        EXPECT_EQ(scroll.Top(), top);
    }
    for (const long top : {6, 4, 1, 0}) {
        scroll.StepUp(10);
        EXPECT_EQ(scroll.Top(), top);
    }
}

TEST(RowScroll, IsPulledByPixelsAsFarAsThereAreRows) {
    Rows rows({10, 20, 10, 10, 10});
    // From row 1, 31 pixels down would be one pixel into row 3, but that is the last top, so the
    // pull stops there and returns false. So does 11 up, as only 10 pixels lie above.
    const struct {
        long distance, top, offset;
        bool isFree;
    } cases[] = {{-5, 1, -5, true},  {-20, 1, -20, true}, {-21, 2, -1, true}, {-31, 3, 0, false},
                 {-99, 3, 0, false}, {1, 0, -9, true},    {10, 0, 0, true},   {11, 0, 0, false}};
    for (const auto& now : cases) {
        CRowScroll scroll(rows);
        scroll.SetView(20, ScrollEnd::LastPage);
        scroll.MoveTo(1);
        EXPECT_EQ(scroll.Pull(now.distance), now.isFree) << now.distance;
        EXPECT_EQ(scroll.Top(), now.top) << now.distance;
        EXPECT_EQ(scroll.Offset(), now.offset) << now.distance;
    }
}

TEST(RowScroll, LinesLeadThroughTallRowsAndBack) {
    Rows rows({54, 18, 18, 18, 18, 18});
    CRowScroll scroll(rows);
    scroll.SetView(72, ScrollEnd::LastPage);
    using Place = std::pair<long, long>;
    std::vector<Place> down, up;
    for (int i = 0; i < 4; i++) {
        scroll.StepDown(18);
        down.emplace_back(scroll.Top(), scroll.Offset());
    }
    EXPECT_EQ(down, (std::vector<Place>{{0, -18}, {0, -36}, {1, 0}, {2, 0}}));
    for (int i = 0; i < 4; i++) {
        scroll.StepUp(18);
        up.emplace_back(scroll.Top(), scroll.Offset());
    }
    EXPECT_EQ(up, (std::vector<Place>{{1, 0}, {0, -36}, {0, -18}, {0, 0}}));
}

TEST(RowScroll, ARowHigherThanTheViewCanBeReadToItsEnd) {
    Rows rows({18, 100});
    CRowScroll scroll(rows);
    scroll.SetView(40, ScrollEnd::LastPage);
    for (int i = 0; i < 20; i++) scroll.StepDown(18);
    EXPECT_EQ(scroll.Top(), 1);
    // An offset of -60 or less brings the end of the row into the view of 40.
    EXPECT_LE(100 + scroll.Offset(), 40);
}

}  // namespace
