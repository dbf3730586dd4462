#include "editors/text/pick_field.h"

#include <algorithm>

#include "model/editor/editor_settings.h"
#include "platform/text_case.h"

void CPickField::OnTyped() {
    const CEditorSettings& settings = Host().Settings();
    const CEditorItems& entries = settings.items;
    const std::wstring typed = GetText();
    if (entries.Order().empty() || (typed.empty() && settings.options.GetBool(ovPickAllowEmpty))) return;
    const std::wstring caption = entries.Get(entries.FindByPrefix(typed).value_or(entries.Order().front()))->caption;
    const auto isSame = [](wchar_t a, wchar_t b) { return LowerCase(a) == LowerCase(b); };
    const auto rest = std::mismatch(caption.begin(), caption.end(), typed.begin(), typed.end(), isSame).first;
    SetWindowTextW(GetWindow(), caption.c_str());
    // The caret stands after what was typed; the next letter takes the place of the rest.
    SendMessageW(GetWindow(), EM_SETSEL, caption.size(), rest - caption.begin());
}

// Else Backspace would only take the completion away, and that would come back at once.
void CPickField::ShortenTyped() {
    DWORD start = 0, end = 0;
    SendMessageW(GetWindow(), EM_GETSEL, reinterpret_cast<WPARAM>(&start), reinterpret_cast<LPARAM>(&end));
    if (start && start != end && end == GetText().size()) SendMessageW(GetWindow(), EM_SETSEL, start - 1, end);
}

std::optional<LRESULT> CPickField::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    if (message == WM_CHAR && wParam == VK_BACK && !Host().IsLocked()) ShortenTyped();
    return CTextField::ProcessWindowMessage(message, wParam, lParam);
}
