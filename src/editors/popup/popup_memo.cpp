/*
 * Drops down an edit field in the editor's own colours and hands its text to the host when it
 * closes, but only if it was changed. Open builds the window, Show fills it and OnClose calls
 * Choose. What joins them is m_isChanged, which OnMessage sets at EN_CHANGE and Show clears.
 */
#include "editors/popup/popup_memo.h"

#include "model/editor/editor_settings.h"
#include "platform/dpi.h"
#include "platform/drawing/colour.h"

COLORREF CPopupMemo::Colour(EditorOptionEnum option, int usual) const {
    const long colour = m_host.Editor().Settings().options.GetLong(option);
    // An option of 0 counts as not set and gives the system colour.
    return colour ? ColourValue(colour) : GetSysColor(usual);
}

bool CPopupMemo::EntersLines() const { return m_host.Editor().Settings().options.GetBool(ovMemoDropDownAcceptReturn); }

HWND CPopupMemo::Open(HWND frame, long width) {
    const CEditorOptions& options = m_host.Editor().Settings().options;
    const SIZE size = DPIScaleSize(options.GetLong(ovMemoDropDownWidth), options.GetLong(ovMemoDropDownHeight));
    m_back.Reset(CreateSolidBrush(Colour(ovDropDownBackColor, COLOR_WINDOW)));
    if (!m_field.Open(frame, {0, 0, size.cx, size.cy}, CVariant(L""))) return nullptr;
    constexpr int Margin = 2;
    SendMessageW(m_field.GetWindow(), EM_SETMARGINS, EC_LEFTMARGIN | EC_RIGHTMARGIN, MAKELONG(Margin, Margin));
    MoveWindow(m_field.GetWindow(), 0, 0, size.cx, size.cy, FALSE);
    return m_field.GetWindow();
}

void CPopupMemo::Show(const VARIANT& value) {
    m_field.SetValue(value);
    m_field.SelectAtFirst();
    // Cleared last, so that a change reported while the value goes in isn't taken for the user's.
    m_isChanged = false;
}

bool CPopupMemo::OnKey(UINT message, WPARAM key, LPARAM data) {
    if (message == WM_CHAR) {  // that opened it: as in other cells the first one takes the place of the text
        const int end = GetWindowTextLengthW(m_field.GetWindow());
        // With 5 characters there, the first one typed selects 0 to 5 and replaces them; after a
        // change it selects 5 to 5 and adds at the end.
        SendMessageW(m_field.GetWindow(), EM_SETSEL, m_isChanged || m_host.IsChanged() ? end : 0, end);
        m_field.Type(static_cast<wchar_t>(key));
        return true;
    }
    if (message != WM_KEYDOWN || (key != VK_F4 && key != VK_RETURN)) return false;
    // The other one of Enter and Ctrl+Enter begins a new line, with the character that follows.
    const bool hasCtrl = GetKeyState(VK_CONTROL) < 0;
    // If Enter begins new lines, Ctrl+Enter accepts; if not, Enter alone does. F4 accepts in both
    // cases.
    if (key == VK_F4 || hasCtrl == EntersLines()) m_host.Accept();
    return true;
}

void CPopupMemo::OnClose() {
    if (m_isChanged) m_host.Choose(m_field.GetValue());
}

std::optional<LRESULT> CPopupMemo::OnMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    if (message == WM_COMMAND && HIWORD(wParam) == EN_CHANGE) m_isChanged = true;
    if (message == WM_SETFOCUS) OnShow();  // back from a message
    if (message != WM_CTLCOLOREDIT && message != WM_CTLCOLORSTATIC) return std::nullopt;
    const HDC dc = reinterpret_cast<HDC>(wParam);
    SetTextColor(dc, Colour(ovDropDownForeColor, COLOR_WINDOWTEXT));
    SetBkColor(dc, Colour(ovDropDownBackColor, COLOR_WINDOW));
    // The system paints with this brush but doesn't own it: m_back must keep it while the window
    // lives.
    return reinterpret_cast<LRESULT>(m_back.Get());
}
