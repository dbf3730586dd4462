// The bars of items: they are added, changed, tied and summarized here.
#pragma once

#include "bars/automation/items_of_chart.h"

namespace COM {

// A bar is named by its item and its key. Where a member changes bars, both may name several: see CollectBars.
class CItemsBars : public virtual CItemsOfChart {
public:
    STDMETHODIMP AddBar(HITEM item, VARIANT type, VARIANT start, VARIANT end, VARIANT key, VARIANT text) override;
    STDMETHODIMP RemoveBar(HITEM item, VARIANT key) override;
    STDMETHODIMP ClearBars(HITEM item) override;
    STDMETHODIMP get_ItemBar(HITEM item, VARIANT key, ItemBarPropertyEnum property, VARIANT* value) override;
    STDMETHODIMP put_ItemBar(HITEM item, VARIANT key, ItemBarPropertyEnum property, VARIANT value) override;
    STDMETHODIMP get_FirstItemBar(HITEM item, VARIANT* key) override;
    STDMETHODIMP get_NextItemBar(HITEM item, VARIANT key, VARIANT* next) override;
    STDMETHODIMP get_FindBar(VARIANT key, VARIANT start, HITEM* item) override;
    // -1 when A lies after B, 0 when they intersect, 1 when A lies before B; -2 without A, 2 without B.
    STDMETHODIMP get_IntersectBars(HITEM itemA, VARIANT keyA, HITEM itemB, VARIANT keyB, long* relation) override;

    STDMETHODIMP GroupBars(HITEM itemA, VARIANT keyA, VARIANT_BOOL startA, HITEM itemB, VARIANT keyB,
                           VARIANT_BOOL startB, VARIANT flags, VARIANT numbers) override;
    STDMETHODIMP UngroupBars(HITEM itemA, VARIANT keyA, HITEM itemB, VARIANT keyB) override;
    STDMETHODIMP DefineSummaryBars(HITEM summaryItem, VARIANT summaryKey, HITEM item, VARIANT key) override;
    STDMETHODIMP UndefineSummaryBars(HITEM summaryItem, VARIANT summaryKey, HITEM item, VARIANT key) override;

    // What the host changes between the two is one step to undo.
    STDMETHODIMP get_StartUpdateBar(HITEM item, VARIANT key, long* update) override;
    STDMETHODIMP EndUpdateBar(long update) override;

    // Cells that show a property of a bar in place of their value.
    STDMETHODIMP get_AllowCellValueToItemBar(VARIANT_BOOL* allow) override;
    STDMETHODIMP put_AllowCellValueToItemBar(VARIANT_BOOL allow) override;
    STDMETHODIMP CellValueToItemBar(VARIANT item, VARIANT column, ItemBarPropertyEnum property, VARIANT key) override;

private:
    template <class Changing>
    HRESULT ChangeAll(HITEM item, const VARIANT& key, Changing change);
    template <class Changing>
    HRESULT ChangeBars(HITEM item, const VARIANT& key, Changing change);
    template <class Changing>
    HRESULT ChangeSummary(HITEM summaryItem, const VARIANT& summaryKey, HITEM item, const VARIANT& key,
                          Changing change);
};

}  // namespace COM
