/*
 * Paints a small list into memory and reads single pixels or counts colours, and asks the hit test
 * and GetCellRect about the same rows. The fixture has three columns of 100 pixels and one row;
 * tests change the settings in look, add or merge cells, and then call Paint or Hit. Both build
 * the area and the row geometry anew, so they see the state of that moment.
 */
#include "cells/cell_place.h"
#include "cells/hit_test.h"
#include "cells/list_picture.h"
#include "cells/row_painter.h"
#include "model/merged_cells.h"
#include "platform/drawing/colour.h"

namespace {

constexpr COLORREF White = RGB(255, 255, 255);
constexpr COLORREF Selected = RGB(0, 0, 255);
constexpr COLORREF Line = RGB(255, 0, 0);

// Columns of 100 pixels, rows of 18.
struct PaintedRows : ListPicture {
    CMemoryContext canvas{300, 200};
    // The order of these members matters: the columns get the indexes 1 and 2 after the fixture's
    // own, and the row is added when all three exist.
    CWindowListColumnInfo& second = AddColumn();
    CWindowListColumnInfo& third = AddColumn();
    CWindowListItem& item = Add(nullptr, L"one");

    PaintedRows() {
        column.width = 100;
        // Tree lines are off so that they don't mix with the pixels that are checked. Grid lines
        // are solid because a dotted one could miss the very pixel that a test reads.
        look.settings.hasLines = ovNoLine;
        look.settings.gridLineColor = Line;
        look.settings.gridLineStyle = ovGridLinesSolid;
    }

