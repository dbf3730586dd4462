// Where a cell stands on the screen, for what is put over it or beside it: editors, tooltips, screen readers.
#pragma once

#include <windows.h>

#include "cells/column_area.h"

class CRowGeometry;
class CWindowListCell;
class CWindowListItem;
struct IListLook;

enum class CellPart { Whole, WithoutTree };

// All of the merged cells for each of them, and its own piece for one of a split cell; the part of another cell that
// shows it. Empty when it isn't in view, or covered by the one cell of a row that divides the list. Lines of the grid
// are left out.
RECT GetCellRect(const IListLook& look, const CRowGeometry& rows, const ColumnArea& area, const CWindowListCell& cell,
                 CellPart part);

// Empty where the row has none there.
RECT GetExpandButtonRect(const IListLook& look, const CRowGeometry& rows, const ColumnArea& area,
                         const CWindowListItem& item);
