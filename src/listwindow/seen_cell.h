// Where a cell is in view, in whatever part of the list its column and row stand.
#pragma once

#include <windows.h>

class CListLayout;
class CWindowListCell;
struct IListLook;

// Without the tree and the lines.
struct SeenCell {
    RECT room = {};
    RECT seen = {};  // what of it is in view
};
SeenCell FindSeenCell(const IListLook& look, CListLayout& layout, const CWindowListCell& cell);
