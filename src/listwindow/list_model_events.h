// Passes on what happens to the data of the list: to whoever shows the list, and to its refresh.
#pragma once

#include "listwindow/list_notifications.h"
#include "model/list_owner.h"

class CWindowList;

class CListModelEvents final : public IListOwner {
public:
    CListModelEvents(CWindowList& list, IListNotifications& notifications)
        : m_list(list), m_notifications(notifications) {}

    // To screen readers, with the refresh that follows: hosts may move it thousands of times before.
    void TellFocus();

    void RefreshItem(CWindowListItem& item) override;
    void RefreshBars(CWindowListItem& item) override;
    void RefreshAll(Refresh kind) override;
    long DefaultItemHeight() const override;

    void ItemAdded(CWindowListItem& item) override;
    void ItemMoved(CWindowListItem& item) override;
    void BeforeRemoveItem(CWindowListItem& item) override;
    void AfterRemoveItem() override;
    void BeforeRemoveAllItems() override;
    bool BeforeExpandItem(CWindowListItem& item) override;
    void AfterExpandItem(CWindowListItem& item) override;

    long GetContentWidth(const CWindowListColumnInfo& column) const override;
    void ColumnAdded(CWindowListColumnInfo& column) override;
    void BeforeRemoveColumn(CWindowListColumnInfo& column) override;

    void SelectionChanged() override;
    void SelectedAgain() override { m_notifications.OnSelectedAgain(); }
    void FocusChanged() override;
    SortOnClickEnum GetSortOnClick() const override;
    void AfterSort(bool itemsMoved) override;
    bool IsOrderTold() const override;
    void GroupItemAdded(CWindowListItem& item) override;
    void AfterFilter() override;
    void AfterGroup() override;
    GridLinesEnum GetDrawGridLines() const override;
    std::wstring NameOfCheck(bool isChecked) const override;

    void CellStateChanged(CWindowListCell& cell) override;
    void EditValue(CWindowListCell& cell, const VARIANT& value) override;
    void FormatColumn(CWindowListCell& cell, VARIANT& value) override;

private:
    void RefreshCells(CWindowListItem& item);  // they alone have changed
    void ForgetMeasures(CWindowListItem& item);
    // A screen reader that has read a cell knows its handle; nobody else asks what becomes of it.
    void AnnounceChange(CWindowListCell& cell, DWORD event);

    CWindowList& m_list;
    IListNotifications& m_notifications;
    long m_focusColumn = 0;  // as it was told last
    unsigned m_focusChanges = 0;
    bool m_isFocusUntold = false;
    uint64_t m_toldOrder = 0;  // when the host heard of it; 0 once an item has changed
};
