/*
 * Finds the rows that can be dragged as one block, judges the gaps where it may come down, and
 * moves it. FindRowBlock gathers the block, FindDropPlace turns a gap into a parent and
 * neighbours, and MoveBlock carries that out. Between these steps blocks and places hold handles
 * instead of pointers, so that an item removed meanwhile is noticed when it is looked up.
 * Positions are worked out anew from the handles through Standing.
 */
#include "model/row_block.h"

#include <algorithm>
#include <unordered_set>

#include "model/item_level.h"
#include "model/items.h"
#include "platform/deferred_deletion.h"

namespace {

// The item itself or the one above it that the parent holds; null where the parent isn't above it.
CWindowListItem* ChildAbove(const CWindowListItem& parent, CWindowListItem* item) {
    while (item && item->GetParent() != &parent) item = item->GetParent();
    return item;
}

// The block as it stands in the list now.
struct Standing {
    Standing(CWindowListItems& items, const RowBlock& block)
        : rows(items.Rows()),
          firstTop(items.FindItem(block.tops.front())),
          lastTop(items.FindItem(block.tops.back())),
          first(RowOf(items, block.rows.front())),
          last(RowOf(items, block.rows.back())),
          firstInReach(RowOf(items, block.firstInReach)),
          lastInReach(RowOf(items, block.lastInReach)) {}

    static long RowOf(CWindowListItems& items, HITEM handle) {
        const CWindowListItem* item = items.FindItem(handle);
        return item ? items.Rows().RowOf(*item) : -1;
    }

    // The row above a gap as if the block were taken out: with the block in rows 4 to 6, the gap
    // at 7 has row 3 above it, just as the gap at 4 has.
    CWindowListItem* Above(long row) { return rows.At(row - 1 == last ? first - 1 : row - 1); }
    // The next sibling that stays: where the block follows, the one behind its last top.
    CWindowListItem* NextTo(const CWindowListItem& sibling) const {
        const CItemList& siblings = sibling.GetParent()->Children();
        CWindowListItem* next = siblings.Next(sibling);
        return next == firstTop ? siblings.Next(*lastTop) : next;
    }
    CWindowListItem* FirstIn(const CWindowListItem& parent) const {
        CWindowListItem* child = parent.Children().First();
        return child == firstTop ? parent.Children().Next(*lastTop) : child;
    }

    CRowOrder& rows;
    CWindowListItem *firstTop, *lastTop;
    long first, last, firstInReach, lastInReach;
};

}  // namespace

long LastRowOf(CWindowListItems& items, const CWindowListItem& item) {
    const CWindowListItem* last = item.IsExpanded() ? GetLastVisibleDescendant(item) : nullptr;
    return items.Rows().RowOf(last ? *last : item);
}

void RowBlock::ForgetRemoved(const CWindowListItems& items) {
    const auto isGone = [&](HITEM item) { return !items.FindItem(item); };
    std::erase_if(rows, isGone);
    std::erase_if(tops, isGone);
    if (rows.empty()) return;
    // With its limit gone, the block may go no further on that side than its own edge.
    if (isGone(firstInReach)) firstInReach = rows.front();
    if (isGone(lastInReach)) lastInReach = rows.back();
}

bool RowBlock::IsWhole(CWindowListItems& items) const {
    if (tops.empty() || rows.empty()) return false;
    const Standing now(items, *this);
    // Three rows that stood at 4 to 6 give 6 - 4 + 1 = 3. A row put between them makes the
    // difference 4, and the block is no longer whole.
    if (!now.firstTop || !now.lastTop || now.first < 0 || now.last - now.first + 1 != std::ssize(rows)) return false;
    return now.firstInReach >= 0 && now.lastInReach >= 0 && now.firstTop->GetParent() == now.lastTop->GetParent();
}

std::optional<RowBlock> FindRowBlock(CWindowListItems& items, CWindowListItem& pressed) {
    CRowOrder& rows = items.Rows();
    std::vector<std::pair<long, CWindowListItem*>> chosen = {{rows.RowOf(pressed), &pressed}};
    if (items.Selection().GetCount() > 1) {
        for (CWindowListItem* item : items.Selection().Items()) chosen.emplace_back(rows.RowOf(*item), item);
    }
    // By row, so that parents come before what is shown below them. The pressed item may be in
    // twice; its second entry lies before `next` by then and is skipped.
    std::ranges::sort(chosen);

    RowBlock block;
    long next = chosen.front().first;
    if (next < 0) return std::nullopt;  // locked, or inside of a closed item
    for (const auto& [row, item] : chosen) {
        if (row < next) continue;  // it moves with the one above it
        // If row 2 has children down to row 4, `next` is 5 after it: a selected row 3 was skipped,
        // 5 continues the block, and 6 leaves a gap that ends the attempt.
        if (row > next || item->GetParent() != chosen.front().second->GetParent()) return std::nullopt;
        block.tops.push_back(item->GetHandle());
        for (const long end = LastRowOf(items, *item) + 1; next < end; next++) {
            const CWindowListItem* inside = rows.At(next);
            if (!inside->sortable) return std::nullopt;
            block.rows.push_back(inside->GetHandle());
        }
    }
    // Steps from an edge of the block to the last row before one that can't be sorted. The rows of
    // the block passed that test above, so `end` is at least the edge itself.
    const auto reach = [&](HITEM from, auto step) {
        const CWindowListItem* end = items.FindItem(from);
        for (const CWindowListItem* item = end; item && item->sortable; item = step(*item)) end = item;
        return end->GetHandle();
    };
    block.firstInReach = reach(block.rows.front(), GetPrevVisible);
    block.lastInReach = reach(block.rows.back(), GetNextVisible);
    return block;
}

