// Rows that are dragged together, and where they may come down.
#pragma once

#include <optional>
#include <vector>

#include "model/handle_table.h"

class CWindowListItem;
class CWindowListItems;

long LastRowOf(CWindowListItems& items, const CWindowListItem& item);  // of all that is shown below it; -1 for none

// An unbroken part of the list: children of one parent, with all that is shown below them.
struct RowBlock {
    std::vector<HITEM> rows;  // in the order of the list
    std::vector<HITEM> tops;  // those that aren't below another of them
    // Rows that can't be sorted stay in their places, and no block passes them: it stays between these two.
    HITEM firstInReach = 0;
    HITEM lastInReach = 0;

    void ForgetRemoved(const CWindowListItems& items);
    bool IsWhole(CWindowListItems& items) const;  // nothing came between its rows, or took one of them elsewhere
};

// The row that was pressed, with the others that are selected. None where they don't form a block.
std::optional<RowBlock> FindRowBlock(CWindowListItems& items, CWindowListItem& pressed);

enum class DropReach {
    SameParent,  // another place among their siblings
    SameLevel,   // any parent at this depth
    Anywhere
};

// Handles; 0 is no item, and as the parent the top of the tree.
struct DropPlace {
    HITEM parent = 0;
    HITEM after = 0;
    HITEM before = 0;
    long levelsDeeper = 0;  // than the block stands now
    bool operator==(const DropPlace&) const = default;
};

// `below` stands under the gap where the block would come down, 0 at the end of the list. `levels` is how much deeper
// than usual the user wants it.
std::optional<DropPlace> FindDropPlace(CWindowListItems& items, const RowBlock& block, HITEM below, DropReach reach,
                                       long levels = 0);
void MoveBlock(CWindowListItems& items, const RowBlock& block, const DropPlace& place);
