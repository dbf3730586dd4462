/*
 * Checks the header of a list: which column's header or edge lies under a point, how pulling and
 * fitting change widths, where dragged columns and sort keys land, and which parts of a header fit
 * into it. The fixture keeps columns, settings and formats, and works out the places anew for each
 * question, so a test can change a column and ask again at once. Layouts of single headers and of
 * the sort bar are tested on bare rectangles.
 */
#include <gtest/gtest.h>

#include "cells/format_levels/format_levels.h"
#include "cells/list_picture.h"
#include "listwindow/header/column_drop.h"
#include "listwindow/header/column_resize.h"
#include "listwindow/header/header_cell.h"
#include "listwindow/header/header_levels.h"
#include "listwindow/header/header_places.h"
#include "listwindow/header/header_settings.h"
#include "listwindow/header/sort_bar.h"
#include "platform/drawing/gdi.h"

namespace {

constexpr RECT Band = {0, 0, 400, 60};

struct Header : testing::Test {
    IListOwner owner;
    CWindowListColumns columns{owner};
    ListSettings settings;
    CFormatLevels formats;

    void Add(std::initializer_list<long> widths) {
        for (const long width : widths) columns.NewColumn(L"")->width = width;
    }
    std::vector<long> Widths() const {
        std::vector<long> widths;
        for (long i = 0; i < columns.GetCount(); i++) widths.push_back(columns.GetColumn(i)->width);
        return widths;
    }
    CHeaderPlaces Places(long scrolledBy = 0) {
        // The header band takes the 60 pixels above the rows, and both have the same left and
        // right, so x means the same in either.
        const ColumnAreas areas = PlaceColumns(columns, {.rows = {0, 60, 400, 200},
                                                         .lockedCount = settings.countLockedColumns,
                                                         .rightToLeft = settings.rightToLeft,
                                                         .scrolledBy = scrolledBy});
        return {Band, areas, CHeaderLevels(columns, formats, settings.rightToLeft), formats, settings.rightToLeft};
    }
    // Gives the index of the column whose edge can be pulled at x, or -1 if there is none.
    long EdgeAt(long x, long scrolledBy = 0) {
        const CHeaderPlaces places = Places(scrolledBy);
        const HeaderPlace* place = places.EdgeAt(x, settings);
        return place ? place->column->GetIndex() : -1;
    }
    long ColumnAt(long x, long y) {
        const CHeaderPlaces places = Places();
        const HeaderPlace* place = places.At({x, y});
        return place ? place->column->GetIndex() : -1;
    }
};

TEST_F(Header, ColumnsWithOneLevelKeyStandInSteps) {
    Add({50, 60, 70, 80});
    for (const long column : {0, 1, 2}) columns.GetColumn(column)->levelKey = CVariant(L"A");
    // Three levels share the band of 60, 20 pixels each, so y of 10, 30 and 50 hits the first,
    // second and third.
    EXPECT_EQ(CHeaderLevels(columns, formats, false).Count(), 3);
    EXPECT_EQ(ColumnAt(170, 10), 0) << "the first header spans all three";
    EXPECT_EQ(ColumnAt(170, 30), 1);
    EXPECT_EQ(ColumnAt(170, 50), 2);
    EXPECT_EQ(ColumnAt(40, 50), -1) << "nothing stands under the first one";
    // Column 3 has no key. Its header is found at the bottom, next to the cells, and not in the
    // top level.
    EXPECT_EQ(ColumnAt(200, 50), 3);
    EXPECT_EQ(ColumnAt(200, 10), -1);
}

TEST_F(Header, LinesOfAFormatStandUnderAnOpenColumn) {
    Add({50, 60, 70, 80});
    columns.GetColumn(0)->expandColumns = L"1,2";
    columns.GetColumn(1)->formatLevel = L"1/3";
    // Hidden columns still get headers here: column 0 stands above the two it opens into, and
    // column 3 under column 1 because of the format "1/3". The cells shown are those of column 1
    // from 0 to 60 and column 2 from 60 to 130.
    for (const long hidden : {0, 3}) columns.GetColumn(hidden)->visible = false;
    EXPECT_EQ(CHeaderLevels(columns, formats, false).Count(), 3);
    for (const auto& [y, column] : {std::pair(10L, 0L), {30L, 1L}, {50L, 3L}}) EXPECT_EQ(ColumnAt(10, y), column);
    // Column 2 has no format, so its own header fills both levels below column 0.
    for (const auto& [y, column] : {std::pair(10L, 0L), {30L, 2L}, {50L, 2L}}) EXPECT_EQ(ColumnAt(70, y), column);
}

TEST_F(Header, EdgesArePulledWithinThreePixels) {
    settings.columnAutoResize = false;
    Add({100, 100, 100});
    const std::pair<long, long> cases[] = {{96, -1}, {97, 0}, {103, 0}, {104, -1}, {200, 1}, {300, 2}};
    for (const auto& [x, column] : cases) EXPECT_EQ(EdgeAt(x), column) << x;
    // A column that may not be sized has no edge to pull, even right on it.
    columns.GetColumn(0)->allowSizing = false;
    EXPECT_EQ(EdgeAt(100), -1);
    // With the list kept filled, a column can grow only at the cost of those behind it, and the
    // last one has none.
    settings.columnAutoResize = true;
    EXPECT_EQ(EdgeAt(300), -1) << "nobody could take the width";
}

TEST_F(Header, ScrolledEdgesUnderLockedColumnsAreOutOfReach) {
    settings.columnAutoResize = false;
    settings.countLockedColumns = 1;
    Add({100, 100, 300});
    // Scrolled by 100, column 1 lies wholly under the locked one and both edges fall on 100. The
    // side on which the mouse is decides between them.
    EXPECT_EQ(EdgeAt(99, 100), 0);
    EXPECT_EQ(EdgeAt(101, 100), 1) << "whose right edge is scrolled to where the locked column ends";
}

TEST_F(Header, ResizingAFilledListKeepsItFilled) {
    Add({100, 100, 100});
    CColumnResize resize(*columns.GetColumn(0), true);
    // Each pull counts from the widths at the start, not from the pull before, and the sum stays
    // 300. For 120 the next column gives 97 down to its least width of 3, and the last one the
    // other 23. A pull to the left gives everything to the next column.
    const std::pair<long, std::vector<long>> cases[] = {
        {250, {294, 3, 3}}, {120, {220, 3, 77}}, {-250, {3, 197, 100}}, {0, {100, 100, 100}}};
    for (const auto& [pixels, widths] : cases) {
        resize.PullBy(pixels);
        EXPECT_EQ(Widths(), widths) << pixels;
    }
    resize.PullBy(30);
    resize.Undo();
    EXPECT_EQ(Widths(), (std::vector<long>{100, 100, 100}));
}

TEST_F(Header, FittingAColumnGivesWhatIsLeftToThoseBehindIt) {
    Add({100, 20, 100});
    FitColumn(*columns.GetColumn(0), 130, true);
    // Growing by 30 takes 17 from column 1, which stops at 3, and 13 from column 2, so the sum
    // stays 220.
    EXPECT_EQ(Widths(), (std::vector<long>{130, 3, 87}));
    FitColumn(*columns.GetColumn(2), 10, true);
    EXPECT_EQ(Widths(), (std::vector<long>{130, 3, 87})) << "the last one fills the list";
    FitColumn(*columns.GetColumn(0), 0, false);
    EXPECT_EQ(Widths(), (std::vector<long>{130, 3, 87})) << "without cells there is nothing to fit";
    FitColumn(*columns.GetColumn(2), 10, false);
    // Without filling, the last column takes its own width and nobody else changes.
    EXPECT_EQ(Widths(), (std::vector<long>{130, 3, 10}));
}

TEST_F(Header, ADraggedColumnGoesBeforeTheOneItIsDroppedOn) {
    Add({100, 100, 100, 100});
    // Positions count the columns without the dragged one: column 0 dropped on column 2 gets 1. No
    // drop is found, written as -1, where the order would stay the same; the marker is then not
    // compared. The last column can also be passed: column 0 goes behind it from its right half,
    // and its neighbour, column 2, even from its left half.
    const struct {
        long column, x, position, marker;
    } cases[] = {{0, 210, 1, 200}, {0, 290, 1, 200}, {0, 50, -1, 0},   {0, 150, -1, 0}, {3, 50, 0, 0},
                 {0, 310, 2, 300}, {0, 390, 3, 400}, {2, 310, 3, 400}, {3, 390, -1, 0}, {3, 250, 2, 200}};
    for (const auto& [column, x, position, marker] : cases) {
        const auto drop = FindHeaderDrop(Places(), *columns.GetColumn(column), {x, 30});
        EXPECT_EQ(drop ? drop->position : -1, position) << column << " at " << x;
        if (drop) {
            EXPECT_EQ(drop->marker.x, marker) << column << " at " << x;
        }
    }
}

TEST_F(Header, ADraggedKeyGoesWhereTheMouseIsAmongTheOthers) {
    Add({100, 100, 100, 100});
    std::vector<SortBox> boxes;
    const RECT band = {0, 0, 400, 26};
    for (const RECT& rect : PlaceSortBoxes(band, {50, 50, 50}, 18, false)) {
        // The size before the insertion is the index of the next column, so the boxes belong to
        // columns 0, 1 and 2, and column 3 is a key not yet in the bar.
        boxes.push_back({columns.GetColumn(static_cast<long>(boxes.size())), rect});
    }
    // The boxes lie at 4-54, 60-110 and 116-166, and their middles decide. Key 0 at 80 is still
    // before the middle of the second box, 85, and stays where it is; at 100 it is past it and
    // gets position 1.
    const struct {
        long column, x, position;
    } cases[] = {{3, 10, 0}, {3, 50, 1}, {3, 390, 3}, {0, 10, -1}, {0, 80, -1}, {0, 100, 1}, {0, 390, 2}, {2, 10, 0}};
    for (const auto& [column, x, position] : cases) {
        const auto drop = FindKeyDrop(boxes, band, *columns.GetColumn(column), {x, 13}, false);
        EXPECT_EQ(drop ? drop->position : -1, position) << column << " at " << x;
    }
}

TEST(HeaderLayout, GivesUpPartsBeforeTheyOverlap) {
    const HeaderContent all = {.hasFilterButton = true, .hasImage = true, .hasSortMark = true};
    struct {
        long width;
        // The sort mark goes first, then the image, while button and caption stay. At 16 there is
        // no room for a button with a caption, and the image returns in their place, so a narrower
        // header may show a part that a wider one left out.
        bool button, image, mark, caption;
    } cases[] = {{100, true, true, true, true},
                 {45, true, true, false, true},
                 {30, true, false, false, true},
                 {16, false, true, false, false},
                 {3, false, false, false, false}};
    for (const auto& [width, button, image, mark, caption] : cases) {
        const HeaderParts parts = LayOutHeader({0, 0, width, 18}, all);
        EXPECT_EQ(!IsRectEmpty(&parts.filterButton), button) << width;
        EXPECT_EQ(!IsRectEmpty(&parts.image), image) << width;
        EXPECT_EQ(!IsRectEmpty(&parts.sortMark), mark) << width;
        EXPECT_EQ(!IsRectEmpty(&parts.caption), caption) << width;
    }
}

TEST(HeaderImage, StandsBesideTheCaptionWhenItIsInTheMiddle) {
    for (const AlignmentEnum alignment : {LeftAlignment, CenterAlignment, RightAlignment}) {
        const HeaderParts parts = LayOutHeader({0, 0, 100, 18}, {.hasImage = true,
                                                                 .imageAlignment = CenterAlignment,
                                                                 .captionAlignment = alignment,
                                                                 .captionWidth = 30});
        // IntersectRect needs somewhere to put the common part; only its result matters here,
        // which is false if the two don't overlap.
        RECT both;
        EXPECT_FALSE(IntersectRect(&both, &parts.image, &parts.caption)) << alignment;
        EXPECT_GE(parts.caption.right - parts.caption.left, 30) << alignment;
    }
}

TEST(SortBar, LinesItsBoxesUpFromWhereReadingStarts) {
    const auto text = [](const std::vector<RECT>& boxes) {
        std::string all;
        for (const RECT& box : boxes) all += std::to_string(box.left) + "-" + std::to_string(box.right) + " ";
        return all;
    };
    // Boxes start 4 pixels from the edge with 6 between them: 4 + 96 = 100, then 106. From the
    // right it is 300 - 4 = 296, then 200 - 6 = 194.
    EXPECT_EQ(text(PlaceSortBoxes({0, 0, 300, 26}, {96, 50}, 18, false)), "4-100 106-156 ");
    EXPECT_EQ(text(PlaceSortBoxes({0, 0, 300, 26}, {96, 50}, 18, true)), "200-296 144-194 ");
}

struct HeaderCaption : ListPicture {
    HeaderSettings settings;
    CScreenContext dc;
    // The font is selected into dc, so dc has to be declared first: members are built in the order
    // of their declaration.
    CSelectObject font{dc, look.Font()};

    bool IsCut(long width, long height = 18) {
        return IsCaptionCut(dc, {look, settings}, {column, {0, 0, width, height}});
    }
};

TEST_F(HeaderCaption, IsCutWhereItDoesntFit) {
    column.caption = L"A caption of several words";
    EXPECT_FALSE(IsCut(400));
    EXPECT_TRUE(IsCut(60));
    settings.isSingleLine = false;
    // Wrapping alone doesn't help, as the height is still that of one line; only the measured
    // height below makes room.
    EXPECT_TRUE(IsCut(60));
    const long height = MeasureHeaderHeight(dc, {look, settings}, column, 60);
    EXPECT_FALSE(IsCut(60, height));
    EXPECT_GT(height, MeasureHeaderHeight(dc, {look, settings}, column, 400));
    // A width of 4 leaves no room for text, and the height is then zero instead of that of
    // countless short lines.
    EXPECT_EQ(MeasureHeaderHeight(dc, {look, settings}, column, 4), 0);
}

}  // namespace
