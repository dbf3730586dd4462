// Which cell of a row comes next when the focus moves sideways. Merged cells are one, and each piece of a split one is
// one of its own.
#pragma once

class CWindowListCell;
class CWindowListItem;

enum class Side { Left, Right };

// Null at the end of the row.
CWindowListCell* CellBeside(CWindowListCell& cell, Side side);
CWindowListCell* CellAtEnd(CWindowListItem& item, Side side);

// Those that it can rest on.
bool TakesFocus(const CWindowListCell& cell);

long DepthOf(const CWindowListCell& piece);        // in the split cell that it belongs to: 0 for the first piece
CWindowListCell& MasterOf(CWindowListCell& cell);  // of merged ones
