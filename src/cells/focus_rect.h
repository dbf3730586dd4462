// The dotted frame around the cell that keys act on.
#pragma once

#include <windows.h>

#include "cells/cell_layout.h"

class CWindowListCell;
struct IListLook;

bool IsFocusShown(const IListLook& look, const CWindowListCell& cell);
// Around the caption, or around the other parts of a cell without one.
void DrawFocusRect(const IListLook& look, HDC dc, const CellLayout& layout, const RECT& cell);
// Everything that the cell shows.
RECT JoinParts(const CellLayout& layout);
