// The page "Template" of the control's property frame: a text that fills the control, and beside it what it does.
#pragma once

#include <memory>

#include "platform/window/timer.h"
#include "template/editor/template_field.h"
#include "template/pages/control_preview.h"
#include "template/pages/property_page.h"

class CTemplatePage final : public CPropertyPage {
public:
    CTemplatePage() : CPropertyPage({L"Template", L"WYSWYG Template Builder", 107}) {}
    ~CTemplatePage() override { Close(); }

private:
    void OnOpen() override;
    void OnClose() override;
    void OnNewObject() override;
    void ApplyChanges() override;
    bool OnCommand(WORD control, WORD notification) override;

    ComPtr<ITrovel> Edited() const;  // null unless it is one alone
    void ShowText();
    void Replace(WORD resource);
    void ShowPreview();
    void CountGraphics();

    CTemplateMembers m_members;
    CTemplateField m_field{m_members};
    std::unique_ptr<CControlPreview> m_preview;
    CTimer m_pause{[this] { ShowPreview(); }};  // after the last key
    CTimer m_count{[this] { CountGraphics(); }};
};
