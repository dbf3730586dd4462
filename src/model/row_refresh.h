// Paints rows again: each once, however often it changes while many of them do.
#pragma once

#include <unordered_set>

#include "model/observers.h"
#include "platform/changes.h"

class CWindowListItems;

class CRowRefresh final : private IItemObserver {
public:
    explicit CRowRefresh(CWindowListItems& items);
    ~CRowRefresh();

    void RefreshItem(CWindowListItem& item);  // at once, or when the outermost change ends
    CChanges& Changes() { return m_changes; }

private:
    void Flush();
    void ForgetItem(CWindowListItem& item) override { m_rows.erase(&item); }
    void ForgetAllItems() override { m_rows.clear(); }

    CWindowListItems& m_items;
    CChanges m_changes{[this](unsigned) { Flush(); }};
    std::unordered_set<CWindowListItem*> m_rows;
};
