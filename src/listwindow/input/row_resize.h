// The user makes a row higher or lower by its lower edge, or all rows at once.
#pragma once

#include "model/row_geometry.h"

class CWindowList;
struct IInput;

// Which row a pull at this height would resize; null for none. A row too thin to be grabbed is found below its edge.
CWindowListItem* FindRowEdge(const CRowGeometry& rows, long y, bool allowsSizing);
CWindowListItem* FindRowEdge(CWindowList& list, POINT point);

// Follows the mouse. False when there is no edge.
bool ResizeRow(CWindowList& list, POINT point, IInput& input);
