// How the pieces of a split cell share its width.
#pragma once

#include <vector>

class CWindowListCell;

struct CellPiece {
    CWindowListCell* cell;
    long left;  // pixels from the left edge of the split cell
    long width;
};

// The pieces in their order. What pieces with a width of their own leave is shared evenly by the others.
std::vector<CellPiece> LayoutSplit(CWindowListCell& root, long totalWidth);

// The piece at a distance from the left edge; beyond the end it is the last one.
const CellPiece& PieceAt(const std::vector<CellPiece>& pieces, long x);
