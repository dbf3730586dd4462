/*
 * Fills a list, sorts it by one or more keys of a column and a direction, and compares the
 * captions in their new order. SortTree sorts all levels and SortChildren only one, and both keep
 * items with equal keys in the order they had, which many of the expected texts rely on. Later
 * tests reach the same sorting through header clicks and the list's CSortKeys, whose keys have to
 * follow the columns when one is removed.
 */
#include <random>

#include "model/editor/editor_settings.h"
#include "model/list_fixture.h"
#include "model/sort_by_column.h"
#include "platform/com/bstr.h"

namespace {

std::wstring Join(const std::vector<std::wstring>& words) {
    std::wstring text;
    for (const std::wstring& word : words) text += word + L" ";
    // Cuts off the last blank. The bool counts as 1 or 0, so an empty text isn't shortened below
    // zero.
    return text.substr(0, text.size() - !text.empty());
}

struct SortingTest : ListFixture {
    // Adds columns as soon as a row is wider than the list, so later rows may be longer than
    // earlier ones.
    void Fill(const std::vector<std::vector<const wchar_t*>>& rows) {
        for (const auto& row : rows) {
            while (columns.GetCount() < static_cast<long>(row.size())) columns.NewColumn(L"");
            CWindowListItem& item = Add();
            for (size_t i = 0; i < row.size(); i++) item.GetCell(static_cast<long>(i))->PutValue(CVariant(row[i]));
        }
    }
    std::wstring Order(const CWindowListItem& parent, long column = 0) {
        std::vector<std::wstring> words;
        for (CWindowListItem* item : parent.Children()) words.push_back(GetCaptionText(*item->GetCell(column)));
        return Join(words);
    }
    std::wstring Order() { return Order(items.Root()); }
};

TEST_F(SortingTest, EachTypeComparesInItsOwnWay) {
    // Strings ignore case, so b and B are equal and keep their order in both directions. In the
    // numeric case "abc" counts as 0 and lands between -1 and 9. Texts that are no dates come
    // before all dates, in the order they were added, which is why "x" and the empty text don't
    // swap either.
    const struct {
        SortTypeEnum type;
        std::vector<const wchar_t*> values;
        const wchar_t *ascending, *descending;
    } cases[] = {
        {SortString, {L"b", L"10", L"B", L"9", L"a", L""}, L" 10 9 a b B", L"b B a 9 10 "},
        {SortNumeric, {L"10", L"9", L"abc", L"-1"}, L"-1 abc 9 10", L"10 9 abc -1"},
        {SortDate, {L"2024-02-01", L"x", L"2023-12-31", L""}, L"x  2023-12-31 2024-02-01", L"2024-02-01 2023-12-31 x "},
        {SortTime, {L"12:00:01", L"8:30", L"12:00"}, L"8:30 12:00 12:00:01", L"12:00:01 12:00 8:30"},
    };
    for (const auto& [type, values, ascending, descending] : cases) {
        items.RemoveAllItems();
        for (const wchar_t* value : values) Add(nullptr, value);
        column.sortType = type;
        SortTree(items, {{0, true}});
        EXPECT_EQ(Order(), ascending) << "type " << type;
        // The descending sort starts from the order of the table again, not from the ascending
        // result.
        items.RemoveAllItems();
        for (const wchar_t* value : values) Add(nullptr, value);
        SortTree(items, {{0, false}});
        EXPECT_EQ(Order(), descending) << "type " << type << " descending";
    }
}

TEST_F(SortingTest, ChecksThatAreValuesHaveAnOrder) {
    column.editor->editType = CheckValueType;
    Fill({{L"1", L"done"}, {L"0", L"open"}, {L"1", L"done too"}, {L"", L"new"}});
    SortTree(items, {{0, true}});
    // An empty value ranks with 0, so "new" stays behind "open", and the two checked items keep
    // their order as well.
    EXPECT_EQ(Order(items.Root(), 1), L"open new done done too");
}

TEST_F(SortingTest, PercentagesAreNumbers) {
    column.editor->editType = ProgressBarType;
    column.sortType = SortNumeric;
    for (const wchar_t* percent : {L"40", L"100", L"9"}) Add(nullptr, percent);
    SortTree(items, {{0, true}});
    // The captions carry a percent sign, yet 9 comes before 40 and 100. As text, "100%" would come
    // first.
    EXPECT_EQ(Order(), L"9% 40% 100%");
}

TEST_F(SortingTest, DatesOfOneDayDifferOnlyWithTheirTime) {
    // The whole part of a date is the day and the fraction the time: the first two values share
    // day 45000, and the third is on the evening before.
    for (double date : {45000.75, 45000.25, 44999.9}) Add().GetCell(0)->PutValue(CVariant::Date(date));
    const std::vector<CWindowListItem*> added = items.Root().Children().Elements();
    column.sortType = SortDate;
    SortTree(items, {{0, true}});
    // By day alone the first two are equal and stay as they were added. With the time, 0.25 goes
    // before 0.75 and they swap.
    EXPECT_EQ(items.Root().Children().Elements(), (std::vector{added[2], added[0], added[1]}));
    column.sortType = SortDateTime;
    SortTree(items, {{0, true}});
    EXPECT_EQ(items.Root().Children().Elements(), (std::vector{added[2], added[1], added[0]}));
}

TEST_F(SortingTest, TextsStandAsTheUserCompares) {
    // The fixed seed yields the same texts in every run, so a failure can be repeated.
    std::mt19937 random(1);
    // Mixes case pairs, accents, a combining accent, punctuation and several scripts, where
    // comparing code units would differ from the user's language rules.
    const std::wstring letters = L"aAbBzZ\x00e4\x00c4\x00e9\x00df-' .,01_\x0416\x0436\x4e2d\x3042\x0301";
    for (int i = 0; i < 2000; i++) {
        std::wstring text;
        for (size_t length = 1 + random() % 8; length; length--) text += letters[random() % letters.size()];
        Add(nullptr, text.c_str());
    }
    SortTree(items, {{0, true}});
    // The empty text stands before or level with any other, so the first item needs no special
    // case.
    std::wstring last;
    for (CWindowListItem* item : items.Root().Children()) {
        const std::wstring text = GetCaptionText(*item->GetCell(0));
        EXPECT_LE(CompareStringEx(LOCALE_NAME_USER_DEFAULT, NORM_IGNORECASE | SORT_STRINGSORT, last.c_str(), -1,
                                  text.c_str(), -1, nullptr, nullptr, 0),
                  CSTR_EQUAL)
            << CBstr(last).Get() << " stands before " << CBstr(text).Get();
        last = text;
    }
}

TEST_F(SortingTest, SeveralColumnsDecideInTurn) {
    Fill({{L"b", L"1"}, {L"a", L"1"}, {L"b", L"2"}, {L"a", L"2"}, {L"a", L"1"}});
    SortTree(items, {{0, true}, {1, false}});
    EXPECT_EQ(Order() + L"," + Order(items.Root(), 1), L"a a a b b,2 1 1 2 1");
    // This sort begins with the result of the one above. Both b items had the order 2, 1 there and
    // the a items 2, 1, 1, and that is how they appear again within their groups.
    SortTree(items, {{0, false}});
    EXPECT_EQ(Order() + L"," + Order(items.Root(), 1), L"b b a a a,2 1 2 1 1");
}

TEST_F(SortingTest, PinnedItemsKeepTheirPlaces) {
    Fill({{L"d"}, {L"z"}, {L"c"}, {L"y"}, {L"b"}, {L"a"}});
    // z and y hold the second and fourth place, and the other four are sorted into the places
    // left: a, b, c, d around them.
    items.GetItemAt(1)->sortable = items.GetItemAt(3)->sortable = false;
    SortTree(items, {{0, true}});
    EXPECT_EQ(Order(), L"a z b y c d");
}

TEST_F(SortingTest, OnlyTheChildrenAskedForMove) {
    CWindowListItem &top = Add(nullptr, L"top"), &second = Add(&top, L"2");
    Add(&top, L"1");
    Add(&second, L"y");
    Add(&second, L"x");
    SortChildren(top, {{0, true}});
    // The children of top are sorted, but those of second, one level further down, keep the order
    // y, x until the whole tree is sorted.
    EXPECT_EQ(Order(top) + L"," + Order(second), L"1 2,y x");
    SortTree(items, {{0, true}});
    EXPECT_EQ(Order(second), L"x y");
}

TEST_F(SortingTest, HandlersMayRemoveWhatIsSorted) {
    CWindowListItem& top = Add(nullptr, L"top");
    for (const wchar_t* name : {L"c", L"b", L"a"}) Add(&top, name);
    column.fireFormatColumn = true;
    owner.onFormatColumn = [&](CWindowListCell& cell, VARIANT&) {
        // Only the first call finds three children, so exactly one item goes, the one whose text
        // is being read for the sort. The result shows that it was c.
        if (top.AllChildren().Count() == 3) items.RemoveItem(cell.GetItem());
    };
    SortTree(items, {{0, true}});
    owner.onFormatColumn = nullptr;
    EXPECT_EQ(Order(top), L"a b");

    for (const wchar_t* name : {L"c", L"b"}) Add(&top, name);
    // Now everything goes during the sort, top included, so afterwards only the list itself may be
    // asked.
    owner.onFormatColumn = [&](CWindowListCell&, VARIANT&) { items.RemoveAllItems(); };
    SortTree(items, {{0, true}});
    EXPECT_EQ(items.GetItemCount(), 0);
}

TEST_F(SortingTest, ClicksOnHeadersSort) {
    Fill({{L"b", L"1"}, {L"a", L"1"}, {L"b", L"2"}});
    for (long i : {0, 1}) columns.GetColumn(i)->defaultSortOrder = true;
    CSortKeys& keys = items.SortKeys();
    // Shows the sort orders of both columns, where 0 is none, 1 ascending and 2 descending, then
    // the captions of each column.
    const auto state = [&] {
        return std::to_wstring(keys.GetSortOrder(0)) + std::to_wstring(keys.GetSortOrder(1)) + L" " + Order() + L"," +
               Order(items.Root(), 1);
    };
    // The first click takes the column's default order, here ascending, and the next one turns it
    // round.
    SortByClick(items, 0, false, false);
    EXPECT_EQ(state(), L"10 a b b,1 1 2");
    SortByClick(items, 0, false, false);
    EXPECT_EQ(state(), L"20 b b a,1 2 1");

    keys.SetSingleSort(false);
    // With the third argument set, clicks collect keys, so column 1 joins column 0. The click
    // after them, with the fourth argument set, turns column 1 round and leaves the key on column
    // 0 alone.
    SortByClick(items, 0, true, false);
    SortByClick(items, 1, true, false);
    SortByClick(items, 1, false, true);
    EXPECT_EQ(keys.Keys().size(), 2u);
    EXPECT_EQ(state(), L"22 b b a,2 1 1");
    keys.Remove(1);
    // Column 1 is no longer a key and starts over as ascending. It only decides among rows that
    // are equal in column 0.
    SortByClick(items, 1, false, true);
    EXPECT_EQ(state(), L"21 b b a,1 2 1") << "behind the key";
    // A plain click drops the collected keys and sorts by this column alone.
    SortByClick(items, 1, false, false);
    EXPECT_EQ(keys.Keys().size(), 0u);
    EXPECT_EQ(state(), L"01 b a b,1 1 2");
}

TEST_F(SortingTest, KeysFollowTheColumns) {
    for (int i = 0; i < 3; i++) columns.NewColumn(L"");
    CSortKeys& keys = items.SortKeys();
    keys.Add(1);
    EXPECT_TRUE(keys.Keys().empty()) << "single sort";
    keys.SetSingleSort(false);
    columns.GetColumn(0)->allowSort = false;
    // Column 0 doesn't allow sorting and column 9 doesn't exist, so only 1, 2 and 3 become keys.
    for (long i : {0, 1, 2, 3, 9}) keys.Add(i);
    keys.Move(3, 0);
    // A marked column isn't a key but is added at the end of the order, even though column 0
    // doesn't allow sorting.
    keys.Mark({0, true});
    const auto order = [&] {
        // Hides the fixture's columns inside this lambda.
        std::vector<std::wstring> columns;
        for (const SortKey& key : keys.GetOrder()) columns.push_back(std::to_wstring(key.column));
        return Join(columns);
    };
    EXPECT_EQ(order(), L"3 1 2 0");
    columns.RemoveColumn(*columns.GetColumn(1));
    // Column 1 drops out, and the columns behind it move down by one: 3 becomes 2 and 2 becomes 1.
    EXPECT_EQ(order(), L"2 1 0");
    EXPECT_EQ(keys.GetPosition(0), 2);
    // A position beyond the end gives the last entry.
    EXPECT_EQ(keys.At(9)->column, 0);
    keys.SetSingleSort(true);
    EXPECT_EQ(order(), L"");
}

}  // namespace
