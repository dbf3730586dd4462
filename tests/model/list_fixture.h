// A list that nobody shows, with one column, and handlers for its events.
#pragma once

#include <gtest/gtest.h>

#include <functional>

#include "model/columns.h"
#include "model/items.h"
#include "model/list_owner.h"

// Counts what the list reports and passes some events on to handlers that a test may set. An event
// without a handler does nothing more.
struct FakeOwner : IListOwner {
    std::function<void(CWindowListItem&)> onAdded, onRemoving;
    std::function<void(CWindowListCell&, VARIANT&)> onFormatColumn;
    std::function<void()> onSelectionChanged;
    // Null means ovNoLines. What it points to belongs to the test and must outlive its use here.
    const GridLinesEnum* drawGridLines = nullptr;
    int stateChanges = 0, selectionChanges = 0, focusChanges = 0, repaintedRows = 0, refreshes = 0, groupsAdded = 0;

    void ItemAdded(CWindowListItem& item) override {
        if (onAdded) onAdded(item);
    }
    void BeforeRemoveItem(CWindowListItem& item) override {
        if (onRemoving) onRemoving(item);
    }
    void FormatColumn(CWindowListCell& cell, VARIANT& value) override {
        if (onFormatColumn) onFormatColumn(cell, value);
    }
    void CellStateChanged(CWindowListCell&) override { stateChanges++; }
    void SelectionChanged() override {
        // Counted first, so that the handler already sees its own event in the number.
        selectionChanges++;
        if (onSelectionChanged) onSelectionChanged();
    }
    void FocusChanged() override { focusChanges++; }
    void RefreshItem(CWindowListItem&) override { repaintedRows++; }
    void RefreshAll(Refresh) override { refreshes++; }
    void GroupItemAdded(CWindowListItem&) override { groupsAdded++; }
    GridLinesEnum GetDrawGridLines() const override { return drawGridLines ? *drawGridLines : ovNoLines; }
};

struct ListFixture : testing::Test {
    // The order matters: columns and items take references to the members above them, and
    // destruction runs backwards, so the items go first.
    FakeOwner owner;
    CHandleTable handles;
    CWindowListColumns columns{owner};
    CWindowListItems items{columns, handles, owner};
    CWindowListColumnInfo& column = *columns.NewColumn(L"Name");

    CWindowListItem& Add(CWindowListItem* parent = nullptr, const wchar_t* caption = L"") {
        // This must not give null, so no onAdded handler may remove the item while Add is in use.
        CWindowListItem* item = items.InsertItem(parent);
        item->GetCell(0)->PutValue(CVariant(caption));
        return *item;
    }
};
