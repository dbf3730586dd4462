// Items as a whole: they are added, removed, counted, enumerated and found here.
#pragma once

#include "model/automation/items_base.h"

namespace COM {

class CItemsCollection : public virtual CItemsBase {
public:
    STDMETHODIMP AddItem(VARIANT caption, HITEM* item) override { return InsertItem(0, {}, caption, item); }
    STDMETHODIMP InsertItem(long parent, VARIANT data, VARIANT value, HITEM* item) override;
    STDMETHODIMP InsertControlItem(HITEM parent, BSTR controlID, VARIANT license, HITEM* item) override;
    STDMETHODIMP RemoveItem(HITEM item) override;
    STDMETHODIMP RemoveAllItems() override;

    STDMETHODIMP get_ItemCount(long* count) override;
    STDMETHODIMP get_ItemByIndex(long index, HITEM* item) override;
    STDMETHODIMP get_ItemToIndex(HITEM item, long* index) override;
    STDMETHODIMP get__NewEnum(IUnknown** items) override;
    STDMETHODIMP get_DefaultItem(HITEM* item) override;
    STDMETHODIMP put_DefaultItem(HITEM item) override;

    STDMETHODIMP get_FindItem(VARIANT caption, VARIANT column, VARIANT start, HITEM* item) override;
    STDMETHODIMP get_FindItemData(VARIANT data, VARIANT start, HITEM* item) override;
    STDMETHODIMP get_FindPath(BSTR path, HITEM* item) override;
    STDMETHODIMP get_FullPath(HITEM item, BSTR* path) override;
    STDMETHODIMP get_PathSeparator(BSTR* separator) override;
    STDMETHODIMP put_PathSeparator(BSTR separator) override;

    STDMETHODIMP get_LockedItemCount(VAlignmentEnum alignment, long* count) override;
    STDMETHODIMP put_LockedItemCount(VAlignmentEnum alignment, long count) override;
    STDMETHODIMP get_LockedItem(VAlignmentEnum alignment, long index, HITEM* item) override;
    STDMETHODIMP get_IsItemLocked(HITEM item, VARIANT_BOOL* isLocked) override;

private:
    void FillItem(CWindowListItem& item, const VARIANT& value);
};

}  // namespace COM
