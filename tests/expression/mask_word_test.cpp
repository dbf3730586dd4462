/*
 * Pins how CMaskWord matches a whole text against wildcard patterns, of which one has to fit:
 * spaces divide them and capitals are ignored unless the constructor is told otherwise.
 */
#include "expression/mask_word.h"

#include "show.h"

TEST(MaskWord, MatchesWholeTexts) {
    const struct {
        const wchar_t* mask;
        const wchar_t* text;
        bool matches;
    } cases[] = {
        {L"", L"", false},
        {L"  ", L"", false},
        {L"*", L"", true},
        {L"*?", L"", false},
        {L"*?", L"abc", true},
        {L"*[]", L"abc", true},
        {L"[]", L"", true},
        {L"[]", L"a", false},
        {L"[ab", L"b", true},
        {L"abc", L"ABC", true},
        {L"*B*", L"abc", true},
        {L"[A]", L"a", false},
        {L"ÄB*", L"äbc", true},
        {L"#", L"5", true},
        {L"#", L"x", false},
        {L"a b", L"b", true},
        {L"a b", L"a b", false},
        {L"a\\ b", L"a b", true},
        {L"a\\\\ b", L"a\\", true},
        {L"a\\\\ b", L"b", true},
        {L"*]", L"x]", true},
        {L"x*]y", L"xa]y", true},
        {L"\\*", L"*", true},
        {L"\\*", L"a", false},
        {L"a\\", L"a\\", true},
        {L"a*b", L"ab", true},
        {L"a*b", L"axxb", true},
        {L"a*b", L"abx", false},
        {L"a*b", L"abab", true},
        {L"a*#", L"ax9", true},
        {L"a*#", L"a9x", false},
        {L"*ab?d", L"abcabxd", true},
        {L"*a*bc", L"abbc", true},
        {L"*[xy]#*", L"ax3-", true},
    };
    for (const auto& each : cases) {
        const bool matches = CMaskWord(each.mask).Match(each.text);
        EXPECT_EQ(matches, each.matches) << Narrow(each.mask) << " on " << Narrow(each.text);
    }
}

TEST(MaskWord, NamesTheFirstPatternThatMatches) {
    // Both *b and a* fit ab, and the earlier one wins. X* would fit xyz if capitals didn't count.
    const CMaskWord mask(L"X*|*b|a*", L'|', CMaskWord::MatchCapitals);
    ASSERT_TRUE(mask.FindPattern(L"ab"));
    EXPECT_EQ(*mask.FindPattern(L"ab"), L"*b");
    EXPECT_FALSE(mask.Match(L"xyz"));
}

TEST(MaskWord, TakesNoTimeForManyStars) {
    std::wstring mask;
    // A matcher that tried each division of the text among 200 stars would practically not finish.
    for (int i = 0; i < 200; ++i) mask += L"*a";
    EXPECT_FALSE(CMaskWord(mask + L"b").Match(std::wstring(20000, L'a')));
}
