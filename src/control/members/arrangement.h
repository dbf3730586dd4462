// The member that stores how the user has arranged list and chart, and restores it.
#pragma once

#include "control/members/members.h"

class CTrovelArrangement : public virtual CTrovelMembers {
public:
    STDMETHODIMP get_Layout(BSTR* text) override;
    STDMETHODIMP put_Layout(BSTR text) override;

private:
    bool m_isRestoring = false;
};
