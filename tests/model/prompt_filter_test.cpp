/*
 * Sets a type and a text on a CPromptFilter and hands Passes a callback that gives one cell text
 * per call and nullopt once the row has no more. A table crosses the kinds of match with the flags
 * for case and word borders, and a second test slides a short word through texts of growing
 * length. The last two check what the setters return, which is true when the filter's result may
 * differ, and how a list of columns is read.
 */
#include "model/prompt_filter.h"

#include <gtest/gtest.h>

#include <utility>

namespace {

std::string Show(std::wstring_view text) {
    return std::string(text.begin(), text.end());
}

}  // namespace

TEST(PromptFilterTest, PassesItemsWithTheWords) {
    constexpr int Any = ovFilterPromptContainsAny, All = ovFilterPromptContainsAll, Start = ovFilterPromptStartWith,
                  End = ovFilterPromptEndWith, Pattern = ovFilterPromptPattern, Exact = ovFilterPromptCaseSensitive,
                  WordStart = ovFilterPromptStartWords, WordEnd = ovFilterPromptEndWords, Word = ovFilterPromptWords;
    // The words may be spread over the row: "red car" passes {"A Car", "RED"} for All because each
    // word turns up in some cell. Start and End look at the edges of lines within a cell, so "ab"
    // is found at the start of "first\r\nabc" but not of "cab".
    const struct {
        int type;
        const wchar_t* text;
        std::vector<std::wstring> cells;
        bool passes;
    } cases[] = {
        {All, L"red car", {L"A Car", L"RED"}, true},
        {All, L"red car", {L"A Car", L"blue"}, false},
        {All, L"  ", {L"x"}, true},
        {Any, L"red car", {L"A Car", L"blue"}, true},
        {Any, L"red car", {L"bus"}, false},
        {All | Exact, L"Red", {L"red"}, false},
        {All, L"\x042F", {L"\x044F"}, true},
        {All + WordStart, L"car", {L"scar, the carpet"}, true},
        {All + WordStart, L"car", {L"scar"}, false},
        {All + WordStart, L"car", {L"\x0436" L"car"}, false},  // a letter in any script
        {Any + WordEnd, L"car", {L"a scar"}, true},
        {Any + WordEnd, L"car", {L"cars"}, false},
        {All + Word, L"car", {L"cars scar (car)"}, true},
        {All + Word, L"car", {L"cars scar"}, false},
        {Start, L"ab", {L"x", L"abc"}, true},
        {Start, L"ab", {L"first\r\nabc"}, true},
        {Start, L"ab", {L"cab"}, false},
        {End, L"ab", {L"cab\r\nx"}, true},
        {End, L"ab", {L"abc"}, false},
        {Pattern, L"a* b*", {L"x", L"Bus"}, true},
        {Pattern, L"a* b*", {L"cab"}, false},
        {Word, L"car", {L"bus"}, true},  // no kind: everything passes
    };
    for (const auto& each : cases) {
        const auto& cells = each.cells;
        CPromptFilter filter;
        filter.SetType(static_cast<FilterPromptEnum>(each.type));
        filter.SetText(each.text);
        // Lives outside of the lambda so that each call moves on to the next cell.
        size_t read = 0;
        const auto next = [&] { return read < cells.size() ? std::optional<std::wstring_view>(cells[read++]) : std::nullopt; };
        EXPECT_EQ(filter.Passes(next), each.passes) << each.type << " " << Show(each.text) << " in " << Show(cells[0]);
    }
}

TEST(PromptFilterTest, FindsAWordWhereverItStands) {
    CPromptFilter filter;
    filter.SetText(L"ab");
    // The filler is the word's own first letter, so a search meets false starts before the match:
    // length 5 with the word at 2 gives "aaABa".
    for (size_t length = 2; length < 20; length++) {
        for (size_t at = 0; at + 2 <= length; at++) {
            std::wstring text(length, L'a');
            text.replace(at, 2, L"AB");
            bool isRead = false;
            const auto next = [&]() -> std::optional<std::wstring_view> {
                // The exchange returns the old flag, so the first call gives the text and the
                // second ends the row.
                if (std::exchange(isRead, true)) return std::nullopt;
                return text;
            };
            EXPECT_TRUE(filter.Passes(next)) << at << " of " << length;
        }
    }
}

TEST(PromptFilterTest, FiltersAnewOnlyForOtherWords) {
    CPromptFilter filter;
    EXPECT_TRUE(filter.SetText(L"red"));
    // Case is ignored by default, and a trailing blank adds no word, so neither of these two texts
    // can change what passes. Once the type asks for exact case, "Red" counts as another word.
    EXPECT_FALSE(filter.SetText(L"Red"));
    EXPECT_FALSE(filter.SetText(L"red "));
    EXPECT_TRUE(filter.SetType(static_cast<FilterPromptEnum>(ovFilterPromptContainsAll | ovFilterPromptCaseSensitive)));
    EXPECT_TRUE(filter.SetText(L"Red"));
}

TEST(PromptFilterTest, SearchesTheColumnsThatTheHostNames) {
    CPromptFilter filter;
    EXPECT_TRUE(filter.SetColumns(CVariant(L"2, 0,2")));
    // The columns come out in ascending order with the repeated 2 dropped.
    EXPECT_EQ(filter.SearchedColumns(), (std::vector<long>{0, 2}));
    EXPECT_TRUE(filter.SetColumns(CVariant(1L)));
    EXPECT_EQ(filter.SearchedColumns(), std::vector<long>{1});
    EXPECT_TRUE(filter.SetColumns(CVariant(-1L)));
    EXPECT_TRUE(filter.SearchedColumns().empty());
}
