// The cells of a row as an area shows them: merged ones as one, and a single one where the row divides the list.
#pragma once

#include <windows.h>

#include <vector>

#include "listwindow/column_area.h"

class CWindowListCell;
class CWindowListItem;
struct IListLook;
struct RowSpan;

struct RowCell {
    CWindowListCell* cell;  // the master of merged ones
    RECT rect;              // with the grid lines at its right and below it; it may reach out of the area
    SIZE grid = {};         // the pixels that these take
    bool isInTree = false;  // the tree stands in it
    bool isMerged = false;
};

std::vector<RowCell> GetRowCells(const IListLook& look, const RowSpan& row, const ColumnArea& area);
