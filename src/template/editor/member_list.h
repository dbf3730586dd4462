// Drops down below the caret of a field while somebody writes a template: what is chosen takes the word's place.
#pragma once

#include <memory>

#include "appearance/caption/caption_maker.h"
#include "platform/tooltip/tooltip.h"
#include "platform/window/popup_window.h"
#include "template/editor/members.h"

class CMemberList final : private IPopupOwner {
public:
    explicit CMemberList(const CTemplateMembers& members) : m_members(members) {}

    // Selects the word at the caret and waits for a choice: a name, perhaps with the blank or the bracket typed after
    // it. Empty when the user goes on without one. The field keeps the keyboard.
    std::wstring Choose(HWND field);

private:
    std::optional<LRESULT> OnPopupMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

    bool Open(HWND field);
    bool Take(const MSG& message);  // false for what goes its usual way
    void OnKey(const MSG& message);
    void OnCharacter(wchar_t character);
    void OnPointer(const MSG& message);
    void Select(int index);
    void Describe();  // the selected one
    int Selected() const { return static_cast<int>(SendMessageW(m_list, LB_GETCURSEL, 0, 0)); }
    void Accept(wchar_t typed);
    void Draw(const DRAWITEMSTRUCT& item) const;
    ToolTip DescriptionOf(int index) const;

    const CTemplateMembers& m_members;
    CHostPopupWindow m_popup{*this};
    CCaptionMaker m_captions;
    CWindow_Comment m_description;
    HWND m_field = nullptr;
    HWND m_list = nullptr;
    std::wstring m_typed;  // the beginning of the name
    std::wstring m_chosen;
};
