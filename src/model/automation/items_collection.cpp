#include "model/automation/items_collection.h"

#include "model/automation/host_array.h"
#include "model/item_path.h"
#include "platform/com/enumerator.h"
#include "platform/com/variant_text.h"

namespace COM {

HRESULT CItemsCollection::InsertItem(long parent, VARIANT data, VARIANT value, HITEM* item) {
    if (item) *item = 0;
    const HRESULT result = Call([&] {
        CWindowListItems& items = Items();
        const CHostValue own(data), given(value);
        const auto fill = [&](CWindowListItem& added) {
            if (item) *item = added.GetHandle();
            if (!given.IsMissing()) FillItem(added, given);
        };
        items.InsertItem(items.FindItem(parent), own.IsMissing() ? CVariant() : CVariant(own.Get()), std::ref(fill));
    });
    return result == E_HANDLE ? S_OK : result;  // what failed left the item as far as it was filled
}

// A locked item gets the control itself.
HRESULT CItemsCollection::InsertControlItem(HITEM parent, BSTR controlID, VARIANT license, HITEM* item) {
    if (!item) return E_POINTER;
    *item = 0;
    return Call([&] {
        if (List().OriginOfTexts() == TextOrigin::Data) return E_ACCESSDENIED;
        CWindowListItems& items = Items();
        CWindowListItem* above = parent ? items.FindItem(parent) : nullptr;
        const bool isLocked = above && items.Locked().IsLocked(*above);
        CWindowListItem* host = isLocked ? above : items.InsertItem(above);
        if (!host) return S_OK;
        *item = host->GetHandle();
        host->EditRow().controlID = ViewOf(controlID);
        List().LoadControl(*host, VariantToText(CHostValue(license)));
        items.GetOwner().RefreshAll(Refresh::Layout);
        return S_OK;
    });
}

void CItemsCollection::FillItem(CWindowListItem& item, const VARIANT& value) {
    const auto values = ReadArray(value);
    if (!values) {
        CWindowListCell* first = item.GetCell(0);
        if (first && first->GetValue().IsEmpty()) EditValue(*first, value);
        return;
    }
    for (size_t i = 0; i < values->size(); i++) {
        CWindowListCell* cell = item.GetHandle() ? item.GetCell(static_cast<long>(i)) : nullptr;
        if (!cell) return;
        EditValue(*cell, (*values)[i]);
    }
}

HRESULT CItemsCollection::RemoveItem(HITEM item) {
    return Call([&] {
        if (CWindowListItem* found = Items().FindItem(item)) Items().RemoveItem(*found);
    });
}

HRESULT CItemsCollection::RemoveAllItems() {
    return Call([&] {
        List().FinishRecord();
        Items().RemoveAllItems();
    });
}

HRESULT CItemsCollection::get_ItemCount(long* count) {
    return Read(count, [&] { return Items().GetItemCount(); });
}

HRESULT CItemsCollection::get_ItemByIndex(long index, HITEM* item) {
    return Read(item, [&] { return HandleOf(Items().GetItemAt(index)); });
}

HRESULT CItemsCollection::get_ItemToIndex(HITEM item, long* index) {
    return ReadItem(item, index, [&](CWindowListItem& found) { return Items().IndexOf(found); });
}

HRESULT CItemsCollection::get__NewEnum(IUnknown** items) {
    return Read(items, [&] {
        std::vector<CVariant> handles;
        handles.reserve(Items().GetItemCount());
        for (const CWindowListItem* item : Items().Storage()) handles.emplace_back(item->GetHandle());
        return EnumerateVariants(std::move(handles));
    });
}

HRESULT CItemsCollection::get_DefaultItem(HITEM* item) {
    if (!item) return E_POINTER;
    *item = m_defaultItem;
    return S_OK;
}

HRESULT CItemsCollection::put_DefaultItem(HITEM item) {
    m_defaultItem = item;
    return S_OK;
}

HRESULT CItemsCollection::get_FindItem(VARIANT caption, VARIANT column, VARIANT start, HITEM* item) {
    return Read(item, [&]() -> HITEM {
        const ColumnName name = FindColumn(column);
        if (name.isNoIndex || name.index < 0) return 0;
        const std::wstring text = VariantToText(CHostValue(caption));
        return HandleOf(FindCaption(Items(), text, name.index, VariantToLong(CHostValue(start))));
    });
}

HRESULT CItemsCollection::get_FindItemData(VARIANT data, VARIANT start, HITEM* item) {
    return Read(item, [&] {
        return HandleOf(Items().DataIndex().Find(CHostValue(data), std::max(VariantToLong(CHostValue(start)), 0L)));
    });
}

HRESULT CItemsCollection::get_FindPath(BSTR path, HITEM* item) {
    return Read(item, [&] { return HandleOf(FindPath(Items(), ViewOf(path))); });
}

HRESULT CItemsCollection::get_FullPath(HITEM item, BSTR* path) { return ReadItem(item, path, GetFullPath); }

HRESULT CItemsCollection::get_PathSeparator(BSTR* separator) {
    return Read(separator, [&] { return Items().settings.pathSeparator; });
}

HRESULT CItemsCollection::put_PathSeparator(BSTR separator) {
    return Call([&] {
        const std::wstring_view text = ViewOf(separator);
        Items().settings.pathSeparator = text.empty() ? L"\\" : text;
    });
}

HRESULT CItemsCollection::get_LockedItemCount(VAlignmentEnum alignment, long* count) {
    return Read(count, [&] { return Items().Locked().Of(alignment).Count(); });
}

HRESULT CItemsCollection::put_LockedItemCount(VAlignmentEnum alignment, long count) {
    constexpr long Most = 10000;  // each is made and measured at once: a wild number would take all memory
    if (count > Most) return E_INVALIDARG;
    return Call([&] {
        const CRefreshScope refresh(List().RefreshLock(), Refresh::Layout);
        Items().Locked().SetCount(alignment, count);
    });
}

HRESULT CItemsCollection::get_LockedItem(VAlignmentEnum alignment, long index, HITEM* item) {
    return Read(item, [&] { return HandleOf(Items().Locked().Of(alignment).At(index)); });
}

HRESULT CItemsCollection::get_IsItemLocked(HITEM item, VARIANT_BOOL* isLocked) {
    return ReadItem(item, isLocked, [&](CWindowListItem& found) { return Items().Locked().IsLocked(found); });
}

}  // namespace COM
