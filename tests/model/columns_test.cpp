/*
 * Checks the columns of a list and the filters set on them: their order, lookup and lifetime, the
 * order in which parts of a cell are drawn, which texts a column filter lets through, and which
 * rows remain when a filter is applied to a tree. ColumnsTest needs only an owner and a set of
 * columns, while ItemFilterTest builds real items on ListFixture. Filters are tried first on bare
 * texts and then on rows, where parents and children matter as well.
 */
#include <gtest/gtest.h>

#include "model/list_fixture.h"
#include "platform/com/variant_text.h"

namespace {

// The columns are built from the owner, so it has to be declared before them; it is then also
// destroyed after them.
struct ColumnsTest : testing::Test {
    IListOwner owner;
    CWindowListColumns columns{owner};

    ColumnsTest() {
        for (const wchar_t* caption : {L"a", L"b", L"1"}) columns.NewColumn(caption);
    }
    // Reads by position, the order shown, and not by index, so that a test can tell the two apart.
    std::wstring Order() {
        std::wstring captions;
        for (long i = 0; i < columns.GetCount(); i++) captions += columns.GetAtPosition(i)->caption;
        return captions;
    }
};

TEST_F(ColumnsTest, MoveInTheOrderShownAndKeepTheirIndex) {
    // The first argument is an index, the second a position that is brought into range: -5 becomes
    // the front and 100 the end. In the second call index 2 is still the column "1", although it
    // stands in front by then.
    columns.MoveColumn(2, -5);
    EXPECT_EQ(Order(), L"1ab");
    columns.MoveColumn(2, 100);
    EXPECT_EQ(Order(), L"ab1");
    columns.ReverseOrder();
    EXPECT_EQ(Order(), L"1ba");
    // Removing index 0 takes "a" away and moves "b" down to index 0, while its position stays the
    // second one shown.
    columns.RemoveColumn(*columns.GetColumn(0));
    EXPECT_EQ(Order(), L"1b");
    EXPECT_EQ(columns.GetColumn(0)->caption, L"b");
    EXPECT_EQ(columns.GetColumn(0)->GetPosition(), 1);
}

// A caption goes before an index: the text "1" finds the column with that caption at index 2, the
// number 1 finds index 1. The text "0" fits no caption and is taken as an index. Keys are compared
// with their case.
TEST_F(ColumnsTest, AreFoundByCaptionKeyAndIndex) {
    columns.GetColumn(1)->key = L"start";
    const std::pair<CVariant, long> cases[] = {
        {CVariant(L"b"), 1}, {CVariant(L"start"), 1}, {CVariant(L"Start"), -1}, {CVariant(L"1"), 2},
        {CVariant(L"0"), 0}, {CVariant(1), 1},        {CVariant(3), -1},        {CVariant(-1), -1},
        {CVariant(L""), -1},
    };
    for (const auto& [key, index] : cases) EXPECT_EQ(columns.FindColumn(key), index) << VariantToText(key).c_str();
}

TEST_F(ColumnsTest, WalksPassOverHiddenAndFixedColumns) {
    columns.GetColumn(1)->visible = false;
    columns.GetColumn(2)->allowSizing = false;
    EXPECT_EQ(columns.NextVisible(nullptr), columns.GetColumn(0));
    EXPECT_EQ(columns.NextVisible(columns.GetColumn(0)), columns.GetColumn(2));
    // Of the two columns that follow, one is hidden and the other cannot be sized, so nothing is
    // left.
    EXPECT_EQ(columns.NextSizable(columns.GetColumn(0)), nullptr);
    EXPECT_EQ(columns.PrevVisible(nullptr), columns.GetColumn(2));
    EXPECT_EQ(columns.GetVisibleWidth(), 128);
}

// Share gives joint ownership, so the column outlives Clear. It then knows no list and has index
// -1, and the same object can be added again.
TEST_F(ColumnsTest, RemovedColumnLivesOnForWhoHoldsIt) {
    const auto column = columns.Share(0);
    columns.Clear();
    EXPECT_EQ(column->caption, L"a");
    EXPECT_EQ(column->GetColumns(), nullptr);
    EXPECT_EQ(column->GetIndex(), -1);
    columns.AddColumn(column);
    EXPECT_EQ(columns.GetColumn(0), column.get());
}

// Parts that are not named follow in their default order. Names are compared with their case, so
// "Check" is skipped and caption still comes first; a part named twice counts once.
TEST(DrawPartsOrderTest, ReadsNamesAndCompletesThem) {
    const std::pair<const wchar_t*, const wchar_t*> cases[] = {
        {L"caption,check", L"caption,check,icon,icons,picture"},
        {L"Check,caption,caption", L"caption,check,icon,icons,picture"},
        {L"", L"check,icon,icons,picture,caption"},
    };
    CCellDrawPartsOrder order;
    for (const auto& [names, expected] : cases) {
        order.Parse(names);
        EXPECT_EQ(order.Format(), expected);
    }
    // Reversing turns the completed order around but does not lose it: switching back gives the
    // default again.
    order.SetReversed(true);
    EXPECT_EQ(order.Format(), L"caption,picture,icons,icon,check");
    order.SetReversed(false);
    EXPECT_EQ(order.GetOrder(), CCellDrawPartsOrder::Default);
}

TEST(ColumnFilterTest, LetsThroughWhatItsTypeAndTextSay) {
    // Conditions on a number must all hold, so >= 10 < 20 takes 10 and refuses 20. An interval of
    // dates includes its last day up to midnight. Times before 1900 need care: a negative DATE
    // counts its fraction away from zero, so 14:00 on 1/1/1890 is a smaller number than that day
    // itself.
    struct {
        long type;
        const wchar_t *text, *passes, *fails;
    } cases[] = {
        {ovBlanks, L"", L"", L"a"},
        {ovNonBlanks, L"", L"a", L""},
        {ovPattern, L"B*", L"beta", L"alpha"},
        {ovPattern, L"a b*|c", L"A Bee", L"a"},
        {ovPattern | ovFilterDoCaseSensitive, L"B*", L"Beta", L"beta"},
        {ovNumeric, L">= 10 < 20", L"15", L"20"},
        {ovNumeric, L">= 10 < 20", L"10", L"9"},
        {ovNumeric, L"5", L"5", L"6"},
        {ovNumeric, L"<> 0", L"1", L"text"},
        {ovFilter, L"a|b", L"B", L"a|b"},
        {ovFilter | ovFilterDoCaseSensitive, L"a|b", L"b", L"B"},
        {ovFilter, L"a|", L"", L"b"},
        {ovFilter, L"", L"", L"b"},
        {ovDate, L"1/10/2026 to 1/20/2026", L"1/20/2026", L"1/21/2026"},
        {ovDate, L"1/10/2026", L"1/10/2026 14:00", L"1/11/2026"},
        {ovDate, L"1/10/2026 to", L"1/21/2026", L"1/9/2026"},
        {ovDate, L"1/10/2026 to 1/20/2026", L"1/20/2026 14:00", L"1/21/2026"},
        {ovDate, L"1/1/1890", L"1/1/1890 14:00", L"12/31/1889"},
        {ovDate, L"to 1/20/2026", L"1/1/1990", L"1/21/2026"},
        {ovDate, L"1/10/2026", L"1/10/2026", L"no date"},
        {ovDate, L"no date", nullptr, L"1/21/2026"},
    };
    for (const auto& [type, text, passes, fails] : cases) {
        CColumnFilter filter;
        filter.SetType(type);
        filter.SetText(text);
        // A null in `passes` marks a filter text without any date, for which only the refusal is
        // checked.
        EXPECT_TRUE(!passes || filter.Matches(passes)) << type << " " << VariantToText(CVariant(text)).c_str();
        EXPECT_FALSE(filter.Matches(fails)) << type << " " << VariantToText(CVariant(text)).c_str();
    }
}

// The text can be split into its values only when the type is known, so SetType has to read a text
// again that was set earlier.
TEST(ColumnFilterTest, TakesTheTextBeforeTheTypeToo) {
    CColumnFilter filter;
    filter.SetText(L"a|b");
    filter.SetType(ovFilter);
    EXPECT_TRUE(filter.Matches(L"b"));
    EXPECT_EQ(filter.GetText(), L"a|b");
}

TEST(ColumnFilterTest, KeepsFlagsApartAndDescribesItself) {
    const FilterWords words = {L"IsBlank", L"NotIsBlank", L" and ", L"IsChecked", L"IsUnchecked", L"not"};
    CColumnFilter filter;
    filter.SetType(ovFilter | ovFilterExclude);
    // 752 is 240 for the base type plus 512 for the exclusion; GetBaseType gives the 240 alone.
    EXPECT_EQ(filter.GetType(), 752);
    EXPECT_EQ(filter.GetBaseType(), 240);
    filter.SetText(L"a|b");
    EXPECT_EQ(filter.Describe(L"Name", words), L"[Name] # 'a| b'");
    filter.SetType(ovNumeric);
    filter.SetText(L">1<=5");
    EXPECT_EQ(filter.Describe(L"N", words), L"[N] > 1 and [N] <= 5");
    filter.SetType(ovCheck | ovFilterExclude);
    filter.SetText(L"1");
    // Excluding the checked is described as unchecked, yet it also lets state 2 through, since
    // that is not 1.
    EXPECT_EQ(filter.Describe(L"N", words), L"IsUnchecked([N])");
    EXPECT_TRUE(filter.MatchesState(2));
}

struct ItemFilterTest : ListFixture {
    // Expands every item first, so that only the filter can keep a row out. A row that stays in
    // the list with height 0 is written as a dot.
    std::wstring Rows() {
        std::wstring captions;
        for (CWindowListItem* item : items.Storage()) items.Expand(*item, true);
        for (long row = 0; row < items.Rows().Count(); row++) {
            CWindowListItem* item = items.Rows().At(row);
            captions += item->height ? GetCaptionText(*item->GetCell(0)) : L".";
        }
        return captions;
    }
};

TEST_F(ItemFilterTest, TreatsParentsAndChildrenAsAsked) {
    // The tree is a(b(C) D(e)) F(g) h, and the capitals C, D and F match.
    CWindowListItem& a = Add(nullptr, L"a");
    CWindowListItem& b = Add(&a, L"b");
    Add(&b, L"C");
    Add(&Add(&a, L"D"), L"e");
    Add(&Add(nullptr, L"F"), L"g");
    Add(nullptr, L"h");

    const auto isCapital = [](CWindowListItem& item) { return iswupper(GetCaptionText(*item.GetCell(0))[0]) != 0; };
    // Parents of a match stay in order to lead to it, and its children come along only when asked
    // for. The root modes test roots alone, so just F counts. With ovMatchingItemsOnly all eight
    // rows keep their places and those that fail get height 0.
    struct {
        FilterIncludeEnum include;
        const wchar_t* rows;
        long count;
    } cases[] = {
        {ovItemsWithoutChilds, L"abCDF", 3}, {ovItemsWithChilds, L"abCDeFg", 3},    {ovRootsWithoutChilds, L"F", 1},
        {ovRootsWithChilds, L"Fg", 1},       {ovMatchingItemsOnly, L"..CD.F..", 3},
    };
    for (const auto& [include, rows, count] : cases) {
        items.Filter().Apply(include, isCapital);
        EXPECT_EQ(Rows(), rows) << include;
        EXPECT_EQ(items.Filter().GetMatchCount(), count) << include;
    }
    items.Filter().ShowAll();
    EXPECT_EQ(Rows(), L"abCDeFgh");
}

// Children() leaves out what the filter hides, so RemoveItem must not rely on it; otherwise the
// hidden child would lose its parent.
TEST_F(ItemFilterTest, ParentOfHiddenChildrenIsNotRemoved) {
    CWindowListItem& top = Add(nullptr, L"top");
    Add(&top, L"child");
    items.Filter().Apply(ovRootsWithoutChilds, [](CWindowListItem&) { return true; });
    EXPECT_TRUE(top.Children().IsEmpty());
    EXPECT_FALSE(items.RemoveItem(top));
}

}  // namespace
