/*
 * Checks how ArrangeBars places bars that overlap in one row. Each test sets a mode and its option
 * on a bar type with Show, collects bars with Add, and compares the offsets and the height that
 * the row needs, written as one text. The bars and the row settings stay in the fixture, so a test
 * can change one thing and arrange again.
 */
#include "bars/row/overlaid_bars.h"

#include <gtest/gtest.h>

#include <deque>

#include "bars/types/view_bars.h"
#include "platform/com/variant_text.h"

namespace {

struct OverlaidBars : testing::Test {
    CViewBars types;
    CViewBar& task = *types.Add(L"Task");
    std::vector<OverlaidBar> bars;
    OverlaidRow row;

    OverlaidBars() { task.look.height = 10; }

    // One number carries the mode in its low byte and the flags above it. The option is stored
    // under its mode, so options of other modes stay as they are.
    void Show(long overlaidType, long option) {
        task.overlaying.mode = overlaidType & 0xFF;
        task.overlaying.flags = overlaidType & Overlaying::Flags;
        task.overlaying.options[task.overlaying.mode] = CVariant(option);
    }
    // The keys are views, so their text has to live as long as the bars; the tests pass literals.
    void Add(std::wstring_view key, DATE start, DATE end, std::wstring_view overlaidKey = {}) {
        bars.push_back({&task, {start, end}, key, overlaidKey});
    }
    // "-12 0 12 38": the offsets and the height that the row needs.
    std::wstring Arrange() const {
        const OverlaidPlaces found = ArrangeBars(bars, row);
        std::wstring text;
        for (const auto& place : found.places) text += (place ? std::to_wstring(place->offset) : L"-") + L" ";
        return text + std::to_wstring(found.height);
    }
};

TEST_F(OverlaidBars, StepUpAndDownInTurns) {
    Show(ovOverlaidBarsOffset, 3);
    Add(L"A", 1, 5);
    EXPECT_EQ(Arrange(), L"0 0");
    Add(L"B", 1, 5);
    EXPECT_EQ(Arrange(), L"3 -3 0");
    // The order of the keys decides, not the order in the list: the bar that now has the key A
    // steps first and gets 3.
    std::swap(bars[0].key, bars[1].key);
    EXPECT_EQ(Arrange(), L"-3 3 0");

    bars.clear();
    Add(L"X", 1, 5);
    Add(L"Y", 2, 3);
    Add(L"Z", 4, 6);
    // It starts on 6, just where Z ends. Touching isn't overlapping, so it stays in the middle.
    Add(L"later", 6, 7);
    EXPECT_EQ(Arrange(), L"3 -3 3 0 0");
}

TEST_F(OverlaidBars, StackAroundTheMiddleOfTheRow) {
    Show(ovOverlaidBarsStack, 2);
    for (const wchar_t* key : {L"A", L"B", L"C"}) Add(key, 1, 5);
    // Bars of height 10 with a gap of 2 are 12 apart. Three of them need 3 * 10 + 2 * 2 = 34, and
    // 4 more around them make 38.
    EXPECT_EQ(Arrange(), L"-12 0 12 38");
    row.maxHeight = 30;
    EXPECT_EQ(Arrange(), L"-8 4 8 30");
    row.maxHeight = 0;

    // A single bar asks for nothing, the last one that is left for the usual height.
    row.visible = {{10, 20}};
    EXPECT_EQ(Arrange(), L"0 0 0 18");
    bars.resize(1);
    EXPECT_EQ(Arrange(), L"0 0");
}

TEST_F(OverlaidBars, ShareLevelsWhereTheyCan) {
    Show(ovOverlaidBarsStack | ovOverlaidBarsStackAutoArrange, 2);
    Add(L"B", 1, 2);
    Add(L"C", 3, 4);
    // This bar crosses both others, which don't cross each other. By its key it comes first and
    // takes the upper level, and the others share the lower one. As D it comes last and the levels
    // swap. Two levels need 2 * 10 + 2 + 4 = 26; without the automatic arrangement each bar gets a
    // level of its own.
    Add(L"A", 1.5, 3.5);
    EXPECT_EQ(Arrange(), L"6 6 -6 26");
    bars[2].key = L"D";
    EXPECT_EQ(Arrange(), L"-6 -6 6 26");
    Show(ovOverlaidBarsStack, 2);
    EXPECT_EQ(Arrange(), L"-12 0 12 38");
}

TEST_F(OverlaidBars, FallInCascadesByTheirKeys) {
    Show(ovOverlaidBarsCascade, 2);
    Add(L"A", 1, 2, L"one");
    Add(L"B", 3, 4, L"one");
    // The bars share a cascade and don't overlap, so one level is enough. It would need 10 + 4 =
    // 14, but the row doesn't go below 18; with a height of 20 it needs 24.
    EXPECT_EQ(Arrange(), L"0 0 18");
    task.look.height = 20;
    EXPECT_EQ(Arrange(), L"0 0 24");
    task.look.height = 10;

    // C overlaps A and B in the same cascade and goes one level down. D has another key, so it
    // starts below all levels of the first cascade.
    Add(L"C", 1, 4, L"one");
    Add(L"D", 1, 4, L"two");
    EXPECT_EQ(Arrange(), L"-12 -12 0 12 38");
}

TEST_F(OverlaidBars, LetOthersShowThrough) {
    Show(ovOverlaidBarsStack | ovOverlaidBarsTransparent, 2);
    Add(L"A", 1, 5);
    Add(L"B", 1, 5);
    Add(L"C", 8, 9);
    const auto transparencies = [&] {
        std::vector<long> found;
        // A place without a transparency shows as -1. Each bar must have a place here, as it is
        // read without a check.
        for (const auto& place : ArrangeBars(bars, row).places) found.push_back(place->transparency.value_or(-1));
        return found;
    };
    EXPECT_EQ(transparencies(), (std::vector<long>{0, 50, 0}));
    // While a bar is dragged it is opaque itself and all others let it show through, even C, which
    // overlaps nothing.
    row.isDragging = bars[1].isDragged = true;
    EXPECT_EQ(transparencies(), (std::vector<long>{50, 0, 50}));
    task.overlaying.transparency = 0;
    EXPECT_EQ(transparencies(), (std::vector<long>{-1, -1, -1}));
}

TEST_F(OverlaidBars, TakeBarsOfOtherTypesAlong) {
    Show(ovOverlaidBarsStack, 2);
    CViewBar& split = *types.Add(L"Split");
    split.look.height = 10;
    Add(L"A", 1, 3);
    Add(L"B", 2, 5);
    Add(L"C", 4, 6);
    bars[1].type = bars[2].type = &split;
    EXPECT_EQ(Arrange(), L"0 - - 0");
    // Without a group, bars of another type get no place. Naming their type lets them take part in
    // the stack.
    task.overlaidGroup = L"Split";
    EXPECT_EQ(Arrange(), L"-12 0 12 38");
    // The last one covers no bar of the type itself.
    task.overlaying.flags |= ovOverlaidBarsStrict;
    // C runs from 4 to 6 and meets just B, which is of the other type, so it drops out and stays
    // at 0 while A and B share two levels.
    EXPECT_EQ(Arrange(), L"-6 6 0 26");
}

TEST_F(OverlaidBars, CoverTheirCaptionsToo) {
    types.Add(L"Split");
    Show(ovOverlaidBarsStack | ovOverlaidBarsIncludeCaption, 2);
    Add(L"A", 1, 2);
    Add(L"B", 3, 4);
    // Captions widen each bar by a day on both sides: 1 to 2 becomes 0 to 3 and 3 to 4 becomes 2
    // to 5, so bars that are apart now overlap.
    row.withCaption = [](size_t, const BarDates& dates) { return BarDates{dates.start - 1, dates.end + 1}; };
    EXPECT_EQ(Arrange(), L"-6 6 26");

    task.overlaying.mode = ovOverlaidBarsIntersect;
    task.overlaying.options[ovOverlaidBarsIntersect] = CVariant(L"Split");
    // Intersections go by the dates of the bars alone, so the captions add none. C then shares 1.5
    // to 2 with A and 3 to 3.5 with B.
    EXPECT_TRUE(ArrangeBars(bars, row).intersections.empty());
    Add(L"C", 1.5, 3.5);
    EXPECT_EQ(ArrangeBars(bars, row).intersections.size(), 2u);
}

}  // namespace
