/*
 * Checks where the parts of a cell end up for given alignments, orders, paddings and sizes. Each
 * test fills a CellParts, calls LayOutCell with a rectangle and a caption of fixed size, and
 * compares edges of the rectangles it returns. The fixed size keeps fonts out of the results, so
 * the expected numbers can be worked out by hand.
 */
#include "cells/cell_layout.h"

#include <gtest/gtest.h>

#include "platform/drawing/gdi.h"
#include "typelib/ovtrovel.h"

namespace {

struct FixedCaption : ICellCaption {
    CaptionSize caption = {{40, 13}, 13};
    CaptionSize Measure(long) override { return caption; }
};

struct Case {
    const char* name;
    std::function<void(CellParts&)> change;
    // The left and the right edge of each part in a cell from 100 to 300.
    std::pair<long, long> check, icon, caption;
};
// GoogleTest finds this by the type of its argument, so it has to stay in the namespace of Case.
// Failures then show the name of the case.
void PrintTo(const Case& c, std::ostream* out) {
    *out << c.name;
}

struct PartsInACell : testing::TestWithParam<Case> {};

TEST_P(PartsInACell, StandSideBySide) {
    CellParts parts;
    parts.hasCheck = parts.hasIcon = true;
    GetParam().change(parts);
    FixedCaption caption;
    const CellLayout layout = LayOutCell(parts, {100, 0, 300, 18}, caption);
    const auto edges = [](const RECT& rect) { return std::pair(rect.left, rect.right); };
    EXPECT_EQ(edges(layout.check), GetParam().check) << "check box";
    EXPECT_EQ(edges(layout.icon), GetParam().icon) << "icon";
    EXPECT_EQ(edges(layout.caption), GetParam().caption) << "caption";
    EXPECT_EQ(layout.check.top, 1);  // in the middle of the row
}

constexpr CCellDrawPartsOrder::Order CaptionBeforeIcon = {0, 4, 1, 2, 3};

// The check box and the icon are 16 wide with 2 after each, and the caption takes 44, which makes
// 80. Of the 200 in the cell 120 are left over: centred parts start at 100 + 60 = 160 and those on
// the right at 300 - 80 = 220.
INSTANTIATE_TEST_SUITE_P(
    Cases, PartsInACell,
    testing::Values(
        Case{"left", [](CellParts&) {}, {100, 116}, {118, 134}, {136, 180}},
        Case{"centred", [](CellParts& p) { p.hAlignment = CenterAlignment; }, {160, 176}, {178, 194}, {196, 240}},
        Case{"in the tree centred cells stay with their lines",
             [](CellParts& p) { p.hAlignment = CenterAlignment, p.staysAtTree = true; },
             {100, 116},
             {118, 134},
             {136, 180}},
        Case{"right", [](CellParts& p) { p.hAlignment = RightAlignment; }, {220, 236}, {238, 254}, {256, 300}},
        Case{"padding",
             [](CellParts& p) {
                 p.padding = {10, 0, 0, 0};
             },
             {110, 126},
             {128, 144},
             {146, 190}},
        Case{"order", [](CellParts& p) { p.order = CaptionBeforeIcon; }, {100, 116}, {162, 178}, {118, 162}},
        Case{"markup takes the room between the others",
             [](CellParts& p) { p.order = CaptionBeforeIcon, p.hasMarkup = true; },
             {102, 118},
             {282, 298},
             {118, 280}},
        Case{"a long picture pushes a caption out, which ends with the cell",
             [](CellParts& p) {
                 // The picture starts at 136 and ends at 286, so the caption begins at 288. Its 44
                 // would reach 332 and are cut off at 300.
                 p.order = {0, 1, 2, 3, 4}, p.picture = {150, 10};
             },
             {100, 116},
             {118, 134},
             {288, 300}}));

TEST(CellLayout, AlignsTheCaptionAndWhatStandsBesideItVertically) {
    CellParts parts;
    parts.hasCheck = true;
    parts.picture = {10, 50};
    FixedCaption caption;
    for (const auto& [alignment, captionTop, checkTop, pictureTop] :
         {std::tuple(ovTop, 0L, 0L, 0L), {ovMiddle, 42L, 42L, 25L}, {ovBottom, 83L, 83L, 50L}}) {
        parts.vAlignment = alignment;
        const CellLayout layout = LayOutCell(parts, {0, 0, 200, 100}, caption);
        EXPECT_EQ(layout.caption.top, captionTop) << alignment;
        // The check box follows the caption and may be off by one from rounding, while the picture
        // is placed by its own height: (100 - 50) / 2 = 25.
        EXPECT_NEAR(layout.check.top, checkTop, 1) << alignment;
        EXPECT_EQ(layout.picture.top, pictureTop) << alignment;
    }
}

TEST(CellLayout, KeepsLongCaptionsBetweenItsSides) {
    CellParts parts;
    parts.hAlignment = RightAlignment;
    FixedCaption caption;
    for (const VAlignmentEnum alignment : {ovTop, ovMiddle, ovBottom}) {
        parts.vAlignment = alignment;
        // The caption needs 44 but has 30. Aligned to the right it would start at 86, so its left
        // edge has to be held at 100.
        const RECT place = LayOutCell(parts, {100, 0, 130, 18}, caption).caption;
        EXPECT_EQ(std::pair(place.left, place.right), std::pair(100L, 130L)) << alignment;
    }
}

}  // namespace
