// Which cells of a column are checked: known without asking every item again, as lists are checked box by box.
#pragma once

#include <map>
#include <optional>
#include <unordered_map>
#include <unordered_set>
#include <utility>

#include "model/observers.h"

class CWindowListCell;
class CWindowListItems;

// Nobody pays before the first question about a column or the children of an item.
class CCheckedCells final : private IItemObserver, private IColumnObserver {
public:
    using Cells = std::unordered_set<CWindowListCell*>;

    explicit CCheckedCells(CWindowListItems& items);
    ~CCheckedCells();

    bool AllChildrenHave(const CWindowListItem& parent, long column, long state);
    const Cells& InColumn(long column);  // those with any state but 0

    // What the values below a parent make of its check, as long as no cell changes.
    std::optional<long> StateOfValues(const CWindowListCell& parent) const;
    void KeepStateOfValues(const CWindowListCell& parent, long state) { m_ofValues[&parent] = state; }
    bool ForgetValues();  // false when there was nothing to forget: nobody has seen any

    void StateChanged(CWindowListCell& cell, long before);
    void ChildAdded(const CWindowListItem& parent, const CWindowListItem& child) { Count(parent, child, +1); }
    void ChildRemoved(const CWindowListItem& parent, const CWindowListItem& child) { Count(parent, child, -1); }

private:
    using CountByState = std::map<long, long>;

    void Count(const CWindowListItem& parent, const CWindowListItem& child, long change);

    void ForgetItem(CWindowListItem& item) override;
    void ForgetAllItems() override;
    void ColumnAdded() override {}
    void ColumnRemoved(long index) override { ForgetAllItems(); }

    CWindowListItems& m_items;
    std::map<std::pair<const CWindowListItem*, long>, CountByState> m_children;  // by parent and column
    std::map<long, Cells> m_columns;
    std::unordered_map<const CWindowListCell*, long> m_ofValues;
};
