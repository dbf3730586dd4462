/*
 * Derives both answers from the property map: the distinct pages in the order of their first
 * appearance, and the page of a single property.
 */
#include "control/ole/property_pages.h"

#include <olectl.h>

#include <algorithm>
#include <vector>

#include "control/property_map.h"
#include "platform/com/error.h"

HRESULT CPropertyPages::GetPages(CAUUID* pages) {
    if (!pages) return E_POINTER;
    *pages = {};
    return Guarded([&] {
        std::vector<CLSID> distinct;
        for (const PropertyRow& row : PropertyMap())
            if (row.page && std::find(distinct.begin(), distinct.end(), *row.page) == distinct.end())
                distinct.push_back(*row.page);

        // The caller frees this array with CoTaskMemFree. The count is set last, so it stays 0 if
        // the allocation fails.
        pages->pElems = static_cast<GUID*>(CoTaskMemAlloc(distinct.size() * sizeof(GUID)));
        if (!pages->pElems) return E_OUTOFMEMORY;
        std::copy(distinct.begin(), distinct.end(), pages->pElems);
        pages->cElems = static_cast<ULONG>(distinct.size());
        return S_OK;
    });
}

HRESULT CPropertyPages::MapPropertyToPage(DISPID property, CLSID* page) {
    if (!page) return E_POINTER;
    *page = GUID_NULL;
    for (const PropertyRow& row : PropertyMap()) {
        if (row.id != property) continue;
        // A known property without a page is told apart from an unknown id, which gets
        // E_INVALIDARG.
        if (!row.page) return PERPROP_E_NOPAGEAVAILABLE;
        *page = *row.page;
        return S_OK;
    }
    return E_INVALIDARG;
}
