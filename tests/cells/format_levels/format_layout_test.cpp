/*
 * Parses short format texts, lays them out in a given size and checks the rectangles, the field
 * under a point and the neighbour in a direction. Places turns a layout into one line of text, so
 * that a case of the table is a single string comparison. The last test goes through
 * CFormatLevels, which takes the text itself and gives back the same layout for the same text and
 * size.
 */
#include "cells/format_levels/format_layout.h"

#include <gtest/gtest.h>

#include <sstream>

#include "cells/format_levels/format_levels.h"

namespace {

// "0:left,top-right,bottom", in the order of the fields.
std::string Places(const wchar_t* text, SIZE size) {
    const FormatLayout layout = LayOutFormatLevel(ParseFormatLevel(text), size);
    std::ostringstream places;
    for (const long field : FieldsOf(*layout.level)) {
        const FormatPart* part = layout.FindField(field);
        // A part without room is not in the layout: in "30;0/1/30;2" at a height of 50, field 1
        // has nothing left and is missing from the result.
        if (!part) continue;
        const RECT& rect = part->rect;
        places << field << ":" << rect.left << "," << rect.top << "-" << rect.right << "," << rect.bottom << " ";
    }
    return places.str();
}

// Fixed sizes are served before the rest is shared evenly: "0/1/|/20;2" at 100 gives 20 to field 2
// and 40 to each of the others. Past the bar the last part comes first, so field 2 wins over an
// equally huge field 1.
TEST(FormatLayout, SharesTheRoomThatFixedSizesLeave) {
    const struct {
        const wchar_t* text;
        SIZE size;
        const char* expected;
    } cases[] = {
        {L"0/1/2", {9, 10}, "0:0,0-9,3 1:0,3-9,6 2:0,6-9,10 "},
        {L"30;0/1/30;2", {9, 50}, "0:0,0-9,30 2:0,30-9,50 "},  // the last one is cut
        {L"0/1/|/20;2", {9, 100}, "0:0,0-9,40 1:0,40-9,80 2:0,80-9,100 "},
        {L"0,|,1:10,2:10", {100, 9}, "0:0,0-80,9 1:80,0-90,9 2:90,0-100,9 "},
        {L"0,5:10,(1/2,3)", {100, 20}, "0:0,0-45,20 5:45,0-55,20 1:55,0-100,10 2:55,10-77,20 3:77,10-100,20 "},
        {L"0:2147483647,1:2147483647,|,2:5", {100, 9}, "0:0,0-95,9 2:95,0-100,9 "},
        {L"0,|,1:2147483647,2:2147483647", {100, 9}, "2:0,0-100,9 "},
    };
    for (const auto& [text, size, expected] : cases) EXPECT_EQ(Places(text, size), expected);
}

TEST(FormatLayout, FindsTheFieldUnderAPoint) {
    const FormatLayout layout = LayOutFormatLevel(ParseFormatLevel(L"0,(1,2)[b=15]/\"caption\"/|/30;3"), {100, 50});
    const auto fieldAt = [&](long x, long y) {
        const FormatPart* part = layout.At({x, y});
        return part && part->IsField() ? part->unit->field : -1;
    };
    EXPECT_EQ(fieldAt(49, 0), 0);
    EXPECT_EQ(fieldAt(50, 0), 1);  // the edge belongs to the one on its right
    EXPECT_EQ(fieldAt(50, 15), -1);
    EXPECT_EQ(fieldAt(50, 49), 3);
    EXPECT_EQ(fieldAt(50, 50), -1);
}

TEST(FormatLayout, LeadsKeysToTheNextField) {
    //  0 | 1 | 3
    //    | 2 |
    const FormatLayout layout = LayOutFormatLevel(ParseFormatLevel(L"0,(1/2),3"), {90, 20});
    const auto next = [&](long field, Towards side, long skipped = -1) {
        const FormatPart* part = FindNeighbour(layout, layout.FindField(field)->rect, side,
                                               [&](const FormatPart& each) { return each.unit->field != skipped; });
        return part ? part->unit->field : -1;
    };
    EXPECT_EQ(next(0, Towards::Right), 1);
    EXPECT_EQ(next(0, Towards::Right, 1), 2);
    EXPECT_EQ(next(2, Towards::Right), 3);
    EXPECT_EQ(next(2, Towards::Left), 0);
    EXPECT_EQ(next(1, Towards::Below), 2);
    EXPECT_EQ(next(2, Towards::Above), 1);
    EXPECT_EQ(next(0, Towards::Below), -1);
    const FormatLayout stairs = LayOutFormatLevel(ParseFormatLevel(L"(0/\"\"),(\"\"/1)"), {90, 20});
    // Nothing is filtered out here and a caption stands right beside field 0, yet the result is
    // field 1, which shares no height with it.
    const auto all = [](const FormatPart&) { return true; };
    EXPECT_EQ(FindNeighbour(stairs, stairs.FindField(0)->rect, Towards::Right, all)->unit->field, 1);
}

TEST(FormatLevels, KeepALayoutForEachSizeInUse) {
    CFormatLevels levels;
    const auto layout = levels.LayOut(L"0,1", {100, 20});
    EXPECT_EQ(levels.LayOut(L"0,1", {100, 20}), layout);
    EXPECT_NE(levels.LayOut(L"0,1", {90, 20}), layout);
    // Asking for another size in between must not push out the first layout.
    EXPECT_EQ(levels.LayOut(L"0,1", {100, 20}), layout);
    EXPECT_EQ(levels.LayOut(L"[b=0]", {100, 20}), nullptr);
}

}  // namespace
