#include "model/automation/items_navigation.h"

#include "platform/com/variant_text.h"

namespace COM {

HRESULT CItemsNavigation::get_RootCount(long* count) {
    return Read(count, [&] { return Items().Root().Children().Count(); });
}

HRESULT CItemsNavigation::get_RootItem(long position, HITEM* item) {
    return Read(item, [&] { return HandleOf(Items().Root().Children().At(position)); });
}

HRESULT CItemsNavigation::get_ChildCount(HITEM item, long* count) {
    return ReadItem(item, count, [](CWindowListItem& found) { return found.Children().Count(); });
}

HRESULT CItemsNavigation::get_ItemChild(HITEM item, HITEM* child) {
    return ReadItem(item, child, [](CWindowListItem& found) { return HandleOf(found.Children().First()); });
}

HRESULT CItemsNavigation::get_ItemParent(HITEM item, HITEM* parent) {
    return ReadItem(item, parent, [&](CWindowListItem& found) { return HandleOf(Items().GetParent(found)); });
}

HRESULT CItemsNavigation::get_NextSiblingItem(HITEM item, HITEM* next) {
    return ReadItem(item, next,
                    [](CWindowListItem& found) { return HandleOf(found.GetParent()->Children().Next(found)); });
}

HRESULT CItemsNavigation::get_PrevSiblingItem(HITEM item, HITEM* previous) {
    return ReadItem(item, previous,
                    [](CWindowListItem& found) { return HandleOf(found.GetParent()->Children().Prev(found)); });
}

HRESULT CItemsNavigation::get_NextVisibleItem(HITEM item, HITEM* next) {
    return ReadItem(item, next, [](CWindowListItem& found) { return HandleOf(GetNextVisible(found)); });
}

HRESULT CItemsNavigation::get_PrevVisibleItem(HITEM item, HITEM* previous) {
    return ReadItem(item, previous, [](CWindowListItem& found) { return HandleOf(GetPrevVisible(found)); });
}

HRESULT CItemsNavigation::get_FirstVisibleItem(HITEM* item) {
    return Read(item, [&] { return HandleOf(List().GetTopItem()); });
}

HRESULT CItemsNavigation::get_LastVisibleItem(VARIANT partially, HITEM* item) {
    return Read(item, [&] {
        const RowPlace least = VariantToBool(CHostValue(partially)) ? RowPlace::PartlyInside : RowPlace::Inside;
        const std::vector<CWindowListItem*> rows = List().GetRowsInView(least);
        return HandleOf(rows.empty() ? List().GetTopItem() : rows.back());
    });
}

HRESULT CItemsNavigation::get_VisibleCount(long* count) {
    return Read(count, [&] { return static_cast<long>(List().GetRowsInView(RowPlace::Inside).size()); });
}

// A negative count tells hosts that a filter is on.
HRESULT CItemsNavigation::get_VisibleItemCount(long* count) {
    return Read(count,
                [&] { return List().IsFilterOn() ? -1 - Items().Filter().GetMatchCount() : Items().Rows().Count(); });
}

HRESULT CItemsNavigation::get_IsItemVisible(HITEM item, VARIANT_BOOL* isVisible) {
    return ReadItem(item, isVisible,
                    [&](CWindowListItem& found) { return List().GetRowPlace(found) != RowPlace::Outside; });
}

HRESULT CItemsNavigation::EnsureVisibleItem(HITEM item) {
    return Call([&] {
        CWindowListItem* found = FindItem(item);
        if (!found) return E_HANDLE;
        List().EnsureVisible(*found);
        return S_OK;
    });
}

HRESULT CItemsNavigation::get_ExpandItem(HITEM item, VARIANT_BOOL* isExpanded) {
    return ReadItem(item, isExpanded, &CWindowListItem::IsExpanded);
}

HRESULT CItemsNavigation::put_ExpandItem(HITEM item, VARIANT_BOOL expand) {
    return ChangeItemOrAll(item, [&](CWindowListItem& found) { Items().Expand(found, expand != 0); });
}

HRESULT CItemsNavigation::get_ItemHasChildren(HITEM item, VARIANT_BOOL* hasChildren) {
    return ReadItem(item, hasChildren, &CWindowListItem::hasChildren);
}

HRESULT CItemsNavigation::put_ItemHasChildren(HITEM item, VARIANT_BOOL hasChildren) {
    return ChangeItem(item, [&](CWindowListItem& found) { found.hasChildren = hasChildren != 0; });
}

HRESULT CItemsNavigation::SortChildren(HITEM item, VARIANT column, VARIANT_BOOL ascending) {
    return Call([&] {
        CWindowListItem* parent = item ? Items().FindItem(item) : &Items().Root();
        if (!parent) return E_HANDLE;
        const long index = FindColumn(column).index;
        if (!Columns().IsValidIndex(index)) return S_OK;
        const CRefreshScope refresh(List().RefreshLock());
        ::SortChildren(*parent, {{index, ascending != 0}});
        List().ScrollAfterSort();  // no event: a host's handler of Sort may be what calls this
        return S_OK;
    });
}

HRESULT CItemsNavigation::get_GroupItem(HITEM item, long* column) {
    return ReadItem(item, column, [&](CWindowListItem& found) { return Items().Groups().GetGroupColumn(found); });
}

HRESULT CItemsNavigation::SetParent(HITEM item, HITEM newParent) {
    return Call([&] {
        CWindowListItem* moved = Items().FindItem(item);
        CWindowListItem* parent = Items().FindItem(newParent);
        if (!moved || (newParent && !parent)) return;
        const CRefreshScope refresh(List().RefreshLock());
        const bool isMoved = parent ? Items().SetParent(*moved, parent) : Items().Groups().MoveToTop(*moved);
        if (isMoved) List().ScrollToTop();
    });
}

HRESULT CItemsNavigation::get_AcceptSetParent(HITEM item, HITEM newParent, VARIANT_BOOL* accepts) {
    if (!accepts) return E_POINTER;
    return Call([&] {
        const CWindowListItem* moved = Items().FindItem(item);
        const CWindowListItem* parent = Items().FindItem(newParent);
        if (moved && (parent || !newParent)) Answer(accepts, Items().AcceptSetParent(*moved, parent));
    });
}

}  // namespace COM
