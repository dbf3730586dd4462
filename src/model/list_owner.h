// What the model tells and asks whoever shows it: the list window, or a fake in tests.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <string>

#include "platform/com/variant.h"
#include "platform/refresh.h"
#include "typelib/ovtrovel.h"

class CWindowListCell;
class CWindowListColumnInfo;
class CWindowListItem;

// The default answers are those of a list that nobody shows. Whatever fires an event lets the host do anything:
// the model looks its objects up again afterwards.
struct IListOwner {
    virtual ~IListOwner() = default;
    static IListOwner& Nobody() {
        static IListOwner nobody;
        return nobody;
    }

    virtual void RefreshItem(CWindowListItem& item) {}
    virtual void RefreshBars(CWindowListItem& item) {}  // of the row, and of it no more
    virtual void RefreshAll(Refresh kind) {}
    virtual long DefaultItemHeight() const { return 18; }

    virtual void ItemAdded(CWindowListItem& item) {}
    virtual void ItemMoved(CWindowListItem& item) {}  // below another one, with those below it
    virtual void BeforeRemoveItem(CWindowListItem& item) {}
    virtual void AfterRemoveItem() {}
    virtual void BeforeRemoveAllItems() {}

    virtual bool BeforeExpandItem(CWindowListItem& item) { return true; }  // false refuses
    virtual void AfterExpandItem(CWindowListItem& item) {}

    virtual long GetContentWidth(const CWindowListColumnInfo& column) const { return 0; }  // of its widest shown cell
    virtual void ColumnAdded(CWindowListColumnInfo& column) {}
    virtual void BeforeRemoveColumn(CWindowListColumnInfo& column) {}

    virtual void SelectionChanged() {}
    virtual void SelectedAgain() {}  // by somebody who means a row that is selected already
    virtual void FocusChanged() {}   // another item or column

    virtual SortOnClickEnum GetSortOnClick() const { return ovDefaultSort; }
    virtual void AfterSort(bool itemsMoved) {}          // false: only the marks in the header changed
    virtual bool IsOrderTold() const { return false; }  // nothing has changed since AfterSort
    virtual void GroupItemAdded(CWindowListItem& item) {}
    virtual void AfterFilter() {}  // the items were chosen anew
    virtual void AfterGroup() {}   // items were grouped or ungrouped: a filter has to choose among them again
    virtual GridLinesEnum GetDrawGridLines() const { return ovNoLines; }
    virtual std::wstring NameOfCheck(bool isChecked) const { return isChecked ? L"1" : L"0"; }  // for the user

    virtual void CellStateChanged(CWindowListCell& cell) {}
    // A value that changes as if the user had edited the cell: the host may refuse it.
    virtual void EditValue(CWindowListCell& cell, const VARIANT& value);
    virtual void FormatColumn(CWindowListCell& cell, VARIANT& value) {}
};
