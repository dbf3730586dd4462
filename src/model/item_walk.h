// Ways through the tree of items. They go by loops, so the tree may be as deep as it likes.
#pragma once

#include <vector>

class CWindowListItem;

// The rows above and below in display order: collapsed items and those that a filter hides are passed over.
CWindowListItem* GetNextVisible(const CWindowListItem& item);
CWindowListItem* GetPrevVisible(const CWindowListItem& item);
CWindowListItem* GetLastVisibleDescendant(const CWindowListItem& item);  // null when it shows no children
// It stands among them or is locked beside them, and has a height: by that, hosts hide rows.
bool IsSeen(const CWindowListItem& item);

enum class ChildList { Shown, All };

// Depth first, parents before their children, collapsed ones too. Null at the end of what lies under the top item.
CWindowListItem* GetNextInTree(const CWindowListItem& item, const CWindowListItem& top, ChildList which);
// The same without going into the item's own children.
CWindowListItem* GetNextBeside(const CWindowListItem& item, const CWindowListItem& top, ChildList which);

// All children as they are without groups: in the place of a heading stands what it holds.
std::vector<CWindowListItem*> GetChildrenWithoutHeadings(const CWindowListItem& parent);

// Below 0 when the first stands above the second in display order; both must belong to the same tree.
int CompareOrder(const CWindowListItem& first, const CWindowListItem& second);
