/*
 * Checks rows grouped by the values of columns. A group is a heading, an item put into the tree
 * above its rows, and groups nest in the order of the sort keys. Tests fill a list with Insert,
 * call GroupBy, and compare the tree written as text, before and after sorting, filtering, moving
 * or removing. Once grouping is off, the headings must be gone and rows, columns and focus must
 * stand as if they had never been there.
 */
#include "model/editor/editor_settings.h"
#include "model/filter_values.h"
#include "model/list_fixture.h"
#include "model/sort_by_column.h"

namespace {

struct GroupingTest : ListFixture {
    CGroupView& groups = items.Groups();
    CWindowListColumnInfo &city = *columns.NewColumn(L"City"), &year = *columns.NewColumn(L"Year");

    // Grouping by two columns needs two sort keys side by side.
    GroupingTest() { items.SortKeys().SetSingleSort(false); }

    // The values are set in the callback, while InsertItem is still running, because the group a
    // row belongs to depends on them.
    CWindowListItem* Insert(const wchar_t* name, const wchar_t* inCity, const wchar_t* inYear = L"") {
        return items.InsertItem(nullptr, {}, [&](CWindowListItem& item) {
            const wchar_t* const values[] = {name, inCity, inYear};
            for (long i = 0; i < 3; i++) item.GetCell(i)->PutValue(CVariant(values[i]));
        });
    }
    // Sets the keys first, then turns grouping on, and lets SortByChangedKeys bring the tree in
    // line with both. Keys of earlier calls remain.
    void GroupBy(std::initializer_list<long> keys) {
        for (long key : keys) SetSortOrder(items, key, SortAscending);
        groups.Enable(true);
        SortByChangedKeys(items);
    }
    // Names of items, and the values of groups with what they hold in brackets.
    std::wstring Tree(const CWindowListItem& parent) {
        std::wstring text;
        for (CWindowListItem* item : parent.Children()) {
            // A heading shows its text in the column named by its divider. For other rows a
            // negative divider is raised to 0, which gives their name.
            text += (text.empty() ? L"" : L" ") + GetCaptionText(*item->GetCell(std::max(item->Row().divider, 0L)));
            if (!item->Children().IsEmpty()) text += L"(" + Tree(*item) + L")";
        }
        return text;
    }
    std::wstring Tree() { return Tree(items.Root()); }
};

TEST_F(GroupingTest, EveryLevelHasItsGroups) {
    Insert(L"i1", L"B", L"1");
    Insert(L"i2", L"A", L"2");
    Insert(L"i3", L"A", L"1");
    Insert(L"i4", L"A#2", L"1");
    Insert(L"i5", L"A", L"2#1");
    GroupBy({1, 2});
    EXPECT_EQ(Tree(), L"A(1(i3) 2(i2) 2#1(i5)) A#2(1(i4)) B(1(i1))");
    // Three cities and five pairs of city and year make eight headings. The values with # would
    // run into each other if city and year were merely joined into one text.
    EXPECT_EQ(owner.groupsAdded, 8);
    EXPECT_FALSE(city.visible || year.visible);
    EXPECT_EQ(groups.GetGroupColumn(*items.Root().Children().First()), 1);

    SortByClick(items, 1, false, true);
    // Only the cities turn round; the years within each keep their own direction.
    EXPECT_EQ(Tree(), L"B(1(i1)) A#2(1(i4)) A(1(i3) 2(i2) 2#1(i5))");

    groups.Enable(false);
    EXPECT_EQ(Tree(), L"i1 i4 i3 i2 i5");
    EXPECT_EQ(items.GetItemCount(), 5);
    EXPECT_TRUE(city.visible && year.visible);
}

TEST_F(GroupingTest, FocusStaysWithWhatItsHeadingStoodFor) {
    Insert(L"i1", L"B", L"1");
    Insert(L"i2", L"A", L"2");
    Insert(L"i3", L"A", L"1");
    GroupBy({1});
    items.Focus().SetItem(items.Root().Children().First());
    GroupBy({2});
    // Compares the city and not the item, since a heading does not outlast its group.
    EXPECT_EQ(GetCaptionText(*items.Focus().GetItem()->GetCell(1)), L"A");
    items.Focus().SetItem(items.Root().Children().First());
    groups.Ungroup();
    EXPECT_EQ(GetCaptionText(*items.Focus().GetItem()->GetCell(1)), L"A");
}

TEST_F(GroupingTest, FocusStaysOnTheRowThatWasChosenAfterItsHeadingHadGone) {
    CWindowListItem* item = Insert(L"i", L"A");
    GroupBy({1});
    items.Focus().SetItem(items.Root().Children().First());
    groups.Ungroup();
    items.Focus().SetItem(item);
    // The focus left the heading when it went, but a row has been chosen since. Grouping again
    // must not bring the focus back to the heading.
    groups.Group();
    EXPECT_EQ(items.Focus().GetItem(), item);
}

// Headings are no items to a filter: the roots are still i1 and i2, and the modes for roots test
// them and not the headings above them.
TEST_F(GroupingTest, FiltersTreatTheItemsAsWithoutIt) {
    Add(Insert(L"i1", L"A"), L"part");
    Insert(L"i2", L"B");
    GroupBy({1});
    column.filterList = ovRootItems;
    EXPECT_EQ(CollectFilterValues(column, items), (std::vector<std::wstring>{L"i1", L"i2"}));

    const auto filter = [&](FilterIncludeEnum include) {
        items.Filter().Apply(include, [](CWindowListItem& item) { return GetCaptionText(*item.GetCell(0)) != L"i2"; });
        return Tree();
    };
    EXPECT_EQ(filter(ovRootsWithoutChilds), L"A(i1)");
    EXPECT_EQ(filter(ovRootsWithChilds), L"A(i1(part))");
    // Here i2 stays in the tree unseen, so its heading must not be seen either.
    EXPECT_EQ(filter(ovMatchingItemsOnly), L"A(i1(part)) B(i2)");
    EXPECT_TRUE(IsSeen(*items.Root().Children().First()));
    EXPECT_FALSE(IsSeen(*items.Root().Children().Last()));
}

TEST_F(GroupingTest, GroupsComeAndGoWithTheirItems) {
    Insert(L"i1", L"A");
    GroupBy({1, 2});
    CWindowListItem* added = Insert(L"i2", L"B", L"1");
    Insert(L"i3", L"A");
    // A child goes under its parent and gets no group of its own.
    items.InsertItem(added);
    EXPECT_EQ(Tree(), L"A((i1 i3)) B(1(i2()))");
    // The last row of a city takes the headings of both levels with it.
    items.RemoveSubtree(*added);
    EXPECT_EQ(Tree(), L"A((i1 i3))");
    items.RemoveAllItems();
    Insert(L"i4", L"C");
    EXPECT_EQ(Tree(), L"C((i4))");
}

TEST_F(GroupingTest, RowsMovedToTheTopGoIntoTheirGroup) {
    CWindowListItem* row = Insert(L"i1", L"A");
    Insert(L"i2", L"B");
    CWindowListItem* child = Insert(L"i3", L"C");
    items.SetParent(*child, row);
    GroupBy({1});
    // The top means directly below a heading: i3 goes into the group of its own city C. A row that
    // stands there already reports false.
    EXPECT_TRUE(groups.MoveToTop(*child));
    EXPECT_FALSE(groups.MoveToTop(*row)) << "it is there already";
    EXPECT_EQ(Tree(), L"A(i1) B(i2) C(i3)");
}

TEST_F(GroupingTest, GroupsStandByTheirOwnColumns) {
    // Numbers decide the order of the years, so 9 stands before 10.
    year.sortType = SortNumeric;
    Insert(L"d", L"low", L"10");
    Insert(L"c", L"low", L"9");
    Insert(L"b", L"high", L"9");
    Insert(L"a", L"high", L"9");
    GroupBy({1, 2});
    SortByClick(items, 1, false, true);
    EXPECT_EQ(Tree(), L"low(9(c) 10(d)) high(9(b a))");
    column.defaultSortOrder = true;
    // Sorting by name reorders rows inside a group only: b and a change places, while the headings
    // stay.
    SortByClick(items, 0, false, true);
    EXPECT_EQ(Tree(), L"low(9(c) 10(d)) high(9(a b))");
}

TEST_F(GroupingTest, RowsOfAMovedGroupStayWhereItWas) {
    Insert(L"i1", L"A", L"1");
    CWindowListItem* row = Insert(L"i2", L"B", L"1");
    Insert(L"i3", L"C", L"1");
    Insert(L"i4", L"C", L"2");
    GroupBy({1, 2});
    // Moves the heading of C with both its years below i2. When grouping ends, its rows take its
    // place there, in front of i5.
    items.SetParent(*items.Root().Children().Last(), row);
    Add(row, L"i5");
    EXPECT_EQ(Tree(), L"A(1(i1)) B(1(i2(C(1(i3) 2(i4)) i5)))");
    groups.Enable(false);
    EXPECT_EQ(Tree(), L"i1 i2(i3 i4 i5)");
}

// The value enters the formula as data. Quotes, backslashes or operators in it must neither end a
// text nor be computed, whether <caption> stands inside quotes or outside.
TEST_F(GroupingTest, FormatsTakeTheValueAsItIs) {
    const struct {
        const wchar_t *format, *value, *shown;
    } cases[] = {
        {L"value", L"A", L"A"},
        {L"", L"A", L"A"},
        {L"'<caption>, <caption>'", L"A", L"A, A"},
        {L"'City: <caption>'", L"it's \\", L"City: it's \\"},
        {L"\"<caption>\" + '!'", L"' + 1 + \"", L"' + 1 + \"!"},
        {L"upper(<caption>)", L"ab", L"AB"},
        {L"len('<caption>')", L"abc", L"3"},
    };
    for (const auto& [format, value, shown] : cases) {
        // Rows and keys are cleared so that no heading of the last case is left when the format
        // changes.
        items.RemoveAllItems();
        items.SortKeys().Clear();
        city.groupByFormatCell = format;
        Insert(L"i", value);
        GroupBy({1});
        EXPECT_EQ(Tree(), std::wstring(shown) + L"(i)") << format;
    }
}

// Three different values make two groups, because the check state decides and not the text.
TEST_F(GroupingTest, ChecksAreGroupedByWhatTheySay) {
    city.editor->editType = CheckValueType;
    for (const wchar_t* done : {L"0", L"1", L""}) Insert(done, done);
    GroupBy({1});
    EXPECT_EQ(Tree(), L"0(0 ) 1(1)");
}

TEST_F(GroupingTest, OneColumnStaysVisible) {
    // Column 0 is now the only one visible, and grouping would hide it. A column that is hidden
    // already takes nothing away.
    city.visible = year.visible = false;
    EXPECT_FALSE(groups.CanGroupBy(column));
    EXPECT_TRUE(groups.CanGroupBy(city));
    city.allowGroupBy = false;
    EXPECT_FALSE(groups.CanGroupBy(city));
    year.visible = true;
    EXPECT_TRUE(groups.CanGroupBy(column));

    GroupBy({0});
    // Column 0 is hidden by its group, so the tree moves to the next visible column, index 2.
    EXPECT_EQ(items.settings.treeColumn, 2);
    columns.RemoveColumn(city);
    groups.Enable(false);
    // The tree returns to its first column, although removing the city has shifted the indexes.
    EXPECT_EQ(items.settings.treeColumn, 0);
}

TEST_F(GroupingTest, RemovedColumnsNoLongerGroup) {
    Insert(L"i1", L"A", L"1");
    Insert(L"i2", L"B", L"1");
    GroupBy({1, 2});
    // Year moves down to index 1, and both its sort key and its headings have to follow.
    columns.RemoveColumn(city);
    SortByChangedKeys(items);
    EXPECT_EQ(Tree(), L"1(i1 i2)");
    EXPECT_EQ(groups.GetGroupColumn(*items.Root().Children().First()), 1);
    columns.RemoveColumn(year);
    SortByChangedKeys(items);
    EXPECT_EQ(Tree(), L"i1 i2");
}

TEST_F(GroupingTest, HandlersMayRemoveWhatIsGrouped) {
    for (const wchar_t* name : {L"i1", L"i2", L"i3"}) Insert(name, name);
    city.fireFormatColumn = true;
    owner.onFormatColumn = [&](CWindowListCell& cell, VARIANT&) {
        // Headings have children, so this removes rows only, each while its group is being looked
        // for.
        if (cell.GetItem().AllChildren().IsEmpty()) items.RemoveItem(cell.GetItem());
    };
    GroupBy({1});
    owner.onFormatColumn = nullptr;
    EXPECT_EQ(items.GetItemCount(), 0);

    for (const wchar_t* name : {L"i1", L"i2", L"i3"}) Insert(name, name);
    owner.onRemoving = [&](CWindowListItem&) {
        owner.onRemoving = nullptr;
        items.RemoveAllItems();
    };
    // Removing the headings calls the handler, which empties the list in the midst of it.
    groups.Enable(false);
    EXPECT_EQ(items.GetItemCount(), 0);
}

}  // namespace
