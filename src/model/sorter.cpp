#include "model/sorter.h"

#include <algorithm>
#include <ranges>

#include "model/item_walk.h"
#include "model/items.h"
#include "model/sort_values.h"
#include "platform/deferred_deletion.h"

namespace {

std::vector<CWindowListItem*> SortableOf(const std::vector<CWindowListItem*>& items) {
    std::vector<CWindowListItem*> sortable;
    std::ranges::copy_if(items, std::back_inserter(sortable), &CWindowListItem::sortable);
    return sortable;
}

using Source = CWindowListItem& (*)(CWindowListItem&);  // the item whose values stand for another's

CWindowListItem& Itself(CWindowListItem& item) { return item; }

// A group stands by its rows: it has their value only as a text, and a caption in a column that isn't its own.
CWindowListItem& FirstRowOf(CWindowListItem& item) {
    CWindowListItem* row = &item;
    while (row && row->IsHeading()) row = row->AllChildren().First();
    return row ? *row : item;
}

void SortChildren(CWindowListItem& parent, const std::vector<SortKey>& keys, Source source) {
    PROTECTDELETEDOBJECT protect;
    // A handler that changes the children every time they are read keeps its own order.
    for (int tries = 3; tries && parent.AllChildren().Count() > 1; tries--) {
        std::vector<CWindowListItem*> children = parent.AllChildren().Elements();
        const std::vector<CWindowListItem*> sortable = SortableOf(children);
        std::vector<CWindowListItem*> sources;
        for (CWindowListItem* item : sortable) sources.push_back(&source(*item));
        const CSortValues values(sources, keys);
        if (children != parent.AllChildren().Elements()) continue;

        const std::vector<uint32_t> order = values.GetOrder();
        auto next = order.begin();
        for (CWindowListItem*& child : children) {
            if (child->sortable && next != order.end()) child = sortable[*next++];
        }
        return parent.GetItems().SetChildOrder(parent, children);
    }
}

}  // namespace

void SortChildren(CWindowListItem& parent, const std::vector<SortKey>& keys) { SortChildren(parent, keys, Itself); }

void SortTree(CWindowListItems& items, const std::vector<SortKey>& keys) {
    PROTECTDELETEDOBJECT protect;
    std::vector<CWindowListItem*> parents;
    for (CWindowListItem* item = &items.Root(); item; item = GetNextInTree(*item, items.Root(), ChildList::All)) {
        if (item->AllChildren().Count() > 1) parents.push_back(item);
    }
    // The innermost first: groups are compared by their first rows.
    for (CWindowListItem* parent : std::views::reverse(parents)) {
        const bool isThere = parent == &items.Root() || parent->GetHandle();  // else a handler removed it
        if (isThere) SortChildren(*parent, keys, FirstRowOf);
    }
}
