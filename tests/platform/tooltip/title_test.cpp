/*
 * Checks how a title is broken into lines when a callback tells how many characters of a text fit
 * on one.
 */
#include "platform/tooltip/title.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

TEST(ToolTipTitle, WrapsBetweenWords) {
    constexpr size_t Full = 6;
    // A run of spaces at the end leaves one, "\r\n" is a single break, and a surrogate pair moves
    // down whole rather than being cut after six units.
    const struct {
        std::wstring title;
        std::vector<std::wstring> lines;
    } cases[] = {
        {L"", {}},
        {L"one", {L"one"}},
        {L"  one   two  ", {L"one", L"two "}},
        {L"ab cde fgh", {L"ab cde", L"fgh"}},
        {L"ab cdef", {L"ab", L"cdef"}},
        {L"abcdefghijklmno p", {L"abcdef", L"ghijkl", L"mno p"}},
        {L"a\r\nb\r\rc", {L"a", L"b", L"c"}},
        {L"abcde\xD83D\xDE00g", {L"abcde", L"\xD83D\xDE00g"}},
    };
    for (const auto& now : cases) {
        const auto fits = [&](std::wstring_view text) { return std::min(Full, text.size()); };
        EXPECT_EQ(WrapTitle(now.title, fits), now.lines) << testing::PrintToString(now.title);
    }
    // Each line takes at least one character even when none fits, so wrapping still gets to the
    // end.
    const std::vector<std::wstring> narrow = {L"a", L"b"};
    EXPECT_EQ(WrapTitle(L"ab", [](std::wstring_view) { return size_t{0}; }), narrow);
}

}  // namespace
