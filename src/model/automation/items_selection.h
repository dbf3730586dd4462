// Which items are selected, which one has the focus, and which ones the user may select.
#pragma once

#include "model/automation/items_base.h"

namespace COM {

class CItemsSelection : public virtual CItemsBase {
public:
    STDMETHODIMP get_FocusItem(HITEM* item) override;
    STDMETHODIMP get_ItemDropTarget(HITEM* item) override;
    STDMETHODIMP put_ItemDropTarget(HITEM item) override;

    STDMETHODIMP get_SelectItem(HITEM item, VARIANT_BOOL* isSelected) override;
    STDMETHODIMP put_SelectItem(HITEM item, VARIANT_BOOL select) override;
    STDMETHODIMP get_SelectableItem(HITEM item, VARIANT_BOOL* isSelectable) override;
    STDMETHODIMP put_SelectableItem(HITEM item, VARIANT_BOOL isSelectable) override;
    STDMETHODIMP get_SelectCount(long* count) override;
    STDMETHODIMP get_SelectedItem(long index, HITEM* item) override;
    STDMETHODIMP SelectAll() override;
    STDMETHODIMP UnselectAll() override;

    // By row, counted from 0 in display order: one number where only one item can be selected, else an array.
    STDMETHODIMP get_SelectPos(VARIANT* rows) override;
    STDMETHODIMP put_SelectPos(VARIANT rows) override;
};

}  // namespace COM
