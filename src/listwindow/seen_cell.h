// Where a cell is in view, in whatever part of the list its column and row stand.
#pragma once

#include <windows.h>

#include "cells/cell_place.h"

class CListLayout;
class CWindowListCell;
struct IListLook;

// Without the lines.
struct SeenCell {
    RECT room = {};
    RECT seen = {};  // what of it is in view
};
SeenCell FindSeenCell(const IListLook& look, CListLayout& layout, const CWindowListCell& cell,
                      CellPart part = CellPart::WithoutTree);
