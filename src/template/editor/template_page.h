// The page "Template" of the control's property frame: a text that fills the control, and beside it what it does.
#pragma once

#include <memory>

#include "platform/hosting/hosted_control.h"
#include "platform/window/timer.h"
#include "platform/window/window.h"
#include "template/editor/template_field.h"
#include "template/pages/property_page.h"
#include "typelib/ovtrovel.h"

// A control of its own, filled by the template.
class CTemplatePreview final : public CUnkWindowImpl {
public:
    ~CTemplatePreview() override;

    // Null when there is no control to show.
    ITrovel* Open(HWND dialog, const RECT& place);

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    std::unique_ptr<CHostedControl> m_control;
    ComPtr<ITrovel> m_members;
};

class CTemplatePage final : public CPropertyPage {
public:
    CTemplatePage() : CPropertyPage({L"Template", L"WYSWYG Template Builder", 107}) {}

private:
    void OnOpen() override;
    void OnClose() override;
    void OnNewObject() override;
    void ApplyChanges() override;
    bool OnCommand(WORD control, WORD notification) override;

    ComPtr<ITrovel> Edited() const;
    void ShowText();
    void Replace(WORD resource);
    void ShowPreview();
    void CountGraphics();

    CTemplateMembers m_members;
    CTemplateField m_field{m_members};
    std::unique_ptr<CTemplatePreview> m_preview;
    CTimer m_pause{[this] { ShowPreview(); }};  // after the last key
    CTimer m_count{[this] { CountGraphics(); }};
};
