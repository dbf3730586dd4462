// The members for editing cells in place.
#pragma once

#include "control/members/members.h"
#include "editors/edit_session.h"

class CTrovelEditing : public virtual CTrovelMembers {
public:
    STDMETHODIMP Edit(VARIANT item) override;  // a locked item, or the cell with the focus
    STDMETHODIMP EditClose() override;         // unless the value is refused
    STDMETHODIMP get_Editing(long* window) override;
    STDMETHODIMP get_EditingText(BSTR* text) override;

    PROPERTY(ValidateValueType, CauseValidateValue, EditSession().Validates(), EditSession().Validates() = value, Paint)
    STDMETHODIMP DiscardValidateValue() override;

    // Of the columns and cells that get an editor from now on.
    STDMETHODIMP get_DefaultEditorOption(EditorOptionEnum name, VARIANT* value) override;
    STDMETHODIMP put_DefaultEditorOption(EditorOptionEnum name, VARIANT value) override;

protected:
    virtual CEditSession& EditSession() = 0;
};
