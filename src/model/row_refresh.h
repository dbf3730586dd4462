// Paints rows again: each once, however often it changes while many of them do.
#pragma once

#include <unordered_set>

#include "model/observers.h"

class CWindowListItems;

class CRowRefresh final : private IItemObserver {
public:
    explicit CRowRefresh(CWindowListItems& items);
    ~CRowRefresh();

    void RefreshItem(CWindowListItem& item);  // at once, or when the outermost CRefreshItemOnChanging ends

private:
    friend class CRefreshItemOnChanging;

    void Flush();
    void ForgetItem(CWindowListItem& item) override { m_rows.erase(&item); }
    void ForgetAllItems() override { m_rows.clear(); }

    CWindowListItems& m_items;
    int m_changes = 0;  // how many are under way, one inside of the other
    std::unordered_set<CWindowListItem*> m_rows;
};

class CRefreshItemOnChanging {
public:
    explicit CRefreshItemOnChanging(CWindowListItems& items);
    ~CRefreshItemOnChanging();
    CRefreshItemOnChanging(const CRefreshItemOnChanging&) = delete;
    CRefreshItemOnChanging& operator=(const CRefreshItemOnChanging&) = delete;

private:
    CRowRefresh& m_refresh;
};
