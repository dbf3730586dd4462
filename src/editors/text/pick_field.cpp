#include "editors/text/pick_field.h"

#include "model/editor/editor_settings.h"
#include "platform/letters.h"

void CPickField::OnTyped() {
    const CEditorSettings& settings = Host().Settings();
    const CEditorItems& entries = settings.items;
    const std::wstring typed = GetText();
    const bool isEmpty = HasMask() ? Text().IsEmpty() : typed.empty();
    if (entries.Order().empty() || (isEmpty && settings.options.GetBool(ovPickAllowEmpty))) return;
    if (!typed.empty() && IS_HIGH_SURROGATE(typed.back())) return;  // the other half of an emoji comes next
    const std::wstring caption = entries.Get(entries.FindByPrefix(typed).value_or(entries.Order().front()))->caption;
    SetWindowTextW(GetWindow(), caption.c_str());
    // The caret stands after what was typed; the next letter takes the place of the rest.
    SendMessageW(GetWindow(), EM_SETSEL, caption.size(), SharedLetters(caption, typed));
}

// Else Backspace would only take the completion away, and that would come back at once.
void CPickField::ShortenTyped() {
    DWORD start = 0, end = 0;
    SendMessageW(GetWindow(), EM_GETSEL, reinterpret_cast<WPARAM>(&start), reinterpret_cast<LPARAM>(&end));
    if (start && start != end && end == GetText().size())
        SendMessageW(GetWindow(), EM_SETSEL, LetterStart(GetText(), start), end);
}

std::optional<LRESULT> CPickField::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    if (message == WM_CHAR && wParam == VK_BACK && !Host().IsLocked()) ShortenTyped();
    return CMaskField::ProcessWindowMessage(message, wParam, lParam);
}
