/*
 * Resolves the items, columns and cells that hosts name by handle, index, caption or key, and
 * finds the colours that apply to an item. FindCell asks FindColumn before it looks for an item,
 * because the column argument alone may name a cell.
 */
#include "model/automation/items_base.h"

#include "platform/com/variant_text.h"

namespace COM {

HRESULT CItemsBase::Run(const std::function<HRESULT()>& body) {
    return m_link->Call([&](IListView&) { return Guarded(body, []() noexcept -> HRESULT { return E_HANDLE; }); });
}

CWindowListItem* CItemsBase::FindItem(HITEM item) const { return Items().FindItem(item ? item : m_defaultItem); }

CWindowListItem* CItemsBase::FindItem(const VARIANT& item) const {
    return FindItem(VariantToLong(CHostValue(item), 0));
}

CItemsBase::ColumnName CItemsBase::FindColumn(const VARIANT& column) const {
    const CHostValue value(column);
    // A missing column is -1 if the list has no columns at all.
    if (value.IsMissing()) return {Columns().GetCount() ? 0 : -1, false};
    if (value->vt == VT_BSTR) return {Columns().FindByCaptionOrKey(ViewOf(value->bstrVal)), false};
    const long number = VariantToLong(value, 0);
    // With 3 columns, 1 is a column, but 7 is marked as no index. FindCell then takes 7 for a
    // cell's handle and ignores the item.
    return {number, !Columns().IsValidIndex(number)};
}

CWindowListCell* CItemsBase::FindCell(const VARIANT& item, const VARIANT& column) const {
    const ColumnName name = FindColumn(column);
    if (name.isNoIndex) return Items().FindCell(name.index);
    if (name.index < 0) return nullptr;
    const CWindowListItem* found = FindItem(item);
    return found ? found->GetCell(name.index) : nullptr;
}

void CItemsBase::RefreshItem(CWindowListItem& item) {
    if (item.GetHandle()) Items().GetOwner().RefreshItem(item);
}

OLE_COLOR CItemsBase::GetBackColour(const CWindowListItem& item) const {
    return item.Row().textFont.backColour.value_or(List().GetBackColor());
}

OLE_COLOR CItemsBase::GetForeColour(const CWindowListItem& item) const {
    return item.Row().textFont.foreColour.value_or(List().GetForeColor());
}

}  // namespace COM
