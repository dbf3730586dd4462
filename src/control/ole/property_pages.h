// The pages on which a form designer edits the control, and the page for each property.
#pragma once

#include <ocidl.h>

#include "platform/com/object.h"

class CPropertyPages final : public CComPart<ISpecifyPropertyPages, IPerPropertyBrowsing> {
public:
    using CComPart::CComPart;

    STDMETHODIMP GetPages(CAUUID* pages) override;

    STDMETHODIMP GetDisplayString(DISPID, BSTR*) override { return E_NOTIMPL; }
    STDMETHODIMP MapPropertyToPage(DISPID property, CLSID* page) override;
    STDMETHODIMP GetPredefinedStrings(DISPID, CALPOLESTR*, CADWORD*) override { return E_NOTIMPL; }
    STDMETHODIMP GetPredefinedValue(DISPID, DWORD, VARIANT*) override { return E_NOTIMPL; }
};
