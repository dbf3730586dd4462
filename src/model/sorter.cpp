#include "model/sorter.h"

#include <algorithm>

#include "model/items.h"
#include "model/sort_values.h"
#include "platform/deferred_deletion.h"

namespace {

std::vector<CWindowListItem*> SortableOf(const std::vector<CWindowListItem*>& items) {
    std::vector<CWindowListItem*> sortable;
    std::ranges::copy_if(items, std::back_inserter(sortable), &CWindowListItem::sortable);
    return sortable;
}

}  // namespace

void SortChildren(CWindowListItem& parent, const std::vector<SortKey>& keys) {
    PROTECTDELETEDOBJECT protect;
    // A handler that changes the children every time they are read keeps its own order.
    for (int tries = 3; tries && parent.AllChildren().Count() > 1; tries--) {
        std::vector<CWindowListItem*> children = parent.AllChildren().Elements();
        const std::vector<CWindowListItem*> sortable = SortableOf(children);
        const CSortValues values(sortable, keys);
        if (children != parent.AllChildren().Elements()) continue;

        const std::vector<uint32_t> order = values.GetOrder();
        auto next = order.begin();
        for (CWindowListItem*& child : children) {
            if (child->sortable && next != order.end()) child = sortable[*next++];
        }
        return parent.GetItems().SetChildOrder(parent, children);
    }
}

void SortTree(CWindowListItems& items, const std::vector<SortKey>& keys) {
    PROTECTDELETEDOBJECT protect;
    std::vector<CWindowListItem*> parents;
    for (CWindowListItem* item : items.Storage()) {
        if (item->AllChildren().Count() > 1) parents.push_back(item);
    }
    SortChildren(items.Root(), keys);
    for (CWindowListItem* parent : parents) {
        if (parent->GetHandle()) SortChildren(*parent, keys);  // else a handler removed it
    }
}
