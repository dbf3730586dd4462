// What the model tells and asks whoever shows it: the list window, or a fake in tests.
#pragma once

#include <windows.h>
#include <oaidl.h>

class CWindowListCell;
class CWindowListColumnInfo;
class CWindowListItem;

enum class Refresh {
    Paint,   // the rows keep their places
    Layout,  // rows or columns moved, came, went or changed size
};

// The default answers are those of a list that nobody shows. Whatever fires an event lets the host do anything:
// the model looks its objects up again afterwards.
struct IListOwner {
    virtual ~IListOwner() = default;

    virtual void RefreshItem(CWindowListItem& item) {}
    virtual void RefreshAll(Refresh kind) {}
    virtual void RowsMoved(long firstRow) {}  // what is known of the places of this row and those below is void
    virtual long DefaultItemHeight() const { return 18; }

    virtual void ItemAdded(CWindowListItem& item) {}
    virtual void BeforeRemoveItem(CWindowListItem& item) {}
    virtual void AfterRemoveItem(CWindowListItem* parent) {}  // null: it stood at the root
    virtual void BeforeRemoveAllItems() {}

    virtual bool BeforeExpandItem(CWindowListItem& item) { return true; }  // false refuses
    virtual void AfterExpandItem(CWindowListItem& item) {}

    virtual void ColumnAdded(CWindowListColumnInfo& column) {}
    virtual void BeforeRemoveColumn(CWindowListColumnInfo& column) {}

    virtual void CellStateChanged(CWindowListCell& cell) {}
    virtual void FormatColumn(CWindowListCell& cell, VARIANT& value) {}
};
