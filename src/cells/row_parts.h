// The cells of a row that others show as their parts, wherever the list is scrolled to: keys move the focus through
// them.
#pragma once

#include <functional>
#include <vector>

#include "cells/row_cells.h"

class CRowParts {
public:
    CRowParts(const IListLook& look, CWindowListItem& item);

    bool IsEmpty() const { return m_hosts.empty(); }
    CWindowListCell& HostOf(CWindowListCell& cell) const;  // the cell itself where it stands alone
    // Pixels of the row, from its first column on. Only parts and the cells that have some have a place.
    RECT RectOf(const CWindowListCell& cell) const;
    RECT RectInHost(const CWindowListCell& cell) const;  // from the left edge of the cell that shows it

    using Accepts = std::function<bool(const CWindowListCell& cell)>;
    // The next part of the same host, and null where there is none on that side.
    CWindowListCell* Beside(CWindowListCell& cell, Towards side, const Accepts& accepts) const;
    // Its parts as they are read, from left to right and line by line; a cell without parts is its own. What others
    // show too stands in the first of them alone.
    std::vector<CWindowListCell*> CellsIn(CWindowListCell& host) const;
    // The part that the focus comes to on its way from a place outside of the host; a cell without parts is its own.
    CWindowListCell* Enter(CWindowListCell& host, const RECT& from, Towards side, const Accepts& accepts) const;

private:
    struct Host {
        RowCell cell;
        PlacedFormat format;
    };
    const Host* FindHost(const CWindowListCell& cell) const;   // that shows it or, if none does, that it is
    const Host* FindParts(const CWindowListCell& host) const;  // null where it has none
    bool StandsIn(const CWindowListCell& cell, const CWindowListCell& host) const;
    CWindowListCell* Neighbour(const Host& host, RECT from, Towards side, const Accepts& accepts) const;

    CWindowListItem& m_item;
    std::vector<Host> m_hosts;
};

// The shown column that it can be seen in: a hidden one may be part of another's cells or header.
const CWindowListColumnInfo& FindShownColumn(const IListLook& look, const CWindowListColumnInfo& column);
