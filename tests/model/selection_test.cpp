/*
 * Drives a list's selection and focus and compares both through State, which joins the captions in
 * order of selection and adds the focused one behind a slash. The fixture's owner counts what it
 * is told, and tests set the counters back before the steps they measure. Selecting also moves the
 * focus, but unselecting leaves it where it is. Scoped change objects gather several steps into
 * one notice.
 */
#include "model/list_fixture.h"

namespace {

// a, b (with the children c and d), e and f; shown as a to f when b is expanded.
struct SelectionTest : ListFixture {
    CWindowListSelection& selection = items.Selection();
    CListFocus& focus = items.Focus();
    // Members are initialised in this order, so b exists by the time c and d are added below it.
    CWindowListItem &a = Add(nullptr, L"a"), &b = Add(nullptr, L"b"), &c = Add(&b, L"c"), &d = Add(&b, L"d"),
                    &e = Add(nullptr, L"e"), &f = Add(nullptr, L"f");

    // Starts the counters from zero after the items are in, since adding the first one has already
    // given it the focus.
    SelectionTest() { owner = {}; }

    // The selected items in the order of selection, then the one with the focus.
    std::wstring State() {
        std::wstring names;
        for (CWindowListItem* item : selection.Items()) names += GetCaptionText(*item->GetCell(0));
        return names + L"/" + (focus.GetItem() ? GetCaptionText(*focus.GetItem()->GetCell(0)) : L"");
    }
};

TEST_F(SelectionTest, OneItemReplacesTheOther) {
    EXPECT_EQ(State(), L"/a");
    selection.Select(b);
    EXPECT_EQ(State(), L"b/b");
    selection.Select(e);
    EXPECT_EQ(State(), L"e/e");
    // Neither call does anything in single selection, so the two changes counted below come from b
    // and e alone.
    selection.SelectAll();
    selection.UnselectAll();
    EXPECT_EQ(State(), L"e/e");
    EXPECT_EQ(owner.selectionChanges, 2);
    EXPECT_EQ(owner.focusChanges, 2);
    selection.Unselect(e);
    EXPECT_EQ(State(), L"/e");
}

TEST_F(SelectionTest, RangesFollowTheRowsShown) {
    selection.SetSingleSel(false);
    // The order of selection runs from first to last, so e to a gives "eba". The children of b
    // take part only while it is expanded.
    const struct {
        CWindowListItem &first, &last;
        bool isExpanded;
        const wchar_t* selected;
    } cases[] = {{a, e, false, L"abe/e"}, {e, a, false, L"eba/a"}, {b, e, true, L"bcde/e"}, {f, f, true, L"f/f"}};
    for (const auto& [first, last, isExpanded, selected] : cases) {
        items.Expand(b, isExpanded);
        selection.Clear();
        selection.SelectRange(first, last);
        EXPECT_EQ(State(), selected);
    }
    selection.Clear();
    // This sets the anchor from which the next range runs. b is still expanded from the last case,
    // so the range up to a takes in c.
    selection.Select(d);
    selection.SelectFromAnchor(a);
    EXPECT_EQ(State(), L"dcba/a");
    // Of the four selected items the one selected first stays, and the focus doesn't move.
    selection.SetSingleSel(true);
    EXPECT_EQ(State(), L"d/a");
}

TEST_F(SelectionTest, WhatMayNotBeSelectedStaysUnselected) {
    selection.SetSingleSel(false);
    b.selectable = false;
    items.Locked().SetCount(0, 1);
    CWindowListItem& locked = *items.Locked().Of(0).First();
    selection.Select(b);
    selection.Select(locked);
    // A range that ends in a locked row selects nothing, not even its valid first item.
    selection.SelectRange(a, locked);
    EXPECT_EQ(owner.selectionChanges, 0);
    selection.SelectAll();
    EXPECT_EQ(State(), L"aef/a");
    a.selectable = false;
    // An item that may no longer be selected can still be unselected.
    selection.Unselect(a);
    EXPECT_EQ(State(), L"ef/a");
}

TEST_F(SelectionTest, ManyChangesAreToldOnce) {
    selection.SetSingleSel(false);
    owner.repaintedRows = owner.refreshes = 0;
    {
        // Holds the notice back until the end of this scope, so three steps count as one change.
        const CSelectionChange change(selection);
        selection.Clear();
        selection.Select(a);
        selection.Select(e);
    }
    EXPECT_EQ(owner.selectionChanges, 1);
    EXPECT_EQ(owner.refreshes, 0);
    // With this many more rows, selecting all is shown by one refresh of the list, where the few
    // rows above needed none.
    for (int i = 0; i < 17; i++) Add();
    owner.refreshes = 0;
    selection.SelectAll();
    EXPECT_EQ(owner.selectionChanges, 2);
    EXPECT_EQ(owner.refreshes, 1);
    selection.SelectAll();
    EXPECT_EQ(owner.selectionChanges, 2);
}

TEST_F(SelectionTest, RemovedItemsLeaveSelectionAndFocus) {
    selection.SetSingleSel(false);
    items.Expand(b, true);
    selection.SelectAll();
    owner.selectionChanges = owner.focusChanges = 0;
    focus.SetItem(&d);
    items.RemoveItem(d);
    // The focus passes to the next row, or to the one before when the last row goes, as with f
    // below. Removing selected items isn't told as a change of selection.
    EXPECT_EQ(State(), L"abcef/e");
    focus.SetItem(&f);
    items.RemoveItem(f);
    EXPECT_EQ(State(), L"abce/e");
    EXPECT_EQ(owner.selectionChanges, 0);
    EXPECT_EQ(owner.focusChanges, 2);

    owner.onSelectionChanged = [this] {
        owner.onSelectionChanged = nullptr;
        items.RemoveAllItems();
    };
    selection.Select(a);
    selection.Unselect(a);
    EXPECT_EQ(State(), L"/");
    Add(nullptr, L"new");
    // The first item in an empty list takes the focus without being selected.
    EXPECT_EQ(State(), L"/new");
    owner.focusChanges = 0;
    items.RemoveAllItems();
    EXPECT_EQ(owner.focusChanges, 1);
}

TEST_F(SelectionTest, FocusStaysOnItsColumn) {
    for (const wchar_t* name : {L"Start", L"End", L"Notes"}) columns.NewColumn(name);
    // The list starts with one column, so index 2 is "End". Removing a column behind it changes
    // nothing, but removing column 0 shifts "End" to index 1, which counts as a change of focus.
    focus.SetColumn(2);
    owner.focusChanges = 0;
    columns.RemoveColumn(*columns.GetColumn(3));
    EXPECT_EQ(focus.GetColumn(), 2);
    EXPECT_EQ(owner.focusChanges, 0);
    columns.RemoveColumn(*columns.GetColumn(0));
    EXPECT_EQ(columns.GetColumn(focus.GetColumn())->caption, L"End");
    EXPECT_EQ(owner.focusChanges, 1);
    {
        // Column and item change together here, and the owner hears of it once, when the scope
        // ends.
        const CChange change(focus.Changes());
        focus.SetColumn(0);
        focus.SetItem(&f);
        EXPECT_EQ(owner.focusChanges, 1);
    }
    EXPECT_EQ(owner.focusChanges, 2);
    columns.Clear();
    EXPECT_EQ(focus.GetColumn(), 0);
}

}  // namespace
