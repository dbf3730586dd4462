/*
 * Checks the parser by writing its result back as text, which shows in one string what was kept,
 * dropped or normalised. Further tests cover the limit of nesting, the exchange of field numbers
 * within a text, the count of rows and the choice of borders.
 */
#include "cells/format_levels/format_level.h"

#include <gtest/gtest.h>

namespace {

std::wstring Rewritten(std::wstring_view text) {
    const auto level = ParseFormatLevel(text);
    return level ? WriteFormatLevel(*level) : L"none";
}

// Attributes equal to those of the whole level are dropped: under [b=3], field 2 loses its own
// [b=3] while field 1 keeps [b=0]. Negative sizes and empty parts vanish, and 99999999999 is cut
// to 2147483647.
TEST(FormatLevel, ComesBackAsItWasUnderstood) {
    const struct {
        std::wstring text, expected;
    } cases[] = {
        {L"", L"none"},
        {L"[b=0]", L"none"},
        {L"/", L"none"},
        {L"0", L"0"},
        {L"0/1", L"0/1"},
        {L"0\r\n1", L"0/1"},
        {L"0\r\n1/2", L"0/1"},  // lines end in one way only
        {L"0,|,1/|/20;2,3:64", L"0,|,1/|/20;2,3:64"},
        {L"0, 1,(2):40,((3)/4)", L"0,1,2:40,(3/4)"},
        {L"((0,1))/2", L"(0,1)/2"},
        {L"(0,1):40", L"(0,1):40"},
        {L"(20;0),1", L"(20;0),1"},
        {L"(0)[bg=255]", L"(0)[b=15][bg=RGB(255,0,0)]"},
        {L"\"a,/\\\"b\\\"\"[a=1][ww],0[fg=16777216]", L"\"a,/\\\"b\\\"\"[a=1][ww],0[fg=16777216]"},
        {L"[dgl=1][b=3]0,1[b=0],2[b=3]", L"[b=3][dgl=1]0,1[b=0],2"},
        {L"0[bg=rgb(0,0,255)]/(1", L"0[bg=RGB(0,0,255)]"},  // what isn't closed is lost with what follows
        {L"-5;0:-3,,1:99999999999", L"0,1:2147483647"},
        {L"0[b=0] ,1", L"0,1"},  // a blank makes a group, which has the attributes in place of its field
        {L"[b=19]0", L"[b=19]0[b=3]"},
    };
    for (const auto& [text, expected] : cases) {
        EXPECT_EQ(Rewritten(text), expected) << std::string(text.begin(), text.end());
        // A normalised text must be a fixed point: parsing and writing it again changes nothing.
        if (expected != L"none") {
            EXPECT_EQ(Rewritten(expected), expected);
        }
    }
}

TEST(FormatLevel, TakesNoTextThatNestsWithoutEnd) {
    // The brackets are balanced, so it is the depth alone that makes the parser give up; eight
    // levels are still accepted.
    const std::wstring open(100'000, L'('), close(100'000, L')');
    EXPECT_EQ(ParseFormatLevel(open + L"0" + close), nullptr);
    EXPECT_NE(ParseFormatLevel(L"((((((((0))))))))"), nullptr);
}

TEST(FormatLevel, GivesItsFieldsOtherColumns) {
    EXPECT_EQ(SwapFields(L"0/(1,\"0\")/ 2", 0, 1), L"1/(0,\"0\")/2");
    // An unchanged text comes back as it was given, with its blank and line break, whereas the
    // case above is written anew and loses its blank.
    EXPECT_EQ(SwapFields(L"0\r\n 1", 2, 3), L"0\r\n 1");  // nothing to change
    EXPECT_EQ(FieldsOf(*ParseFormatLevel(L"3,\"a\"/|/1")), (std::vector<long>{3, 1}));
}

TEST(FormatLevel, KnowsItsRowsAndWhoWantsBorders) {
    // The first row is as high as its tallest part: three rows for (1/2/3) and one for field 4
    // make four.
    EXPECT_EQ(ParseFormatLevel(L"0,(1/2/3)/4")->RowCount(), 4);
    const struct {
        const wchar_t* text;
        bool withGridLines, without;
    } cases[] = {{L"0", true, false}, {L"[dgl=0]0", false, false}, {L"[dgl=1]0", true, true}};
    for (const auto& [text, withGridLines, without] : cases) {
        EXPECT_EQ(ParseFormatLevel(text)->HasBorders(true), withGridLines);
        EXPECT_EQ(ParseFormatLevel(text)->HasBorders(false), without);
    }
}

}  // namespace
