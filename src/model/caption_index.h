// Finds items by what their cells in a column show, for hosts that search in a loop: without looking at every item.
#pragma once

#include <cstdint>
#include <map>
#include <string_view>
#include <vector>

#include "model/hashed_items.h"
#include "model/observers.h"

class CWindowListCell;

class CCaptionIndex final : private IItemObserver {
public:
    explicit CCaptionIndex(CWindowListItems& items);
    ~CCaptionIndex();

    // From a storage index on, the items that have to be looked at to find the first one with a caption.
    std::vector<CWindowListItem*> Candidates(long column, std::wstring_view caption, long start);
    // The same among the shown children of an item, as they stand there.
    std::vector<CWindowListItem*> CandidatesBelow(const CWindowListItem& parent, long column,
                                                  std::wstring_view caption);

    // Around any change of a cell's value, and before it gets attributes of its own.
    void CellChanging(const CWindowListCell& cell) {
        if (!m_columns.empty()) Leave(cell);
    }
    void CellChanged(const CWindowListCell& cell) {
        if (!m_columns.empty()) Enter(cell);
    }
    void ColumnRemoved() { m_columns.clear(); }

private:
    struct Column {
        explicit Column(const CWindowListItems& items) : items(items) {}
        CHashedItems items;
        int64_t searched = 0;  // items, in all searches
        bool isBuilt = false;
        long others = 0;  // what their cells show isn't their text: they are looked at in each search
    };
    Column* Find(const CWindowListCell& cell);  // null where nobody searches, or the cell isn't among those
    // For one more search among so many items. Null where all of them have to be looked at.
    const CHashedItems* Search(long index, std::wstring_view caption, long count);
    void Enter(const CWindowListCell& cell);
    void Leave(const CWindowListCell& cell);

    void ForgetItem(CWindowListItem& item) override;
    void ForgetAllItems() override { m_columns.clear(); }
    void ItemsReordered() override { m_columns.clear(); }

    CWindowListItems& m_items;
    std::map<long, Column> m_columns;  // that were searched
};
