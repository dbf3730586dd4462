// What an item carries beside its cells: data, look, height, divider, and what the user may do with it.
#pragma once

#include "model/automation/items_base.h"

namespace COM {

// A setting that hosts read and store as it is.
#define ROW_SETTING(type, name, field)                                                                  \
    STDMETHODIMP get_##name(HITEM item, type* value) override {                                         \
        return ReadItem(item, value, [](CWindowListItem& found) { return found.Row().field; });         \
    }                                                                                                   \
    STDMETHODIMP put_##name(HITEM item, type value) override {                                          \
        return ChangeItem(item, [&](CWindowListItem& found) { Accept(found.EditRow().field, value); }); \
    }

// A style reads 1 and not -1, and the lowest bit sets it.
#define ITEM_STYLE(name, field)                                                                                  \
    STDMETHODIMP get_##name(HITEM item, VARIANT_BOOL* value) override {                                          \
        return ReadItem(item, value, [](CWindowListItem& found) { return found.Row().textFont.field ? 1 : 0; }); \
    }                                                                                                            \
    STDMETHODIMP put_##name(HITEM item, VARIANT_BOOL value) override {                                           \
        return ChangeItem(item, [&](CWindowListItem& found) { found.EditRow().textFont.field = value & 1; });    \
    }

// The two macros above each write a get and a put. Their gets go through ReadItem and only look at
// Row(); their puts go through ChangeItem and write to EditRow(). A new row setting has to keep to
// that split, so that reading never asks for a row to edit. The base is virtual, as in
// CItemsSelection: a class made from both holds one CItemsBase, not two.
class CItemsProperties : public virtual CItemsBase {
public:
    STDMETHODIMP get_ItemData(HITEM item, VARIANT* data) override;
    // By the COM rules the VARIANT passed in stays the caller's, who may clear it right after the
    // call.
    STDMETHODIMP put_ItemData(HITEM item, VARIANT data) override;
    // One of three answers for a cell: CWindowListCell::IsEnabled also asks the column and the
    // cell's own attributes, and a single no is enough.
    STDMETHODIMP get_EnableItem(HITEM item, VARIANT_BOOL* isEnabled) override;
    STDMETHODIMP put_EnableItem(HITEM item, VARIANT_BOOL isEnabled) override;
    STDMETHODIMP get_SortableItem(HITEM item, VARIANT_BOOL* isSortable) override;
    STDMETHODIMP put_SortableItem(HITEM item, VARIANT_BOOL isSortable) override;
    STDMETHODIMP get_ItemPosition(HITEM item, long* position) override;
    STDMETHODIMP put_ItemPosition(HITEM item, long position) override;
    // Read only, unlike the other properties of this group.
    STDMETHODIMP get_ItemFiltered(HITEM item, VARIANT_BOOL* isShown) override;

    // As the lowest bit decides, a host can flip a style with a bitwise Not although it reads 1:
    // Not 1 is -2, whose lowest bit is 0, so the style goes off; Not 0 is -1, whose lowest bit is
    // 1, so it goes on.
    ITEM_STYLE(ItemBold, bold)
    ITEM_STYLE(ItemItalic, italic)
    ITEM_STYLE(ItemUnderline, underline)
    ITEM_STYLE(ItemStrikeOut, strikeout)
    STDMETHODIMP get_ItemBackColor(HITEM item, OLE_COLOR* colour) override;
    STDMETHODIMP put_ItemBackColor(HITEM item, OLE_COLOR colour) override;
    // 0 is black and a colour like others, so going back to none has a method of its own.
    STDMETHODIMP ClearItemBackColor(HITEM item) override;
    STDMETHODIMP get_ItemForeColor(HITEM item, OLE_COLOR* colour) override;
    STDMETHODIMP put_ItemForeColor(HITEM item, OLE_COLOR colour) override;
    STDMETHODIMP ClearItemForeColor(HITEM item) override;
    STDMETHODIMP get_ItemFont(HITEM item, IFontDisp** font) override;
    STDMETHODIMP put_ItemFont(HITEM item, IFontDisp* font) override;
    // Basic calls this one for an assignment with Set, and put_ItemFont for one without.
    STDMETHODIMP putref_ItemFont(HITEM item, IFontDisp* font) override;

    // An item with height 0 can't be edited: CWindowListCell::CanEdit refuses each of its cells.
    STDMETHODIMP get_ItemHeight(HITEM item, long* height) override;
    STDMETHODIMP put_ItemHeight(HITEM item, long height) override;
    STDMETHODIMP get_ItemMinHeight(HITEM item, long* height) override;
    STDMETHODIMP put_ItemMinHeight(HITEM item, long height) override;
    STDMETHODIMP get_ItemMaxHeight(HITEM item, long* height) override;
    STDMETHODIMP put_ItemMaxHeight(HITEM item, long height) override;
    STDMETHODIMP get_ItemAllowSizing(HITEM item, VARIANT_BOOL* allows) override;
    STDMETHODIMP put_ItemAllowSizing(HITEM item, VARIANT_BOOL allows) override;

    // In a divider item CanEdit lets the user edit just the cell whose column index equals the
    // row's divider.
    STDMETHODIMP get_ItemDivider(HITEM item, long* column) override;
    STDMETHODIMP put_ItemDivider(HITEM item, long column) override;
    ROW_SETTING(DividerLineEnum, ItemDividerLine, dividerLine)
    ROW_SETTING(DividerAlignmentEnum, ItemDividerLineAlignment, dividerLineAlignment)

    // Of the control that an item shows in place of a cell.
    ROW_SETTING(long, ItemWidth, width)
    ROW_SETTING(AppearanceEnum, ItemAppearance, appearance)
    ROW_SETTING(long, ItemWindowHostCreateStyle, hostCreateStyle)
    STDMETHODIMP get_ItemControlID(HITEM item, BSTR* id) override;
    STDMETHODIMP get_ItemObject(HITEM item, IDispatch** object) override;  // null where there is none
    // A long is wide enough in 64-bit processes too: window handles have only 32 significant bits.
    STDMETHODIMP get_ItemWindowHost(HITEM item, long* window) override;    // 0 where there is none

    STDMETHODIMP get_ItemNonworkingUnits(HITEM item, VARIANT insideZoom, BSTR* formula) override;
    STDMETHODIMP put_ItemNonworkingUnits(HITEM item, VARIANT insideZoom, BSTR formula) override;
};

#undef ROW_SETTING
#undef ITEM_STYLE

}  // namespace COM
