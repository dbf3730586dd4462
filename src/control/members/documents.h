// The members that save the whole plan as an XML document and load it.
#pragma once

#include "control/members/members.h"

class CTrovelDocuments : public virtual CTrovelMembers {
public:
    STDMETHODIMP LoadXML(VARIANT source, VARIANT_BOOL* isLoaded) override;
    STDMETHODIMP SaveXML(VARIANT* destination, VARIANT_BOOL* isSaved) override;

private:
    bool m_isLoading = false;
};
