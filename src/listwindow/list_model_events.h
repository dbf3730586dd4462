// Passes on what happens to the data of a list: to whoever shows the list, and to its refresh.
#pragma once

#include "listwindow/list_notifications.h"
#include "model/list_owner.h"

class CLockRefresh;

class CListModelEvents : public IListOwner {
public:
    CListModelEvents(IListNotifications& notifications, CLockRefresh& refresh)
        : m_notifications(notifications), m_refresh(refresh) {}

    void RefreshItem(CWindowListItem& item) override;
    void RefreshAll(Refresh kind) override;

    void ItemAdded(CWindowListItem& item) override;
    void BeforeRemoveItem(CWindowListItem& item) override;
    void AfterRemoveItem(CWindowListItem* parent) override;
    bool BeforeExpandItem(CWindowListItem& item) override;
    void AfterExpandItem(CWindowListItem& item) override;

    void ColumnAdded(CWindowListColumnInfo& column) override;
    void BeforeRemoveColumn(CWindowListColumnInfo& column) override;

    void CellStateChanged(CWindowListCell& cell) override;
    void EditValue(CWindowListCell& cell, const VARIANT& value) override;
    void FormatColumn(CWindowListCell& cell, VARIANT& value) override;

private:
    IListNotifications& m_notifications;
    CLockRefresh& m_refresh;
};
