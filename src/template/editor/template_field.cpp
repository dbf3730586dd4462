/*
 * Wraps a multi-line edit control for writing templates. It remembers a text both as it was set
 * and as the control showed it, so that GetText can tell whether anything was edited. Ctrl+Space
 * or Ctrl+Enter runs the member list, which selects the word at the caret, and TypeMember then
 * replaces that selection.
 */
#include "template/editor/template_field.h"

#include "platform/replace_text.h"
#include "platform/window/window_text.h"

bool CTemplateField::Open(HWND dialog, const RECT& place, WORD identifier) {
    static const CWindowClass field(
        {.name = L"Kimbaret.Trovel.TemplateField", .cursor = IDC_IBEAM, .basedOn = L"EDIT"});
    constexpr DWORD Style = WS_CHILD | WS_VISIBLE | WS_TABSTOP | WS_HSCROLL | WS_VSCROLL | ES_MULTILINE |
                            ES_WANTRETURN | ES_NOHIDESEL | ES_AUTOHSCROLL | ES_AUTOVSCROLL;
    if (!Create(field, dialog, place, Style, WS_EX_CLIENTEDGE, identifier)) return false;
    SendMessageW(GetWindow(), WM_SETFONT, SendMessageW(dialog, WM_GETFONT, 0, 0), FALSE);
    SendMessageW(GetWindow(), EM_SETLIMITTEXT, 0, 0);  // as much as there is memory for
    return true;
}

void CTemplateField::SetText(const std::wstring& text) {
    m_text = text;
    // An edit control breaks lines only at a pair of carriage return and line feed. Existing pairs
    // are reduced first, or they would gain a second carriage return: "a\r\nb\nc" becomes
    // "a\r\nb\r\nc".
    m_shown = ReplaceAll(ReplaceAll(text, L"\r\n", L"\n"), L"\n", L"\r\n");
    SetWindowTextW(GetWindow(), m_shown.c_str());
    InvalidateRect(GetWindow(), nullptr, TRUE);
}

std::wstring CTemplateField::GetText() const {
    const std::wstring shown = TextOfWindow(GetWindow());
    // Unchanged contents give back the original, so merely opening and applying a template does
    // not alter its line ends.
    return shown == m_shown ? m_text : shown;
}

void CTemplateField::TypeMember() {
    // Choose dispatches messages, so the field can be destroyed before it returns.
    const CWindowWatch watch(*this);
    const std::wstring member = m_list.Choose(GetWindow());
    if (!watch.IsGone() && !member.empty()) {
        // TRUE lets the user undo the replacement.
        SendMessageW(GetWindow(), EM_REPLACESEL, TRUE, reinterpret_cast<LPARAM>(member.c_str()));
    }
}

std::optional<LRESULT> CTemplateField::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM) {
    switch (message) {
        case WM_GETDLGCODE:
            // Keeps Tab, Enter and Escape from being taken by the dialog.
            return DLGC_WANTTAB | DLGC_WANTALLKEYS;
        case WM_CHAR:
            // With Ctrl held, Enter arrives as a line feed; plain Enter is a carriage return and
            // goes into the text. Returning 0 keeps the blank out of it.
            if ((wParam != L' ' && wParam != L'\n') || GetKeyState(VK_CONTROL) >= 0) break;
            TypeMember();
            return 0;
    }
    return std::nullopt;
}
