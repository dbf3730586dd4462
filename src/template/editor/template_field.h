// The field in which a template is written. Tabs and line breaks go into the text; Ctrl+Space offers the members.
#pragma once

#include "platform/window/window.h"
#include "template/editor/member_list.h"

class CTemplateField final : public CUnkWindowImpl {
public:
    explicit CTemplateField(const CTemplateMembers& members) : m_list(members) {}
    ~CTemplateField() override { DestroyWindow(); }

    bool Open(HWND dialog, const RECT& place, WORD identifier);

    // Bare line feeds show as lines, too. A text that nobody edits comes back as it was.
    void SetText(const std::wstring& text);
    std::wstring GetText() const;

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    void TypeMember();

    CMemberList m_list;
    std::wstring m_text;   // as it was set
    std::wstring m_shown;  // as the field had it then
};
