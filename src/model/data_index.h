// Finds items by the data that the host keeps on them, without looking at every item.
#pragma once

#include "model/hashed_items.h"
#include "model/observers.h"
#include "platform/com/variant.h"

class CDataIndex final : private IItemObserver {
public:
    explicit CDataIndex(CWindowListItems& items);
    ~CDataIndex();

    // The first item from a storage index on whose data has the same type and value.
    CWindowListItem* Find(const VARIANT& data, long start);

    void DataChanging(CWindowListItem& item) { Leave(item); }
    void DataChanged(CWindowListItem& item) { Enter(item); }

private:
    void Build();
    void Enter(CWindowListItem& item);
    void Leave(CWindowListItem& item);
    bool Holds(const CWindowListItem& item) const;

    void ItemAdded(CWindowListItem& item) override { Enter(item); }
    void ForgetItem(CWindowListItem& item) override { Leave(item); }
    void ForgetAllItems() override { m_entries.Clear(); }
    void ItemsReordered() override;

    CWindowListItems& m_items;
    CHashedItems m_entries;
    bool m_isBuilt = false;  // nobody pays before the first search
};
