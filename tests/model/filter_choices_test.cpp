/*
 * Checks the list that drops down from a column's filter: which values it offers, how a choice or
 * a typed text becomes the filter of the column, and how the filter leads back to the chosen
 * entries. CollectFilterValues gathers the values from the items, CFilterChoices turns entries
 * into a filter, and FilterAsTyped does so for text typed by the user.
 */
#include "model/filter_choices.h"

#include "model/filter_captions.h"
#include "model/filter_values.h"
#include "model/list_fixture.h"

namespace {

using Texts = std::vector<std::wstring>;

struct FilterChoicesTest : ListFixture {
    CFilterCaptions captions;
    // Gives a new object at each call, so whatever it finds again can only come from the filter of
    // the column.
    CFilterChoices Choices() { return {column, items, captions}; }
};

TEST_F(FilterChoicesTest, OffersEachValueOnceFromTheItemsAskedFor) {
    CWindowListItem& pear = Add(nullptr, L"pear");
    Add(&pear, L"fig");
    for (const wchar_t* text : {L"apple", L"", L"pear"}) Add(nullptr, text);
    const struct {
        long list;
        Texts values;
    } cases[] = {
        {ovAllItems, {L"pear", L"fig", L"apple"}},
        {ovVisibleItems, {L"pear", L"apple"}},  // the parent is collapsed
        {ovRootItems, {L"pear", L"apple"}},
        {ovLeafItems, {L"fig", L"apple", L"pear"}},
        {ovNoItems, {}},
        {ovSortItemsAsc, {L"apple", L"fig", L"pear"}},
        {ovSortItemsDesc, {L"pear", L"fig", L"apple"}},
        {ovSortItemsDesc | ovSortItemsAsc, {L"apple", L"fig", L"pear"}},
    };
    // Values keep the order of their first appearance unless sorted. The first "pear" has a child
    // and is no leaf, so among the leaves it comes last, from the second one. Ascending wins when
    // both sorts are set.
    for (const auto& each : cases) {
        column.filterList = each.list;
        EXPECT_EQ(CollectFilterValues(column, items), each.values) << each.list;
    }
}

TEST_F(FilterChoicesTest, ImagesAreOfferedByTheirNumbers) {
    // Image 0 stands for none and is left out. The numbers sort as numbers: as texts, 10 would
    // come before 9.
    for (const long image : {10, 9, 0, 10}) Add().GetCell(0)->EditAttributes().image = image;
    column.filter.SetType(ovImage);
    column.filterList = ovSortItemsAsc;
    EXPECT_EQ(CollectFilterValues(column, items), (Texts{L"9", L"10"}));
}

// What is chosen makes the filter, and stands out the next time that the list drops down.
TEST_F(FilterChoicesTest, AChoiceMakesTheFilterAndIsFoundAgain) {
    for (const wchar_t* text : {L"apple", L"a|b", L"pear"}) Add(nullptr, text);
    // This bit only marks rows of the table that need custom entries, and it is removed before the
    // list type is set.
    constexpr long Custom = 0x10000;
    // Entry 0 takes the filter away. With ovShowBlanks two entries come before the values, so 3
    // and 4 are "apple" and "a|b"; without it the values start at 1. Flags such as case
    // sensitivity outlast the change of type.
    const struct {
        long type, list;
        std::vector<size_t> chosen;
        long typeAfter;
        const wchar_t* textAfter;
    } cases[] = {
        {ovAll, ovShowBlanks, {1}, ovBlanks, L""},
        {ovAll, ovShowBlanks, {3, 4}, ovFilter, L"apple|a|b"},
        {ovAll | ovFilterDoCaseSensitive, 0, {1}, ovFilter | ovFilterDoCaseSensitive, L"apple"},
        {ovFilter, 0, {0}, ovAll, L""},
        {ovCheck, 0, {1}, ovCheck, L"1"},
        {ovCheck, 0, {2}, ovCheck, L"0"},
        {ovCheck, 0, {0}, ovCheck, L""},
        {ovAll, Custom, {2}, ovPattern, L"*r"},
    };
    for (const auto& each : cases) {
        column.filter = {};
        column.filter.SetType(each.type);
        column.filterList = each.list & ~Custom;
        // Three bars part the entries and two part a caption from its pattern, so entry 2 is "end"
        // with *r.
        column.customFilter = each.list & Custom ? L"with p||*p*|||end||*r" : L"";
        CFilterChoices choices = Choices();
        choices.Choose(each.chosen);
        const auto about = testing::Message() << "type " << each.type << ", first entry " << each.chosen.front();
        EXPECT_EQ(column.filter.GetType(), each.typeAfter) << about;
        EXPECT_EQ(column.filter.GetText(), each.textAfter) << about;
        // Asks a new object, which has to recognise "a|b" as one value although the text of the
        // filter is joined with bars.
        EXPECT_EQ(Choices().GetChosen(), each.chosen) << about;
    }
}

// A text set by hand would be split at the bar into two values. A chosen value has to stay whole,
// so "a" alone must not pass.
TEST_F(FilterChoicesTest, AValueWithASeparatorIsFoundWhenItIsChosen) {
    Add(nullptr, L"a|b");
    Choices().Choose({1});
    EXPECT_TRUE(column.filter.Matches(L"a|b"));
    EXPECT_FALSE(column.filter.Matches(L"a"));
}

TEST_F(FilterChoicesTest, TypedTextsShowAgain) {
    Choices().TakeText(L"*e*", false);
    EXPECT_EQ(column.filter.GetBaseType(), ovPattern);
    EXPECT_EQ(Choices().GetText(), L"*e*");
    // A type that reads typed text itself is kept, while the filter above became a pattern.
    column.filter.SetType(ovNumeric);
    Choices().TakeText(L">5", false);
    EXPECT_EQ(column.filter.GetBaseType(), ovNumeric);

    column.autoSearch = ovContains;
    FilterAsTyped(column, L"ea");
    // The stars are added for the search and taken off again before the user sees the text.
    EXPECT_EQ(column.filter.GetText(), L"*ea*");
    EXPECT_EQ(GetTypedFilter(column), L"ea");
    FilterAsTyped(column, L"");
    EXPECT_FALSE(column.filter.IsActive());
}

}  // namespace
