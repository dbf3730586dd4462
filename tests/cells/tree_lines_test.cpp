/*
 * Checks where the tree lines and expand buttons of a small hierarchy stand, without painting:
 * CTreeLayout places indent and button in a cell, and LayOutTreeLines turns that into a list of
 * straight pieces. The rows are fixed by the Tree fixture, whose constructor expands both parents;
 * tests vary the settings and compare widths or pieces.
 */
#include "cells/tree_lines.h"

#include "cells/list_picture.h"

namespace {

struct Tree : ListPicture {
    // a ─ b ─ c
    //   └ d
    // e
    CWindowListItem& a = Add();
    CWindowListItem& b = Add(&a);
    CWindowListItem& c = Add(&b);
    CWindowListItem& d = Add(&a);
    CWindowListItem& e = Add();

    Tree() {
        items.Expand(a, true);
        items.Expand(b, true);
    }

    std::vector<TreeLine> LinesOf(const CWindowListItem& item, long height = 18) {
        // Made anew for each call, because tests change settings and rows in between.
        CTreeLayout layout(look);
        const RECT cell = {0, 0, 200, height};
        return LayOutTreeLines(layout, item, layout.Layout(item, cell), cell, 0);
    }
    // Looks for exactly this piece, not for one that covers it. Both ends belong to the line, so 0
    // to 17 fills a row of 18 pixels.
    bool HasVertical(const CWindowListItem& item, long x, long from, long to) {
        const std::vector<TreeLine> lines = LinesOf(item);
        return std::find(lines.begin(), lines.end(), TreeLine{true, x, from, to}) != lines.end();
    }
};

TEST_F(Tree, IndentsByLevelAndMakesRoomForButtonsOnlyWhereTheyAre) {
    struct Case {
        LinesAtRootEnum lines;
        long a, b, c, d, e;
    };
    // A level is 22 pixels wide. With ovGroupLinesOutside, c stays at 44 because none of its
    // siblings has a button; d has none either but gets the room, since its sibling b has one.
    for (const Case& expected : {Case{ovNoLinesAtRoot, 0, 22, 44, 22, 0}, Case{ovLinesAtRoot, 22, 44, 66, 44, 22},
                                 Case{ovGroupLinesOutside, 22, 44, 44, 44, 22}}) {
        look.settings.linesAtRoot = expected.lines;
        CTreeLayout layout(look);
        EXPECT_EQ(layout.GetIndentWidth(a), expected.a) << expected.lines;
        EXPECT_EQ(layout.GetIndentWidth(b), expected.b) << expected.lines;
        EXPECT_EQ(layout.GetIndentWidth(c), expected.c) << expected.lines;
        EXPECT_EQ(layout.GetIndentWidth(d), expected.d) << expected.lines;
        EXPECT_EQ(layout.GetIndentWidth(e), expected.e) << expected.lines;
    }
}

TEST_F(Tree, JoinsSiblingsPastTheRowsBetweenThem) {
    look.settings.linesAtRoot = ovLinesAtRoot;
    // The lines of the levels stand at 10, 32 and 54. A button covers 4 to 12, so the line stops
    // at 3 and goes on at 13. The last of its siblings ends at 8, in the middle of the row, as c
    // does at 54.
    EXPECT_TRUE(HasVertical(a, 10, 13, 17));  // below its button, down to e
    EXPECT_TRUE(HasVertical(b, 10, 0, 17));
    EXPECT_TRUE(HasVertical(b, 32, 0, 3));
    EXPECT_TRUE(HasVertical(b, 32, 13, 17));
    EXPECT_TRUE(HasVertical(c, 10, 0, 17));
    EXPECT_TRUE(HasVertical(c, 32, 0, 17));
    EXPECT_TRUE(HasVertical(c, 54, 0, 8));
    EXPECT_TRUE(HasVertical(d, 32, 0, 8));
    EXPECT_TRUE(HasVertical(e, 10, 0, 8));
    items.Locked().SetCount(0, 1);
    EXPECT_TRUE(LinesOf(*items.Locked().Of(0).First()).empty()) << "a locked row is none of them";
}

TEST_F(Tree, HasNoPiecesOfLinesBesideTheRowsBelowADivider) {
    look.settings.linesAtRoot = ovLinesAtRoot;
    a.EditRow().divider = 0;
    // The line that would join a with e is gone from the rows between them, but the one from b to
    // d stays.
    EXPECT_FALSE(HasVertical(c, 10, 0, 17));
    EXPECT_TRUE(HasVertical(c, 32, 0, 17));
}

TEST_F(Tree, LeavesButtonsUncrossedInEveryStyleOnBothSides) {
    for (long alignment : {LeftAlignment, RightAlignment}) {
        column.alignment = alignment;
        // Counts through the styles as numbers, so it relies on their values following one
        // another.
        for (int style = ovLinesAtRoot; style <= ovGroupLinesOutside; style++) {
            look.settings.linesAtRoot = static_cast<LinesAtRootEnum>(style);
            CTreeLayout layout(look);
            const RECT button = layout.Layout(b, {0, 0, 200, 40}).button;
            for (const TreeLine& line : LinesOf(b, 40)) {
                // The ends of a line are inclusive and those of a RECT exclusive, hence the + 1;
                // without it a line that touches the button with its last pixel would go
                // unnoticed.
                const RECT covered = line.isVertical ? RECT{line.at, line.from, line.at + 1, line.to + 1}
                                                     : RECT{line.from, line.at, line.to + 1, line.at + 1};
                RECT common;
                EXPECT_FALSE(IntersectRect(&common, &covered, &button)) << "style " << style << " at " << line.at;
            }
        }
    }
}

}  // namespace
