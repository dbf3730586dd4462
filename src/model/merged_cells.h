// Cells of one item that stand side by side and show as one: the master's content over the room of all of them.
#pragma once

#include <optional>
#include <vector>

class CWindowListCell;
class CWindowListColumnInfo;

// The column whose cell covers this one; -1 for none.
void SetMergedWith(CWindowListCell& cell, long column);
// The cells belong to one item. They follow the first one, or the cell that it is merged with already.
void MergeCells(const std::vector<CWindowListCell*>& cells);
// Takes apart what is merged with any of these cells.
void UnmergeCells(const std::vector<CWindowListCell*>& cells);

struct MergedSpan {
    CWindowListCell* master;
    // The outermost columns covered, and the width of those on each side of the cell that was asked for.
    CWindowListColumnInfo* first;
    CWindowListColumnInfo* last;
    long widthBefore;
    long widthBehind;
};

// None for a cell that isn't merged with a visible neighbour.
std::optional<MergedSpan> GetMergedSpan(const CWindowListCell& cell);
