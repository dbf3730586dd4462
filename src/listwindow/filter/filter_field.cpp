/*
 * Wraps a system edit control so that it shows a caret and takes text while the real keyboard
 * focus stays with another window. Open hands it a focus message, a click is answered here in
 * place of the system's handling, and destruction sends the matching loss of focus. Its owner has
 * to send it the keys.
 */
#include "listwindow/filter/filter_field.h"

#include "platform/window/select_all.h"
#include "platform/window/window_text.h"

bool CFilterField::Open(HWND parent, HFONT font, bool rightToLeft) {
    static const CWindowClass field(
        {.name = L"Kimbaret.Trovel.FilterPatternEdit", .cursor = IDC_IBEAM, .basedOn = L"EDIT"});
    constexpr DWORD Style = WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS | WS_CLIPCHILDREN | ES_WANTRETURN | ES_AUTOHSCROLL;
    if (!Create(field, parent, {}, Style | (rightToLeft ? ES_RIGHT : 0))) return false;
    SendMessageW(GetWindow(), WM_SETFONT, reinterpret_cast<WPARAM>(font), FALSE);
    // Sent as a message, without SetFocus: the control makes its caret, but the focus stays where
    // it is.
    SendMessageW(GetWindow(), WM_SETFOCUS, 0, 0);
    return true;
}

std::wstring CFilterField::GetText() const { return TextOfWindow(GetWindow()); }

void CFilterField::SetText(std::wstring_view text) {
    // Equal text leaves the caret where it is and raises no EN_CHANGE.
    if (GetText() == text) return;
    SetWindowTextW(GetWindow(), std::wstring(text).c_str());
    SendMessageW(GetWindow(), EM_SETSEL, text.size(), text.size());
}

void CFilterField::SelectAll() { SendMessageW(GetWindow(), EM_SETSEL, 0, -1); }

std::optional<LRESULT> CFilterField::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    if (SelectsAll(GetWindow(), message, wParam)) return 0;
    switch (message) {
        case WM_LBUTTONDOWN: {
            // The system's own handling would take the focus.
            const LRESULT at = LOWORD(SendMessageW(GetWindow(), EM_CHARFROMPOS, 0, lParam));
            SendMessageW(GetWindow(), EM_SETSEL, at, at);
            return 0;
        }
        case WM_LBUTTONDBLCLK:
            SelectAll();
            return 0;
        case WM_DESTROY:
            DefaultProcessing(WM_KILLFOCUS, 0, 0);  // takes the caret away
            return std::nullopt;
    }
    return std::nullopt;
}
