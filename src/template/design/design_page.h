// The page "Visual Design" of the control's property frame: the designer fills it.
#pragma once

#include <memory>

#include "template/design/visual_design.h"
#include "template/pages/property_page.h"

class CVisualDesignPage final : public CPropertyPage {
public:
    CVisualDesignPage() : CPropertyPage({L"Visual Design", L"WYSWYG Visual Design", 112}) {}
    ~CVisualDesignPage() override { Close(); }

private:
    void OnOpen() override;
    void OnClose() override { m_designer.reset(); }
    void OnSize(int width, int height) override;
    void ApplyChanges() override;
    bool OnCommand(WORD control, WORD notification) override;

    std::unique_ptr<CVisualDesign> m_designer;
};
