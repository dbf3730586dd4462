// By which columns a list is sorted and grouped: the keys that the user puts together in the sort bar, and the column
// of a plain click on a header. Changing them orders nothing yet: see SortByChangedKeys.
#pragma once

#include <optional>
#include <vector>

#include "model/observers.h"
#include "model/sorter.h"
#include "typelib/ovtrovel.h"

class CSortKeys final : private IColumnObserver {
public:
    explicit CSortKeys(CWindowListItems& items);
    ~CSortKeys();

    // There are no keys while it is set: the list is sorted by the header's column alone.
    bool IsSingleSort() const { return m_isSingle; }
    void SetSingleSort(bool isSingle);

    const std::vector<SortKey>& Keys() const { return m_keys; }
    const SortKey* Find(long column) const;  // null when the column is none of the keys

    // A position below 0 or beyond the end means the last. Refused for columns that can't be sorted or grouped by.
    void Add(long column, long position = -1);
    void Move(long column, long position);
    void Remove(long column);
    void Clear();  // ungroups too

    // Of a key, when the column is one, else of the header.
    void Mark(SortKey key);
    const std::optional<SortKey>& HeaderKey() const { return m_header; }

    // The keys and behind them the header's column, unless it is one of them.
    std::vector<SortKey> GetOrder() const;
    std::optional<SortKey> At(long position) const;  // the nearest one when there is none at the position
    long GetPosition(long column) const;             // -1 for a column that the list isn't sorted by
    SortOrderEnum GetSortOrder(long column) const;

    // Set by every change of the keys until the list is sorted by them.
    bool hasChanged = false;
    // Many items came at once, as a host or a database had them: until they are sorted too.
    bool areItemsNew = false;

private:
    void ColumnAdded() override {}
    void ColumnRemoved(long index) override;
    bool Accepts(long column) const;
    void Changed();

    CWindowListItems& m_items;
    bool m_isSingle = true;
    std::vector<SortKey> m_keys;
    std::optional<SortKey> m_header;
};