// Between two rows a block may stand as deep as below the upper one, and no less deep than the lower one, which would
// become its child.
std::optional<DropPlace> FindDropPlace(CWindowListItems& items, const RowBlock& block, HITEM below, DropReach reach,
                                       long levels) {
    if (!block.IsWhole(items)) return std::nullopt;
    Standing now(items, block);
    CWindowListItem* lower = items.FindItem(below);
    const long row = lower ? now.rows.RowOf(*lower) : now.rows.Count();
    // A gap is numbered by the row below it, hence the 1: a reach of rows 2 to 5 allows the gaps 2
    // to 6.
    if (row < now.firstInReach || row > now.lastInReach + 1) return std::nullopt;
    CWindowListItem* upper = now.Above(row);
    CWindowListItem& family = *now.firstTop->GetParent();

    CWindowListItem* after = nullptr;
    CWindowListItem* parent = &family;
    if (reach == DropReach::SameParent) {
        after = ChildAbove(family, upper);
        // The same child above both rows means that the gap lies within that child's branch; null
        // for both means that it isn't among the family at all.
        if (after == ChildAbove(family, lower)) return std::nullopt;  // inside of another, or elsewhere
    } else {
        const long own = LevelOf(*now.firstTop);
        const long deepest = upper ? LevelOf(*upper) + 1 : 0;
        long level = own;
        if (reach == DropReach::Anywhere) {
            // Usually the block becomes a sibling of the upper row, but right below its own parent
            // it stays a child of it.
            const long usual = !upper || upper == &family ? deepest : deepest - 1;
            // For a block at level 2 below a row at level 1 that isn't its parent, `usual` is 1.
            // One level more gives 2, the deepest, and so a child of that row.
            level = std::clamp(std::min(own, usual) + levels, lower ? LevelOf(*lower) : 0, deepest);
        }
        if (level > deepest) return std::nullopt;
        if (upper && level == deepest) {
            parent = upper;
        } else {
            // Climbs from the upper row to the item that the block will follow: from level 3 to
            // level 1 in two steps.
            for (after = upper; after && LevelOf(*after) > level;) after = after->GetParent();
            parent = after ? after->GetParent() : &items.Root();
        }
    }
    CWindowListItem* target = parent == &items.Root() ? nullptr : parent;
    // Asked only when the parent changes, and for the first top on behalf of the block.
    if (parent != &family && !items.AcceptSetParent(*now.firstTop, target)) return std::nullopt;
    const bool isClosed = target && !target->IsExpanded();  // it comes after the children that nobody sees
    CWindowListItem* before = after ? now.NextTo(*after) : isClosed ? nullptr : now.FirstIn(*parent);
    const auto handle = [](const CWindowListItem* item) { return item ? item->GetHandle() : 0; };
    return DropPlace{handle(target), handle(after), handle(before), LevelOf(*parent) - LevelOf(family)};
}

void MoveBlock(CWindowListItems& items, const RowBlock& block, const DropPlace& place) {
    PROTECTDELETEDOBJECT protect;  // a group that lost its last item ends
    CWindowListItem* parent = items.FindItem(place.parent);
    if (place.parent && !parent) return;
    CWindowListItem& family = parent ? *parent : items.Root();
    std::vector<CWindowListItem*> moved;
    for (const HITEM top : block.tops) {
        CWindowListItem* item = items.FindItem(top);
        // Tops whose new parent is refused stay where they are; the others still move. This has to
        // precede the reading of the children below, which then include the newcomers.
        if (item && (item->GetParent() == &family || items.SetParent(*item, parent))) moved.push_back(item);
    }
    const std::unordered_set<const CWindowListItem*> isMoved(moved.begin(), moved.end());
    std::vector<CWindowListItem*> order = family.AllChildren().Elements();
    std::erase_if(order, [&](const CWindowListItem* child) { return isMoved.contains(child); });
    const auto after = std::ranges::find(order, items.FindItem(place.after));
    const auto before = std::ranges::find(order, items.FindItem(place.before));
    // With A, B, C, D and B moved behind C, `order` is A, C, D and becomes A, C, B, D. Without
    // `after` the block goes before `before`, and without both to the end, as a closed parent
    // needs it.
    order.insert(after != order.end() ? after + 1 : before, moved.begin(), moved.end());
    items.SetChildOrder(family, order);
}
