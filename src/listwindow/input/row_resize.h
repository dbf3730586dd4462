// The user makes a row higher or lower by its lower edge, or all rows at once.
#pragma once

#include "model/handle_table.h"
#include "model/row_geometry.h"

class CWindowList;

// Which row a pull at this height would resize; null for none. A row too thin to be grabbed is found below its edge.
CWindowListItem* FindRowEdge(const CRowGeometry& rows, long y, bool allowsSizing);
HITEM FindRowEdge(CWindowList& list, POINT point);  // 0 for none

// Follows the mouse, which went down at this height.
void ResizeRow(CWindowList& list, HITEM row, long y);
