/*
 * Steps through the tree of items without recursion. One group of functions follows the display
 * and enters only expanded items; the other goes through shown or all children, whether their
 * parents are expanded or not. To go forward, both take a first child or else climb until an
 * ancestor has a next sibling, and end at the root or at a given top item. The order of two items
 * is found by climbing from both to a common parent.
 */
#include "model/item_walk.h"

#include "model/items.h"

namespace {

const CItemList& ChildrenOf(const CWindowListItem& item, ChildList which) {
    return which == ChildList::All ? item.AllChildren() : item.Children();
}

long DepthOf(const CWindowListItem& item) {
    // The root counts as a parent, so it has depth 0 itself and the items at the top of the tree
    // have 1.
    long depth = 0;
    for (auto* above = item.GetParent(); above; above = above->GetParent()) depth++;
    return depth;
}

}  // namespace

CWindowListItem* GetNextVisible(const CWindowListItem& item) {
    if (item.IsExpanded()) {
        if (CWindowListItem* child = item.Children().First()) return child;
    }
    for (const CWindowListItem* at = &item; at->GetParent(); at = at->GetParent()) {
        if (CWindowListItem* next = at->GetParent()->Children().Next(*at)) return next;
    }
    return nullptr;
}

CWindowListItem* GetPrevVisible(const CWindowListItem& item) {
    CWindowListItem* parent = item.GetParent();
    if (!parent) return nullptr;
    if (CWindowListItem* before = parent->Children().Prev(item)) {
        // The helper doesn't ask whether the item it is given is expanded, so that has to be
        // tested here; a collapsed sibling is itself the row above.
        CWindowListItem* last = before->IsExpanded() ? GetLastVisibleDescendant(*before) : nullptr;
        return last ? last : before;
    }
    // A parent that has none itself is the root, which is never a row.
    return parent->GetParent() ? parent : nullptr;
}

CWindowListItem* GetLastVisibleDescendant(const CWindowListItem& item) {
    CWindowListItem* last = item.Children().Last();
    while (last && last->IsExpanded() && !last->Children().IsEmpty()) last = last->Children().Last();
    return last;
}

bool IsSeen(const CWindowListItem& item) {
    CWindowListItems& items = item.GetItems();
    return item.height > 0 && (items.Rows().RowOf(item) >= 0 || items.Locked().IsLocked(item));
}

CWindowListItem* GetNextInTree(const CWindowListItem& item, const CWindowListItem& top, ChildList which) {
    if (CWindowListItem* child = ChildrenOf(item, which).First()) return child;
    return GetNextBeside(item, top, which);
}

CWindowListItem* GetNextBeside(const CWindowListItem& item, const CWindowListItem& top, ChildList which) {
    // The top item is tested before its siblings are looked at, which keeps the walk inside its
    // subtree even when it starts at the top item.
    for (const CWindowListItem* at = &item; at != &top && at->GetParent(); at = at->GetParent()) {
        if (CWindowListItem* next = ChildrenOf(*at->GetParent(), which).Next(*at)) return next;
    }
    return nullptr;
}

std::vector<CWindowListItem*> GetChildrenWithoutHeadings(const CWindowListItem& parent) {
    std::vector<CWindowListItem*> children;
    for (CWindowListItem* at = parent.AllChildren().First(); at;) {
        const bool isHeading = at->IsHeading();
        if (!isHeading) children.push_back(at);
        // A heading is entered, any other item is stepped over with all below it. A heading with A
        // and B, followed by C, gives A, B, C; headings within headings dissolve in the same way.
        at = isHeading ? GetNextInTree(*at, parent, ChildList::All) : GetNextBeside(*at, parent, ChildList::All);
    }
    return children;
}

int CompareOrder(const CWindowListItem& first, const CWindowListItem& second) {
    if (&first == &second) return 0;
    const CWindowListItem *a = &first, *b = &second;
    long depthOfA = DepthOf(*a), depthOfB = DepthOf(*b);
    for (; depthOfA > depthOfB; depthOfA--) {
        a = a->GetParent();
        // The climb has met the other item, which is therefore an ancestor and stands above.
        if (a == &second) return 1;
    }
    for (; depthOfB > depthOfA; depthOfB--) {
        b = b->GetParent();
        if (b == &first) return -1;
    }
    while (a->GetParent() != b->GetParent()) {
        a = a->GetParent();
        b = b->GetParent();
    }
    // Both are now different children of one parent, so their places there decide for everything
    // below them.
    const CItemList& siblings = a->GetParent()->Children();
    return siblings.IndexOf(*a) < siblings.IndexOf(*b) ? -1 : 1;
}
