// What a text field over a cell takes, and which keys lead out of it.
#include <gtest/gtest.h>

#include "editors/text/field_keys.h"
#include "editors/text/number_check.h"
#include "editors/text/text_field.h"
#include "typelib/ovtrovel.h"

namespace {

// ovFloatInteger takes a decimal point but no exponent, and ovFloat takes both, though no point
// within the exponent. ovDisablePlus refuses just the plus sign, while ovDisableMinus refuses
// either sign.
TEST(NumberCheck, TakesWhatMayBecomeANumberOfItsKind) {
    constexpr struct {
        const wchar_t* text;
        long numeric;
        bool passes;
    } cases[] = {
        {L"12", ovInteger, true},
        {L"-12", ovInteger, true},
        {L"1-2", ovInteger, false},
        {L"1.5", ovInteger, false},
        {L"1E3", ovInteger, false},
        {L"", ovInteger, false},
        {L"1.5", ovFloatInteger, true},
        {L"1E3", ovFloatInteger, false},
        {L"-1.5e-3", ovFloat, true},
        {L"1.5.2", ovFloat, false},
        {L"1e2.5", ovFloat, false},
        {L"+1", ovFloat | ovDisablePlus, false},
        {L"-1", ovFloat | ovDisablePlus, true},
        {L"+1", ovFloat | ovDisableMinus, false},
        {L"-1", ovFloat | ovDisableMinus, false},
        {L"1a", ovAllChars, true},
    };
    for (const auto& [text, numeric, passes] : cases) {
        EXPECT_EQ(MayBeNumber(text, numeric, L'.'), passes) << text << " as " << numeric;
    }
    // The separator passed in is the one that counts; a point is no substitute for a comma here.
    EXPECT_TRUE(MayBeNumber(L"1,5", ovFloat, L','));
    EXPECT_FALSE(MayBeNumber(L"1.5", ovFloat, L','));
}

TEST(FieldKeys, LeadOutWhereTheTextEndsOrIsAllSelected) {
    // The text is always 3 long, so a selection from 0 to 3 is all of it and equal ends are a bare
    // caret.
    const auto leaves = [](WPARAM key, DWORD start, DWORD end, const VARIANT& option, bool isHeld = false) {
        CEditorOptions options;
        options.Set(ovLeftArrow, CVariant(option));
        return LeavesField({.key = key, .isHeld = isHeld, .selectionStart = start, .selectionEnd = end, .length = 3}, options);
    };
    // The number 1 is not the same as True: it lets the key out when all is selected, but not from
    // a caret at the start, where True does.
    const CVariant yes(true), no(false), whenSelected(1);
    EXPECT_TRUE(leaves(VK_LEFT, 0, 3, yes));
    EXPECT_TRUE(leaves(VK_LEFT, 0, 0, yes));
    EXPECT_FALSE(leaves(VK_LEFT, 0, 0, yes, true)) << "held down, it stops there";
    EXPECT_FALSE(leaves(VK_LEFT, 1, 1, yes));
    EXPECT_FALSE(leaves(VK_LEFT, 0, 3, no));
    EXPECT_TRUE(leaves(VK_LEFT, 0, 3, whenSelected));
    EXPECT_FALSE(leaves(VK_LEFT, 0, 0, whenSelected));
    // Just the left arrow's option is set above, so the defaults decide for the other keys.
    EXPECT_TRUE(leaves(VK_DOWN, 1, 1, yes));
    EXPECT_FALSE(leaves(VK_HOME, 0, 3, yes));
}

TEST(Links, OpenPagesAndMailButNoFiles) {
    EXPECT_EQ(LinkToOpen(L" www.example.com"), L"http://www.example.com");
    EXPECT_EQ(LinkToOpen(L"HTTPS://example.com/a?b"), L"HTTPS://example.com/a?b");
    EXPECT_EQ(LinkToOpen(L"mailto:somebody@example.com"), L"mailto:somebody@example.com");
    for (const wchar_t* text : {L"C:\\Windows\\notepad.exe", L"file:///C:/a.txt", L"\\\\server\\a.exe", L"javascript:1", L""}) {
        EXPECT_EQ(LinkToOpen(text), L"") << text;
    }
}

}  // namespace
