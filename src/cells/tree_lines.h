// The lines that join the rows of a tree, in the room that the indentation leaves for them.
#pragma once

#include <vector>

#include "cells/tree_layout.h"

struct TreeLine {
    bool isVertical;
    long at;    // x of a vertical line, y of a horizontal one
    long from;  // the first and the last pixel
    long to;

    bool operator==(const TreeLine&) const = default;
};

// The cell is the whole one in the tree column, as high as the row with its grid line. What the cell itself shows ends
// at `contentBottom` where the line down to its children begins.
std::vector<TreeLine> LayOutTreeLines(CTreeLayout& layout, const CWindowListItem& item, const TreeCell& tree,
                                      const RECT& cell, long contentBottom);

void PaintTreeLines(HDC dc, const std::vector<TreeLine>& lines, const IListLook& look);
