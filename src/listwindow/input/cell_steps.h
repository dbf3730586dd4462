// Which cells of a row come next when the focus moves sideways. Merged cells are one, and each piece of a split one is
// one of its own.
#pragma once

#include <vector>

class CRowParts;
class CWindowListCell;
class CWindowListItem;

enum class Side { Left, Right };

std::vector<CWindowListCell*> CellsFrom(CWindowListItem& item, Side edge);    // all of them, each once
std::vector<CWindowListCell*> CellsBeside(CWindowListCell& cell, Side side);  // those on that side, the nearest first
// All of them, with the parts that some show in place of their own value.
std::vector<CWindowListCell*> CellsAsRead(const CRowParts& parts, CWindowListItem& item, Side edge);

// Those that it can rest on.
bool TakesFocus(const CWindowListCell& cell);

long DepthOf(const CWindowListCell& piece);        // in the split cell that it belongs to: 0 for the first piece
CWindowListCell& MasterOf(CWindowListCell& cell);  // of merged ones that stand together
