#include "model/split_layout.h"

#include <algorithm>

#include "model/cell.h"

// Takes the chain of inner cells as pieces from left to right. Widths of their own are taken off
// the total first, then the rest is shared, and a last pass sets the places and cuts what doesn't
// fit.
std::vector<CellPiece> LayoutSplit(CWindowListCell& root, long totalWidth) {
    std::vector<CellPiece> pieces;
    long free = totalWidth;
    for (CWindowListCell* cell = &root; cell; cell = cell->GetInner()) {
        pieces.push_back({cell, 0, std::max(cell->Attributes().width, 0L)});
        free -= pieces.back().width;
    }
    const auto shares = [](const CellPiece& piece) { return piece.cell->Attributes().width < 0; };
    const long sharing = static_cast<long>(std::count_if(pieces.begin(), pieces.end(), shares));
    if (free > 0 && !sharing) pieces.front().width += free;
    if (free > 0 && sharing) {
        // With 100 pixels and widths 30, -1 and -1, 70 are free and both sharers get 35.
        for (CellPiece& piece : pieces) piece.width += shares(piece) ? free / sharing : 0;
    }
    long left = 0;
    for (CellPiece& piece : pieces) {
        piece.left = left;
        // Widths 80 and 50 in 100 pixels become 80 and 20.
        piece.width = std::min(piece.width, totalWidth - left);
        left += piece.width;
    }
    return pieces;
}

const CellPiece& PieceAt(const std::vector<CellPiece>& pieces, long x) {
    const auto holds = [x](const CellPiece& piece) { return x < piece.left + piece.width; };
    const auto found = std::find_if(pieces.begin(), pieces.end(), holds);
    return found == pieces.end() ? pieces.back() : *found;
}
