#include "model/automation/items_properties.h"

#include <algorithm>

#include "model/automation/font_copy.h"
#include "platform/com/variant_text.h"

namespace COM {

HRESULT CItemsProperties::get_ItemData(HITEM item, VARIANT* data) {
    return ReadItem(item, data, &CWindowListItem::GetData);
}

HRESULT CItemsProperties::put_ItemData(HITEM item, VARIANT data) {
    return ChangeItem(item, [&](CWindowListItem& found) { found.SetData(CVariant(data)); });
}

HRESULT CItemsProperties::get_EnableItem(HITEM item, VARIANT_BOOL* isEnabled) {
    return ReadItem(item, isEnabled, &CWindowListItem::enabled);
}

HRESULT CItemsProperties::put_EnableItem(HITEM item, VARIANT_BOOL isEnabled) {
    return ChangeItem(item, [&](CWindowListItem& found) { found.enabled = isEnabled != 0; });
}

HRESULT CItemsProperties::get_SortableItem(HITEM item, VARIANT_BOOL* isSortable) {
    return ReadItem(item, isSortable, &CWindowListItem::sortable);
}

HRESULT CItemsProperties::put_SortableItem(HITEM item, VARIANT_BOOL isSortable) {
    return ChangeItem(item, [&](CWindowListItem& found) { found.sortable = isSortable != 0; });
}

HRESULT CItemsProperties::get_ItemPosition(HITEM item, long* position) {
    return ReadItem(item, position,
                    [](CWindowListItem& found) { return found.GetParent()->Children().IndexOf(found); });
}

HRESULT CItemsProperties::put_ItemPosition(HITEM item, long position) {
    return ChangeItem(item, [&](CWindowListItem& found) { Items().SetChildPosition(found, position); });
}

HRESULT CItemsProperties::get_ItemFiltered(HITEM item, VARIANT_BOOL* isShown) {
    return ReadItem(item, isShown,
                    [](CWindowListItem& found) { return found.GetParent()->Children().Contains(found) ? 1 : 0; });
}

HRESULT CItemsProperties::get_ItemBackColor(HITEM item, OLE_COLOR* colour) {
    return ReadItem(item, colour, [&](CWindowListItem& found) { return GetBackColour(found); });
}

HRESULT CItemsProperties::put_ItemBackColor(HITEM item, OLE_COLOR colour) {
    return ChangeItemOrAll(item, [&](CWindowListItem& found) { found.EditRow().textFont.backColour = colour; });
}

HRESULT CItemsProperties::ClearItemBackColor(HITEM item) {
    return ChangeItemOrAll(item, [](CWindowListItem& found) { found.EditRow().textFont.backColour.reset(); });
}

HRESULT CItemsProperties::get_ItemForeColor(HITEM item, OLE_COLOR* colour) {
    return ReadItem(item, colour, [&](CWindowListItem& found) { return GetForeColour(found); });
}

HRESULT CItemsProperties::put_ItemForeColor(HITEM item, OLE_COLOR colour) {
    return ChangeItem(item, [&](CWindowListItem& found) { found.EditRow().textFont.foreColour = colour; });
}

HRESULT CItemsProperties::ClearItemForeColor(HITEM item) {
    return ChangeItem(item, [](CWindowListItem& found) { found.EditRow().textFont.foreColour.reset(); });
}

HRESULT CItemsProperties::get_ItemFont(HITEM item, IFontDisp** font) {
    return ReadItem(item, font, [](CWindowListItem& found) { return found.Row().textFont.font; });
}

HRESULT CItemsProperties::put_ItemFont(HITEM item, IFontDisp* font) {
    return ChangeItem(item, [&](CWindowListItem& found) { found.EditRow().textFont.font = CopyFont(font); });
}

HRESULT CItemsProperties::putref_ItemFont(HITEM item, IFontDisp* font) {
    return ChangeItem(item, [&](CWindowListItem& found) { found.EditRow().textFont.font = font; });
}

HRESULT CItemsProperties::get_ItemHeight(HITEM item, long* height) {
    return ReadItem(item, height, &CWindowListItem::height);
}

HRESULT CItemsProperties::put_ItemHeight(HITEM item, long height) {
    return ChangeItemOrAll(
        item,
        [&](CWindowListItem& found) {
            Items().Filter().HeightOf(found) = std::max(height, 0L);
            if (found.Row().isShut) found.EditRow().isShut = false;
        },
        Refresh::Rows);
}

HRESULT CItemsProperties::get_ItemMinHeight(HITEM item, long* height) {
    return ReadItem(item, height, [](CWindowListItem& found) { return found.Row().minHeight; });
}

HRESULT CItemsProperties::put_ItemMinHeight(HITEM item, long height) {
    return ChangeItem(
        item, [&](CWindowListItem& found) { found.EditRow().minHeight = std::max(height, 0L); }, Refresh::Rows);
}

HRESULT CItemsProperties::get_ItemMaxHeight(HITEM item, long* height) {
    return ReadItem(item, height, [](CWindowListItem& found) { return found.Row().maxHeight; });
}

HRESULT CItemsProperties::put_ItemMaxHeight(HITEM item, long height) {
    return ChangeItem(
        item, [&](CWindowListItem& found) { found.EditRow().maxHeight = std::max(height, -1L); }, Refresh::Rows);
}

HRESULT CItemsProperties::get_ItemAllowSizing(HITEM item, VARIANT_BOOL* allows) {
    return ReadItem(item, allows, [&](CWindowListItem& found) {
        return found.Row().allowSizing.value_or(List().AllowsSizingItems());
    });
}

HRESULT CItemsProperties::put_ItemAllowSizing(HITEM item, VARIANT_BOOL allows) {
    return ChangeItem(item, [&](CWindowListItem& found) {
        std::optional<bool>& own = found.EditRow().allowSizing;
        own = allows != 0;
        if (own == List().AllowsSizingItems()) own.reset();  // the item goes on following the list
    });
}

HRESULT CItemsProperties::get_ItemDivider(HITEM item, long* column) {
    return ReadItem(item, column, [](CWindowListItem& found) { return found.Row().divider; });
}

HRESULT CItemsProperties::put_ItemDivider(HITEM item, long column) {
    return ChangeItem(
        item, [&](CWindowListItem& found) { found.EditRow().divider = column; }, Refresh::Layout);
}

HRESULT CItemsProperties::get_ItemControlID(HITEM item, BSTR* id) {
    return ReadItem(item, id, [](CWindowListItem& found) { return found.Row().controlID; });
}

HRESULT CItemsProperties::get_ItemObject(HITEM item, IDispatch** object) {
    return ReadItem(item, object, [](CWindowListItem& found) {
        const auto& control = found.Row().control;
        return control ? control->GetControl() : nullptr;
    });
}

HRESULT CItemsProperties::get_ItemWindowHost(HITEM item, long* window) {
    return ReadItem(item, window, [&](CWindowListItem& found) { return HandleToLong(List().GetControlHost(found)); });
}

namespace {

auto NonworkingUnits(const VARIANT& insideZoom) {
    return VariantToBool(CHostValue(insideZoom)) ? &CWindowListRowInfo::nonworkingUnitsInsideZoom
                                                 : &CWindowListRowInfo::nonworkingUnits;
}

}  // namespace

HRESULT CItemsProperties::get_ItemNonworkingUnits(HITEM item, VARIANT insideZoom, BSTR* formula) {
    return ReadItem(item, formula, [&](CWindowListItem& found) { return found.Row().*NonworkingUnits(insideZoom); });
}

HRESULT CItemsProperties::put_ItemNonworkingUnits(HITEM item, VARIANT insideZoom, BSTR formula) {
    return ChangeItem(item,
                      [&](CWindowListItem& found) { found.EditRow().*NonworkingUnits(insideZoom) = ViewOf(formula); });
}

}  // namespace COM