    CWindowListColumnInfo& AddColumn() {
        const auto added = columns.NewColumn(L"");
        added->width = 100;
        columns.AddColumn(added);
        return *added;
    }
    void Paint() { Paint(Area(300, 200)); }
    void Paint(const ColumnArea& area) {
        // Several tests paint repeatedly on the same canvas; without this, lines and selections of
        // the round before would still be there.
        FillSolid(canvas, area.rect, White);
        const CRowGeometry rows = Rows(area);
        PaintRows(texts, canvas, rows, area);
        // Gets the geometry that was made before PaintRows, also where a handler has removed the
        // rows meanwhile.
        PaintBelowLastRow(texts, canvas, rows, area);
    }
    HitInfo Hit(long x, long y) {
        const ColumnArea area = Area(300, 200);
        return HitTestRows(texts, Rows(area), area, {x, y});
    }
    // Right and bottom are exclusive, as usual for a RECT: {0, 9, 300, 10} is a single line of 300
    // pixels.
    long Count(COLORREF colour, const RECT& rect) {
        long count = 0;
        for (int y = rect.top; y < rect.bottom; y++) {
            for (int x = rect.left; x < rect.right; x++) count += canvas.PixelAt(x, y) == colour;
        }
        return count;
    }
};

TEST_F(PaintedRows, HitTheCellAndThePartThatIsSeen) {
    look.settings.linesAtRoot = ovLinesAtRoot;
    items.Expand(item, true);
    // The expand button needs a child row.
    Add(&item);
    auto& cell = item.GetCell(0)->EditAttributes();
    cell.hasCheckBox = true;
    cell.images = CVariant(L"1,1");
    struct Case {
        long x, code, index;
    };
    // The points go from left to right through the first row: indent, button, check box, two icons
    // and caption, then the empty second cell. The low 16 bits of the code name the part and the
    // high ones carry the index of the icon.
    for (const auto& [x, code, index] :
         {Case{2, ovHTCellIndent, 0}, Case{11, ovHTExpandButton, 0}, Case{30, ovHTCellCheck, 0},
          Case{45, ovHTCellIcon, 0}, Case{65, ovHTCellIcon, 1}, Case{80, ovHTCellCaption, 0},
          Case{190, ovHTCellInside, 0}}) {
        const HitInfo hit = Hit(x, 9);
        EXPECT_EQ(hit.item, &item) << x;
        EXPECT_EQ(hit.code & 0xFFFF, code) << x;
        EXPECT_EQ(hit.code >> 16, index) << x;
    }
    EXPECT_EQ(Hit(150, 9).cell, item.GetCell(1));
    EXPECT_EQ(Hit(50, 150).item, nullptr);
}

TEST_F(PaintedRows, TellWhereTheirCellsStand) {
    look.settings.linesAtRoot = ovLinesAtRoot;
    // Either cell of a merged pair stands for the whole: asking for cell 2 gives 100 to 300.
    MergeCells({item.GetCell(1), item.GetCell(2)});
    CWindowListCell& inner = item.GetCell(0)->Split();
    const ColumnArea area = Area(300, 200);
    const auto edgesOf = [&](const CWindowListCell& cell, CellPart part) {
        const RECT rect = GetCellRect(look, Rows(area), area, cell, part);
        return std::pair(rect.left, rect.right);
    };
    EXPECT_EQ(edgesOf(*item.GetCell(2), CellPart::Whole), std::pair(100L, 300L));
    // The tree takes 22 pixels of the first column, and the two halves of the split cell share the
    // other 78: 22 + 39 = 61.
    EXPECT_EQ(edgesOf(inner, CellPart::WithoutTree), std::pair(61L, 100L));
    item.GetCell(0)->Unsplit();
    EXPECT_EQ(edgesOf(*item.GetCell(0), CellPart::Whole), std::pair(0L, 100L));
    EXPECT_EQ(edgesOf(*item.GetCell(0), CellPart::WithoutTree), std::pair(22L, 100L));
}

TEST_F(PaintedRows, HitRowsAndColumnsFromTheirSecondPixelOn) {
    CWindowListItem& below = Add();
    // The line below the first row is painted at y = 18, and a click on it still counts for the
    // row above. The first row therefore has the pixels 0 to 18 and the next one starts at 19;
    // columns do the same at 100 and 101.
    EXPECT_EQ(Hit(50, 0).item, &item);
    EXPECT_EQ(Hit(50, 18).item, &item);
    EXPECT_EQ(Hit(50, 19).item, &below);
    EXPECT_EQ(Hit(0, 5).column, 0);
    EXPECT_EQ(Hit(100, 5).column, 0);
    EXPECT_EQ(Hit(101, 5).column, 1);
}

TEST_F(PaintedRows, ShowMergedCellsAsOneWithoutALineInside) {
    look.settings.drawGridLines = ovAllLines;
    MergeCells({item.GetCell(0), item.GetCell(1)});
    Paint();
    // The line between the two merged columns is missing within the row, while the one at their
    // common right edge stays.
    EXPECT_EQ(canvas.PixelAt(99, 9), White);
    EXPECT_EQ(canvas.PixelAt(199, 9), Line);
    EXPECT_EQ(canvas.PixelAt(99, 30), Line);  // below the last row
    EXPECT_EQ(Hit(150, 9).cell, item.GetCell(0));
}

TEST_F(PaintedRows, HaveTheLinesThatAreAskedFor) {
    struct Case {
        GridLinesEnum lines;
        bool down, across, below;
    };
    for (const Case& expected :
         {Case{ovNoLines, false, false, false}, Case{ovHLines, false, true, true}, Case{ovVLines, true, false, false},
          Case{ovAllLines, true, true, true}, Case{ovRowLines, true, true, false}}) {
        look.settings.drawGridLines = expected.lines;
        Paint();
        // Each point can only lie on one kind of line: y = 9 is in the middle of the row, and x =
        // 150 in the middle of a column. The line at 18 closes the row, the one at 37 already
        // belongs to the empty space.
        EXPECT_EQ(canvas.PixelAt(199, 9) == Line, expected.down) << expected.lines;
        EXPECT_EQ(canvas.PixelAt(150, 18) == Line, expected.across) << expected.lines;
        EXPECT_EQ(canvas.PixelAt(150, 37) == Line, expected.below) << expected.lines;
    }
}

TEST_F(PaintedRows, EndWithALineWhereLockedColumnsFollowFromRightToLeft) {
    look.settings.drawGridLines = ovVLines;
    look.settings.rightToLeft = true;
    for (const long locked : {0, 100}) {
        ColumnArea area = Area(300, 200);
        // A whole that is wider than the painted part means that other columns follow on the
        // right. Only then is a line needed at the last pixel, 299.
        area.whole.right += locked;
        Paint(area);
        EXPECT_EQ(canvas.PixelAt(299, 9) == Line, locked > 0);
        EXPECT_EQ(canvas.PixelAt(299, 100) == Line, locked > 0);  // below the last row
    }
}

TEST_F(PaintedRows, ShowTheSelectionWhereItIsAskedFor) {
    look.selected = {&item};
    // Used by ovRectSel, while ovColumnSel goes by the selected flag of the column; here both lead
    // to the second column.
    items.settings.selectionColumn = 1;
    second.selected = true;
    struct Case {
        CellSelectEnum mode;
        bool hasFocus, first, second, third;
    };
    for (const Case& expected :
         {Case{ovItemSel, true, true, true, true}, Case{ovRectSel, true, false, true, false},
          Case{ovColumnSel, true, false, true, false}, Case{ovItemSel, false, false, false, false}}) {
        look.settings.fullRowSelect = expected.mode;
        // Set in all cases, but it matters only in the last one, where the list has no focus and
        // nothing may be shown as selected.
        look.settings.hideSelection = true;
        look.hasFocus = expected.hasFocus;
        Paint();
        EXPECT_EQ(Count(Selected, {0, 0, 100, 18}) > 0, expected.first) << expected.mode;
        EXPECT_EQ(Count(Selected, {100, 0, 200, 18}) > 0, expected.second) << expected.mode;
        EXPECT_EQ(Count(Selected, {200, 0, 300, 18}) > 0, expected.third) << expected.mode;
    }
}

TEST_F(PaintedRows, KeepTheCaptionsOfTheirButtonsReadableWhenSelected) {
    look.selected = {&item};
    look.settings.fullRowSelect = ovItemSel;
    look.settings.foreColor = RGB(255, 0, 255);
    item.GetCell(0)->EditAttributes().hasButton = true;
    Paint();
    // The rest of a selected row is written in selForeColor, which is white here, so pixels of
    // this colour can only come from the caption of the button.
    EXPECT_GT(Count(look.settings.foreColor, {0, 0, 100, 18}), 0);
}

TEST_F(PaintedRows, AlternateOnBelowTheLastOne) {
    look.settings.backColorAlternate = RGB(0, 255, 0);
    Add();
    Add();
    Paint();
    // Three rows exist; the stripes from the fourth on are empty space that has to keep the
    // rhythm.
    for (int row = 0; row < 10; row++) {
        EXPECT_EQ(canvas.PixelAt(150, row * 18 + 9), row % 2 ? White : RGB(0, 255, 0)) << row;
    }
}

TEST_F(PaintedRows, DividersKeepTheirLineOffTheCaption) {
    item.EditRow().divider = 0;
    item.EditRow().dividerLineAlignment = DividerCenter;
    item.GetCell(0)->EditAttributes().hAlignment = CenterAlignment;
    for (const ValueFormatEnum format : {ovText, ovHTML}) {
        item.GetCell(0)->EditAttributes().valueFormat = format;
        Paint();
        EXPECT_EQ(canvas.PixelAt(3, 9), Line);
        EXPECT_EQ(canvas.PixelAt(2, 9), White);
        EXPECT_EQ(canvas.PixelAt(293, 9), Line) << format;
        // From 3 to 293 the line would have 291 pixels without a caption. It must lose more than 6
        // of them to the caption and its margins, but keep over 200.
        const long width = Count(Line, {0, 9, 300, 10});
        EXPECT_LT(width, 291 - 6);
        EXPECT_GT(width, 200);
    }
}

TEST_F(PaintedRows, SurviveAHandlerThatRemovesThem) {
    Add(nullptr, L"two");
    second.fireFormatColumn = true;
    // Runs while the cells of the second column are being painted, so the row disappears with its
    // third cell still to come. A count of 0 afterwards shows that painting went on to the second
    // row. The reference item must not be used after that.
    owner.onFormatColumn = [this](CWindowListCell& cell, VARIANT&) {
        if (cell.GetItem().GetHandle()) items.RemoveItem(cell.GetItem());
    };
    Paint();
    EXPECT_EQ(items.GetItemCount(), 0);
}

}  // namespace
