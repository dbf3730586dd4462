// What a key is meant for: the row that has the focus as it goes down, and those that the user sees around it. Handlers
// may sort, filter, remove and choose rows before the key acts.
#pragma once

#include <memory>
#include <vector>

#include "model/handle_table.h"

class CWindowListItem;
class CWindowListItems;

class CKeyAim {
public:
    CKeyAim() = default;
    explicit CKeyAim(CWindowListItems& items);

    // Where a program has chosen another row since, the key goes on from there.
    void Follow(CWindowListItems& items);

    CWindowListItem* FindRow(CWindowListItems& items) const;  // null once it isn't seen any more
    bool WasSeen() const { return m_row; }
    bool HaveRowsMoved() const { return m_rows && !m_rows->empty(); }
    // That many rows below the row, above it for less than 0: the one that stood there, else the nearest further on
    // that is left. At the end, a row that is new.
    CWindowListItem* FindBeside(CWindowListItems& items, long steps) const;

private:
    HITEM m_row = 0;
    std::shared_ptr<const std::vector<HITEM>> m_rows;  // in their order, once that has changed
};
