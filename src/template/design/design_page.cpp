/*
 * Holds the designer inside a property page and turns its notifications into the page's own state.
 * The design reaches the control in ApplyChanges, as the text that the designer saves. When the
 * designer doesn't open, m_designer stays null, and sizing and applying then do nothing.
 */
#include "template/design/design_page.h"

#include "platform/com/bstr.h"
#include "platform/com/error.h"

void CVisualDesignPage::OnOpen() {
    m_designer = std::make_unique<CVisualDesign>();
    if (!m_designer->Open(Window(), Object())) m_designer.reset();
}

void CVisualDesignPage::OnSize(int width, int height) {
    if (m_designer) MoveWindow(m_designer->GetWindow(), 0, 0, width, height, TRUE);
}

bool CVisualDesignPage::OnCommand(WORD control, WORD notification) {
    if (control != CVisualDesign::Identifier) return false;
    switch (static_cast<DesignNotification>(notification)) {
        case DesignNotification::Changed:
            SetDirty(true);
            break;
        case DesignNotification::Apply:
        case DesignNotification::Ok:
            Apply();
            break;
        case DesignNotification::Cancel:
            // Only the mark is taken away; nothing is written to the control here.
            SetDirty(false);
            break;
    }
    return true;
}

void CVisualDesignPage::ApplyChanges() {
    ComPtr<ITrovel> control;
    if (!m_designer || FAILED(Object()->QueryInterface(IID_PPV_ARGS(&control)))) return;
    Check(control->put_VisualDesign(CBstr(m_designer->Save()).Get()));
}
