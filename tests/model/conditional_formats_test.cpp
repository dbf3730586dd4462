/*
 * Checks formats that apply to a row or its bars when their formula holds. Use replaces the whole
 * set of formats, and FormatOf evaluates them for an item and keeps the answer until Invalidate is
 * called for that item.
 */
#include "list_fixture.h"
#include "model/formats/cache_conditionals.h"

namespace {

using Format = CConditionalExpression;

struct ConditionalFormatsTest : ListFixture {
    CCacheConditionals formats;
    CWindowListItem& item = Add(nullptr, L"late");

    // Each format is copied, so a test can reuse or change its own without touching those in use.
    void Use(const std::vector<Format>& used) {
        ConditionalExpressions held;
        for (const Format& format : used) held.push_back(std::make_shared<Format>(format));
        formats.SetFormats(held);
    }
    // The pointer to member lets one helper switch on any of the styles.
    static Format When(const wchar_t* condition, bool TextFontInfo::*style, std::optional<OLE_COLOR> colour = {}) {
        Format format;
        format.expression.SetExpression(condition);
        format.text.*style = true;
        format.text.foreColour = colour;
        return format;
    }
};

// Both formats that hold add their style, and colour 2 replaces colour 1. The third does not hold,
// so neither its style nor colour 3 counts.
TEST_F(ConditionalFormatsTest, AddUpStylesAndTheLastColourWins) {
    Use({When(L"%0 = `late`", &TextFontInfo::bold, 1), When(L"1", &TextFontInfo::italic, 2),
         When(L"%0 = `done`", &TextFontInfo::strikeout, 3)});
    const TextFontInfo* look = formats.FormatOf(item);
    ASSERT_TRUE(look);
    EXPECT_TRUE(look->bold && look->italic && !look->strikeout);
    EXPECT_EQ(look->foreColour, 2u);
    EXPECT_EQ(formats.FormatOf(*item.GetCell(0)), nullptr);
}

TEST_F(ConditionalFormatsTest, AreEvaluatedAgainOnlyWhenTheRowHasChanged) {
    Use({When(L"%0 = `late`", &TextFontInfo::bold)});
    EXPECT_TRUE(formats.FormatOf(item));
    item.GetCell(0)->PutValue(CVariant(L"done"));
    EXPECT_TRUE(formats.FormatOf(item));
    formats.Invalidate(item);
    EXPECT_FALSE(formats.FormatOf(item));
}

// Reading %C0 fires the handler, which drops all formats in the middle of the evaluation. The
// running one must finish with the set it began with, so both styles arrive; only the next call
// finds none.
TEST_F(ConditionalFormatsTest, LetAHandlerChangeThemWhileTheyAreEvaluated) {
    column.fireFormatColumn = true;
    owner.onFormatColumn = [&](CWindowListCell&, VARIANT&) { Use({}); };
    Use({When(L"%C0 = `late`", &TextFontInfo::bold), When(L"%C0 = `late`", &TextFontInfo::italic)});
    const TextFontInfo* look = formats.FormatOf(item);
    ASSERT_TRUE(look);
    EXPECT_TRUE(look->bold && look->italic);
    EXPECT_FALSE(formats.FormatOf(item));
}

TEST_F(ConditionalFormatsTest, ColourBarsByTheirNames) {
    Format late = When(L"%0 = `late`", &TextFontInfo::bold);
    // Names are split at the comma alone, so the second one keeps its leading blank.
    late.applyToBars = L"Task, Summary";
    late.barColour = 1;
    Format wrong = late;
    // A formula that cannot be read never holds, so its colour 2 does not replace 1.
    wrong.expression.SetExpression(L"%0 = (");
    wrong.barColour = 2;
    Use({late, wrong});
    EXPECT_EQ(formats.GetBarColor(L"Task", item), 1u);
    EXPECT_EQ(formats.GetBarColor(L" Summary", item), 1u);
    EXPECT_EQ(formats.GetBarColor(L"Summary", item), std::nullopt);
    EXPECT_EQ(formats.GetBarOverviewColor(L"Task", item), std::nullopt);
}

}  // namespace
