/*
 * Checks where columns of given widths are placed, how their widths are fitted to a list and where
 * horizontal scrolling stops. The tests of placing and fitting share a fixture of real columns
 * under one owner; those of scrolling need only a list of widths.
 */
#include <gtest/gtest.h>

#include "cells/column_area.h"
#include "listwindow/column_scroll.h"
#include "listwindow/column_shares.h"
#include "model/columns.h"
#include "model/list_owner.h"

namespace {

struct ColumnPlaces : testing::Test {
    IListOwner owner;
    CWindowListColumns columns{owner};

    void Add(std::initializer_list<long> widths) {
        for (const long width : widths) {
            auto column = columns.NewColumn(L"");
            column->width = width;
            // A column that already belongs to a collection isn't added again, so each width gives
            // one column.
            if (!column->GetColumns()) columns.AddColumn(column);
        }
    }
    std::vector<long> Widths() const {
        std::vector<long> widths;
        for (long i = 0; i < columns.GetCount(); i++) widths.push_back(columns.GetColumn(i)->width);
        return widths;
    }
};

std::string Text(const ColumnArea& area) {
    std::string text = std::to_string(area.rect.left) + "-" + std::to_string(area.rect.right) + ":";
    for (const ShownColumn& column : area.columns) {
        text += " " + std::to_string(column.index) + "@" + std::to_string(column.left);
    }
    return text;
}

TEST_F(ColumnPlaces, LockedColumnsStayWhileTheOthersScrollUnderThem) {
    Add({50, 60, 70, 80, 90});
    columns.GetColumn(2)->visible = false;
    // Unscrolled, column 3 spans 110 to 190; scrolled by 80 it ends at 110, so none of it is left
    // to show.
    const ColumnAreas areas = PlaceColumns(columns, {.rows = {0, 0, 200, 100}, .lockedCount = 2, .scrolledBy = 80});
    EXPECT_EQ(Text(areas.locked), "0-110: 0@0 1@50");
    EXPECT_EQ(Text(areas.scrolled), "110-200: 4@110");
    EXPECT_EQ(areas.TotalWidth(), 280);
}

TEST_F(ColumnPlaces, FromRightToLeftTheLastColumnsAreLockedAndAllEndAtTheRight) {
    Add({50, 60, 70});
    const ColumnAreas areas = PlaceColumns(columns, {.rows = {16, 0, 300, 100}, .lockedCount = 1, .rightToLeft = true});
    EXPECT_EQ(Text(areas.locked), "230-300: 2@230");
    EXPECT_EQ(Text(areas.scrolled), "16-230: 0@120 1@170");
}

TEST_F(ColumnPlaces, FittedColumnsFillTheWidthExactlyAndKeepTheirShares) {
    Add({100, 50, 33, 40});
    columns.GetColumn(3)->allowSizing = false;
    CColumnShares shares;
    // The fixed column leaves 461 of 501, shared as 100:50:33. Going through 41 and 0 must not
    // wear the shares down by rounding.
    for (const long width : {501, 41, 0, 300, 501}) shares.Fit(columns, width);
    EXPECT_EQ(Widths(), (std::vector<long>{252, 126, 83, 40})) << "however narrow they were";
    columns.GetColumn(0)->width = 126;
    // The three sized columns now take 126 + 126 + 83 = 335, so 335 more pixels double each of
    // them.
    shares.Fit(columns, 375 + 335);
    EXPECT_EQ(Widths(), (std::vector<long>{252, 252, 166, 40})) << "by the new width of one of them";
}

TEST(ColumnScroll, ByWholeColumnsEveryStepEndsAtAnEdge) {
    const CColumnScroll columns({100, 50, 80});
    // The edges are 0, 100 and 150. A step too short for the next edge is stretched to it; a
    // longer one, 0 to 120, falls back to 100.
    struct {
        long from, to, expected;
    } cases[] = {{0, 1, 100}, {100, 99, 0}, {150, 149, 100}, {100, 101, 150}, {0, 150, 150}, {0, 120, 100}};
    for (const auto& [from, to, expected] : cases) {
        EXPECT_EQ(columns.Snap(from, to), expected) << from << " to " << to;
    }
}

TEST(ColumnScroll, AColumnIsShownWholeWithTheLeastScrolling) {
    const CColumnScroll columns({100, 50, 80});
    // Column 2 spans 150 to 230, so a view of 120 needs 230 - 120 = 110, or by columns the next
    // edge, 150. The slice from 40 to 60 ends at 210, which gives 90.
    struct {
        ColumnSlice slice;
        long position;
        bool byColumns;
        long expected;
    } cases[] = {{{2}, 0, false, 110}, {{2}, 0, true, 150},         {{1}, 20, false, 30},          {{0}, 60, false, 0},
                 {{1}, 60, false, 60}, {{2, 40, 60}, 0, false, 90}, {{2, 40, 60}, 200, false, 190}};
    for (const auto& [slice, position, byColumns, expected] : cases) {
        EXPECT_EQ(columns.PositionToShow(slice, position, 120, byColumns), expected)
            << "column " << slice.column << " from " << position;
    }
}

}  // namespace
