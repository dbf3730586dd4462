// Finds items by the data that the host keeps on them, without looking at every item.
#pragma once

#include <set>

#include "model/observers.h"
#include "platform/com/variant.h"

class CWindowListItems;

class CDataIndex final : private IItemObserver {
public:
    explicit CDataIndex(CWindowListItems& items);
    ~CDataIndex();

    // The first item from a storage index on whose data has the same type and value.
    CWindowListItem* Find(const VARIANT& data, long start);

    void DataChanging(CWindowListItem& item) { Leave(item); }
    void DataChanged(CWindowListItem& item) { Enter(item); }

private:
    struct Entry {
        size_t hash;  // of the data
        CWindowListItem* item;
    };
    struct Order {  // equal data as the items are stored
        const CWindowListItems* items;
        bool operator()(const Entry& a, const Entry& b) const;
    };

    void Build();
    void Enter(CWindowListItem& item);
    void Leave(CWindowListItem& item);
    bool Holds(const CWindowListItem& item) const;

    void ItemAdded(CWindowListItem& item) override { Enter(item); }
    void ForgetItem(CWindowListItem& item) override { Leave(item); }
    void ForgetAllItems() override { m_entries.clear(); }
    void ItemsReordered() override;

    CWindowListItems& m_items;
    std::set<Entry, Order> m_entries;
    bool m_isBuilt = false;  // nobody pays before the first search
};
