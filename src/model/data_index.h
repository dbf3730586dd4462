// Finds items by the data that the host keeps on them, without looking at every item.
#pragma once

#include <unordered_map>
#include <vector>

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
    using Entries = std::vector<CWindowListItem*>;  // in storage order

    void Build();
    void Enter(CWindowListItem& item);
    void Leave(CWindowListItem& item);
    Entries::iterator PlaceOf(Entries& entries, long index) const;

    void ItemAdded(CWindowListItem& item) override { Enter(item); }
    void ForgetItem(CWindowListItem& item) override { Leave(item); }
    void ForgetAllItems() override { m_entries.clear(); }

    CWindowListItems& m_items;
    std::unordered_map<size_t, Entries> m_entries;  // by hash
    bool m_isBuilt = false;                         // nobody pays before the first search
};
