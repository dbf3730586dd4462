/*
 * Puts a CWindowListItems through insertions, moves, expansions and removals, and checks the
 * result against something worked out apart from it: a walk down the tree, old handles, or
 * searches by data, caption and path. Each test starts with the fresh list of ListFixture, whose
 * Add gives an item and its caption in one call. The tests of rows compare through ExpectRowsHold
 * after each kind of change, so that rows already worked out meet a tree that has moved on.
 * Handlers set on the fake owner run inside the list's own calls.
 */
#include <gtest/gtest.h>

#include <random>

#include "model/item_path.h"
#include "model/list_fixture.h"

namespace {

struct ItemsTest : ListFixture {
    // Every shown row must agree with a walk from the top.
    void ExpectRowsHold(const char* after) {
        long row = 0;
        // The walk ends with row equal to the number of visible items, so the last check also
        // catches rows left over behind them. A failed ASSERT leaves just this function, not the
        // test that called it.
        for (CWindowListItem* at = items.Root().Children().First(); at; at = GetNextVisible(*at), row++) {
            ASSERT_EQ(items.Rows().At(row), at) << after << ", row " << row;
            ASSERT_EQ(items.Rows().RowOf(*at), row) << after;
        }
        ASSERT_EQ(items.Rows().Count(), row) << after;
    }
};

TEST_F(ItemsTest, RemovedItemIsNeverFoundAgain) {
    const HITEM gone = Add().GetHandle();
    const HCELL cell = items.FindItem(gone)->GetCell(0)->GetHandle();
    EXPECT_GE(gone, CHandleTable::FirstHandle);
    EXPECT_TRUE(items.IsValidCell(cell));
    EXPECT_FALSE(items.IsValidItem(cell));
    EXPECT_TRUE(items.RemoveItem(*items.FindItem(gone)));
    // A handle given out a second time would lead whoever kept the old one to a different item.
    for (int i = 0; i < 2000; i++) EXPECT_NE(Add().GetHandle(), gone);
    EXPECT_FALSE(items.IsValidItem(gone));
    EXPECT_FALSE(items.IsValidCell(cell));
    for (long invented : {0L, -1L, 5L, CHandleTable::FirstHandle - 1, LONG_MAX})
        EXPECT_FALSE(items.IsValidItem(invented));
}

TEST_F(ItemsTest, RowsFollowEveryChangeOfTheTree) {
    CWindowListItem& a = Add();
    CWindowListItem& b = Add();
    CWindowListItem& childOfA = Add(&a);
    ExpectRowsHold("adding");
    items.Expand(a, true);
    ExpectRowsHold("expanding");
    CWindowListItem& second = Add(&a);
    Add(&childOfA);
    ExpectRowsHold("adding under an expanded item");
    items.SetChildPosition(second, 0);
    ExpectRowsHold("moving a child");
    items.SetParent(b, &a);
    ExpectRowsHold("changing the parent");
    items.RemoveItem(second);
    ExpectRowsHold("removing");
    // The child added under childOfA gets its row here, between rows that are already known.
    items.Expand(childOfA, true);
    ExpectRowsHold("expanding a child");
    items.Expand(a, false);
    ExpectRowsHold("collapsing");
    EXPECT_EQ(items.Rows().RowOf(b), -1);
    // childOfA stayed expanded while a was collapsed, so its own child has to come back as well.
    items.Expand(a, true);
    ExpectRowsHold("expanding with an expanded child");
}

TEST_F(ItemsTest, RowsAreKeptUpThroughRandomChanges) {
    std::mt19937 random(11);
    // The index may be one past the last item, which gives null: with 3 items it runs from 0 to 3,
    // and 3 means no item. The added 1 also keeps the divisor above zero in an empty list.
    const auto pick = [&]() -> CWindowListItem* { return items.GetItemAt(random() % (items.GetItemCount() + 1)); };
    for (int step = 0; step < 3000; step++) {
        CWindowListItem* item = pick();
        // Without an item there is nothing to change, so an insertion follows; the cases from 2 on
        // may dereference it.
        switch (item ? random() % 8 : 0) {
            case 0:
            case 1:
                items.InsertItem(random() % 3 ? pick() : nullptr);
                break;
            case 2:
            case 3:
            case 4:
                items.Expand(*item, !item->IsExpanded());
                break;
            case 5:
                // The parent picked may be the item itself or one below it. SetParent refuses
                // that, and the rows must still hold.
                items.SetParent(*item, random() % 3 ? pick() : nullptr);
                break;
            case 6:
                // The item is among its parent's children, so the divisor is at least 1.
                items.SetChildPosition(*item, random() % item->GetParent()->AllChildren().Count());
                break;
            default:
                items.RemoveItem(*item);
        }
        // Often only the first rows are known when the next change comes.
        if (step % 10 == 0) items.Rows().At(random() % 20);
        // The full check makes every row known, so it runs rarely and leaves room for changes to
        // half-known rows.
        if (step % 50 == 0) ExpectRowsHold("a random change");
        if (HasFatalFailure()) return;
    }
}

TEST_F(ItemsTest, AnItemCannotGoUnderItselfOrWhereItIs) {
    CWindowListItem& top = Add();
    CWindowListItem& child = Add(&top);
    CWindowListItem& grandchild = Add(&child);
    items.Locked().SetCount(0, 1);
    CWindowListItem* locked = items.Locked().Of(0).First();

    EXPECT_FALSE(items.SetParent(top, &top));
    EXPECT_FALSE(items.SetParent(top, &grandchild));
    EXPECT_FALSE(items.SetParent(child, &top));
    // Null stands for the top level, where top already is, and a move to the same place is refused
    // like an impossible one.
    EXPECT_FALSE(items.SetParent(top, nullptr));
    EXPECT_FALSE(items.SetParent(top, locked));
    EXPECT_FALSE(items.SetParent(*locked, &top));
    EXPECT_TRUE(items.SetParent(grandchild, nullptr));
    EXPECT_EQ(items.GetParent(grandchild), nullptr);
}

TEST_F(ItemsTest, OnlyItemsWithoutChildrenAreRemoved) {
    CWindowListItem& top = Add();
    CWindowListItem& child = Add(&top);
    EXPECT_FALSE(items.RemoveItem(top));
    EXPECT_EQ(items.GetItemCount(), 2);
    items.RemoveItem(child);
    EXPECT_TRUE(items.RemoveItem(top));
    EXPECT_EQ(items.GetItemCount(), 0);
}

TEST_F(ItemsTest, HandlersMayRemoveWhatIsBeingAddedOrRemoved) {
    // The handler runs before InsertItem returns, so the new item is gone by then and null is the
    // answer. Add could not be used here, as it dereferences that answer.
    owner.onAdded = [&](CWindowListItem& item) { items.RemoveItem(item); };
    EXPECT_EQ(items.InsertItem(nullptr), nullptr);
    owner.onAdded = nullptr;

    CWindowListItem& top = Add();
    for (int i = 0; i < 3; i++) Add(&Add(&top));
    owner.onRemoving = [&](CWindowListItem&) {
        owner.onRemoving = nullptr;
        items.RemoveAllItems();
    };
    // The first removal announced empties the list of its 7 items, so RemoveSubtree must not go on
    // with items it had still to visit, nor with top.
    items.RemoveSubtree(top);
    EXPECT_EQ(items.GetItemCount(), 0);
    ExpectRowsHold("removing everything in the middle of removing");
}

TEST_F(ItemsTest, DataFindsItsItemsInTheOrderOfCreation) {
    const CVariant five(5), text(L"five"), object(static_cast<IUnknown*>(nullptr));
    CWindowListItem& first = Add();
    CWindowListItem& second = Add();
    CWindowListItem& third = Add();
    EXPECT_EQ(items.DataIndex().Find(five, 0), nullptr);
    // The data is set on third before first, so an index that kept the order of setting would
    // answer third below.
    third.SetData(five);
    first.SetData(five);
    second.SetData(text);

    CDataIndex& index = items.DataIndex();
    EXPECT_EQ(index.Find(five, 0), &first);
    EXPECT_EQ(index.Find(five, 1), &third);
    // The type counts as well as the value: neither the text 5 nor the floating-point 5.0 matches
    // the integer.
    EXPECT_EQ(index.Find(CVariant(L"5"), 0), nullptr);
    EXPECT_EQ(index.Find(CVariant(5.0), 0), nullptr);
    EXPECT_EQ(index.Find(text, 0), &second);
    EXPECT_EQ(index.Find(CVariant(), 0), nullptr);
    second.SetData({});
    EXPECT_EQ(index.Find(text, 0), nullptr);
    EXPECT_EQ(index.Find(CVariant(), 0), &second);
    items.RemoveItem(first);
    EXPECT_EQ(index.Find(five, 0), &third);
}

TEST_F(ItemsTest, CaptionsAreFoundWhateverChangesBetweenManySearches) {
    std::vector<CWindowListItem*> rows;
    for (int i = 0; i < 40; i++) rows.push_back(&Add(nullptr, (L"Task " + std::to_wstring(i)).c_str()));
    const auto find = [&](std::wstring_view caption, long start = 0) { return FindCaption(items, caption, 0, start); };
    const auto cell = [&](int row) -> CWindowListCell& { return *rows[row]->GetCell(0); };
    // Repeated searches come first, so that whatever is remembered between them exists before the
    // captions change.
    for (int i = 0; i < 20; i++) ASSERT_EQ(find(L"TASK 7"), rows[7]);

    cell(3).PutValue(CVariant(L"task 7"));
    EXPECT_EQ(find(L"Task 7"), rows[3]);
    EXPECT_EQ(find(L"Task 7", 4), rows[7]);
    // Task 30 to Task 39 are still there, so this also shows that a caption must match as a whole.
    EXPECT_EQ(find(L"Task 3"), nullptr);
    cell(2).PutValue(CVariant(7));
    EXPECT_EQ(find(L"7"), rows[2]);
    // The cell keeps its value and shows another text; the search goes by what is shown.
    cell(1).EditAttributes().formatCell.SetExpression(L"`Task 7`");
    EXPECT_EQ(find(L"Task 7"), rows[1]);
    EXPECT_EQ(find(L"Task 1"), nullptr);
    items.RemoveItem(*rows[1]);
    EXPECT_EQ(find(L"Task 7"), rows[3]);
    // This miss must not be remembered, or the item added next would not be found.
    EXPECT_EQ(find(L"New"), nullptr);
    CWindowListItem& added = Add(nullptr, L"New");
    EXPECT_EQ(find(L"New"), &added);
    // One change of the column alters every caption without touching a cell.
    columns.GetColumn(0)->formatColumn.SetExpression(L"value + `!`");
    EXPECT_EQ(find(L"Task 7!"), rows[3]);
}

TEST_F(ItemsTest, PathsNameItemsByTheirCaptions) {
    CWindowListItem& design = Add(&Add(&Add(nullptr, L"Project"), L"Phase 1"), L"Design");
    EXPECT_EQ(GetFullPath(design), L"Project\\Phase 1\\Design");
    EXPECT_EQ(FindPath(items, L"project\\PHASE 1\\design"), &design);
    EXPECT_EQ(FindPath(items, L"Project\\Phase 2\\Design"), nullptr);
    EXPECT_EQ(FindPath(items, L""), nullptr);
    items.settings.pathSeparator = L"";
    EXPECT_EQ(FindPath(items, L"Project"), nullptr);
}

TEST_F(ItemsTest, PathsLeadToTheFirstOfManySiblingsHoweverTheyAreOrdered) {
    CWindowListItem& other = Add(nullptr, L"Other");
    // This one was created before the namesake under Project, so a search of the whole list by
    // caption would stop at the wrong parent.
    Add(&other, L"Task 7");
    CWindowListItem& project = Add(nullptr, L"Project");
    std::vector<CWindowListItem*> rows;
    for (int i = 0; i < 200; i++) rows.push_back(&Add(&project, (L"Task " + std::to_wstring(i)).c_str()));
    const auto find = [&] { return FindPath(items, L"project\\task 7"); };
    for (int i = 0; i < 20; i++) ASSERT_EQ(find(), rows[7]);

    rows[150]->GetCell(0)->PutValue(CVariant(L"Task 7"));
    EXPECT_EQ(find(), rows[7]);
    // Row 150 was created after row 7 but now stands before it, and the order among siblings
    // decides.
    items.SetChildPosition(*rows[150], 0);
    EXPECT_EQ(find(), rows[150]);
    rows[160]->GetCell(0)->EditAttributes().formatCell.SetExpression(L"`Task 7`");
    EXPECT_EQ(find(), rows[150]);
    items.SetChildPosition(*rows[160], 0);
    EXPECT_EQ(find(), rows[160]);
    // Rows 160 and 150 still come first but are hidden, and a path leads through shown children.
    project.ShowChildren([&](const CWindowListItem& child) { return &child == rows[7]; });
    EXPECT_EQ(find(), rows[7]);
}

TEST_F(ItemsTest, DeepNestingIsSafe) {
    // At this depth, one nested call for each level could use up the stack, so expanding, counting
    // and removing have to manage without.
    const int depth = 100000;
    CWindowListItem* at = nullptr;
    for (int i = 0; i < depth; i++) at = &Add(at);
    for (CWindowListItem* item : items.Storage()) items.Expand(*item, true);
    EXPECT_EQ(items.Rows().Count(), depth);
    items.RemoveSubtree(*items.GetItemAt(0));
    EXPECT_EQ(items.GetItemCount(), 0);
}

TEST_F(ItemsTest, CellsFollowTheColumns) {
    CWindowListItem& item = Add();
    CWindowListCell* first = item.GetCell(0);
    first->PutValue(CVariant(1));
    columns.NewColumn(L"Start");
    columns.NewColumn(L"End");
    item.GetCell(1)->PutValue(CVariant(2));
    item.GetCell(2)->PutValue(CVariant(3));
    const HCELL start = item.GetCell(1)->GetHandle();

    // End moves from place 2 to place 1 and takes its cells along, while the handle of the removed
    // cell dies with its column.
    columns.RemoveColumn(*columns.GetColumn(1));
    EXPECT_EQ(item.GetCell(0), first);
    EXPECT_EQ(item.GetCell(1)->GetValue().Get().lVal, 3);
    EXPECT_EQ(item.GetCell(1)->GetColumn()->caption, L"End");
    EXPECT_EQ(item.GetCell(2), nullptr);
    EXPECT_FALSE(items.IsValidCell(start));

    columns.NewColumn(L"Fresh");
    EXPECT_TRUE(item.GetCell(2)->GetValue().IsEmpty());
}

}  // namespace
