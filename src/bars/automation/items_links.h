// The links between bars.
#pragma once

#include "bars/automation/items_of_chart.h"

namespace COM {

class CItemsLinks : public virtual CItemsOfChart {
public:
    // Without an item, the first one that has a bar of that key is meant.
    STDMETHODIMP AddLink(VARIANT key, HITEM startItem, VARIANT startBar, HITEM endItem, VARIANT endBar) override;
    STDMETHODIMP RemoveLink(VARIANT key) override;
    STDMETHODIMP RemoveLinksOf(HITEM item, VARIANT barKey) override;
    STDMETHODIMP ClearLinks() override;
    // A put changes all links that a mask such as "<A*>" names.
    STDMETHODIMP get_Link(VARIANT key, LinkPropertyEnum property, VARIANT* value) override;
    STDMETHODIMP put_Link(VARIANT key, LinkPropertyEnum property, VARIANT value) override;
    STDMETHODIMP get_FirstLink(VARIANT* key) override;
    STDMETHODIMP get_NextLink(VARIANT key, VARIANT* next) override;
    // Selected bars and links: a text for one, otherwise an array.
    STDMETHODIMP get_SelectedObjects(SelectObjectsEnum objects, VARIANT* names) override;

    // What the host changes between the two is one step to undo.
    STDMETHODIMP get_StartUpdateLink(VARIANT key, long* update) override;
    STDMETHODIMP EndUpdateLink(long update) override;

private:
    CItemBar* FindEnd(HITEM item, const VARIANT& key) const;
};

}  // namespace COM
