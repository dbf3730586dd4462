// The cells of a row as an area shows them: merged ones as one, and a single one where the row divides the list.
#pragma once

#include <windows.h>

#include <optional>
#include <string>
#include <vector>

#include "cells/column_area.h"
#include "cells/format_levels/placed_format.h"
#include "cells/tree_layout.h"

class CWindowListCell;
class CWindowListItem;
struct IListLook;
struct MergedSpan;
struct RowSpan;

struct RowCell {
    CWindowListCell* cell;  // the master of merged ones
    RECT rect;              // with the grid lines at its right and below it; it may reach out of the area
    SIZE grid = {};         // the pixels that these take
    bool isInTree = false;  // the tree stands in it
    bool isMerged = false;
    std::wstring format = {};  // its format level, where it shows other cells in place of its own value
};

// What merged cells take around one of them, at the widths that the columns have in the area.
struct MergedRoom {
    long left, right;
};
MergedRoom RoomOfMerged(const MergedSpan& span, const ShownColumn& column, const ColumnArea& area);

std::vector<RowCell> GetRowCells(const IListLook& look, const RowSpan& row, const ColumnArea& area);

// Its format level shows other cells in it, and its own value only if that is among them.
bool ShowsParts(const IListLook& look, const CWindowListCell& cell);
bool ShowsOwnValue(const IListLook& look, const CWindowListCell& cell);

// What the tree takes of the cell, if it stands there, and what is left for the cell's own parts.
TreeCell GetTreeCell(CTreeLayout& layout, const CWindowListItem& item, const RowCell& cell);

// Of a cell with a format level. The tree stands before it, or in the part that shows its column.
PlacedFormat PlaceFormatOf(CTreeLayout& layout, const CWindowListItem& item, const RowCell& cell);
// The cell that a part shows; nothing where there is no such column.
std::optional<RowCell> GetPartCell(const CWindowListItem& item, const PlacedFormat& format, const FormatPart* part);
