#include "editors/text/text_field.h"

#include <shellapi.h>

#include <algorithm>
#include <utility>

#include "editors/text/field_keys.h"
#include "editors/text/number_check.h"
#include "listwindow/window_look.h"
#include "model/editor/editor_settings.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/shared_images.h"
#include "platform/letters.h"
#include "platform/text_case.h"

std::wstring ClipboardText(HWND owner) {
    std::wstring text;
    if (!OpenClipboard(owner)) return text;
    if (const HANDLE data = GetClipboardData(CF_UNICODETEXT)) {
        const size_t size = GlobalSize(data) / sizeof(wchar_t);
        if (const auto* characters = static_cast<const wchar_t*>(GlobalLock(data))) {
            text.assign(characters, std::find(characters, characters + size, L'\0'));
            GlobalUnlock(data);
        }
    }
    CloseClipboard();
    return text;
}

std::wstring TrimCopied(const std::wstring& text) {
    constexpr std::wstring_view Blanks = L" \t\r\n\x00A0";
    const size_t first = std::min(text.find_first_not_of(Blanks), text.size());
    return text.substr(first, text.find_last_not_of(Blanks) + 1 - first);
}

const CWindowClass& CTextField::Kind() const {
    static const CWindowClass field({.name = L"Kimbaret.Trovel.TextField", .cursor = IDC_IBEAM, .basedOn = L"EDIT"});
    return field;
}

bool CTextField::HoldsSentences() const { return m_host.Settings().numeric == ovAllChars; }

DWORD CTextField::Style() const {
    constexpr DWORD Alignments[] = {ES_LEFT, ES_CENTER, ES_RIGHT, ES_LEFT};
    const CEditorOptions& options = m_host.Settings().options;
    DWORD style = WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS;
    style |= options.GetBool(ovEditRight) ? ES_RIGHT : Alignments[m_host.Look().alignment & 3];
    if (m_host.IsLocked()) style |= ES_READONLY;
    if (!IsMultiLine()) return style | ES_AUTOHSCROLL | (options.GetBool(ovEditPassword) ? ES_PASSWORD : 0);
    style |= ES_MULTILINE | ES_WANTRETURN | ES_AUTOVSCROLL;
    if (options.GetBool(ovMemoVScrollBar)) style |= WS_VSCROLL;
    if (options.GetBool(ovMemoHScrollBar)) style |= WS_HSCROLL | ES_AUTOHSCROLL;
    return style;
}

bool CTextField::Open(HWND frame, const RECT& place, const VARIANT& value) {
    const DWORD reading = m_host.LookOfList().settings.rightToLeft && HoldsSentences() ? WS_EX_RTLREADING : 0;
    if (!Create(Kind(), frame, place, Style(), reading, 1)) return false;
    const HWND window = GetWindow();
    SendMessageW(window, WM_SETFONT, reinterpret_cast<WPARAM>(m_host.Look().font), FALSE);
    const CEditorOptions& options = m_host.Settings().options;
    constexpr long NoLimit = 0x7FFFFFFE;  // the system would set one of its own
    const long limit = options.GetLong(ovEditLimitText);
    SendMessageW(window, EM_LIMITTEXT, limit > 0 ? limit : NoLimit, 0);
    if (options.GetBool(ovEditPassword)) {
        SendMessageW(window, EM_SETPASSWORDCHAR, options.GetCharacter(ovEditPasswordChar), 0);
    }
    Write(ShownText(value));
    Move(place);
    SelectAtFirst();
    return true;
}

void CTextField::Write(const std::wstring& text) {
    DefaultProcessing(WM_SETTEXT, 0, reinterpret_cast<LPARAM>(text.c_str()));
}

std::wstring CTextField::ShownText(const VARIANT& value) { return VariantToText(value); }

void CTextField::SelectAtFirst() {
    const CEditorOptions& options = m_host.Settings().options;
    const long start = options.GetLong(ovEditSelStart), length = options.GetLong(ovEditSelLength);
    m_isUntouched = true;
    if (start < 0) {
        SendMessageW(GetWindow(), EM_SETSEL, 0, -1);
    } else {
        SendMessageW(GetWindow(), EM_SETSEL, start, length < 0 ? -1 : start + length);
    }
}

long CTextField::LineHeight() const {
    const CScreenContext dc;
    const CSelectObject selected(dc, m_host.Look().font);
    TEXTMETRICW metrics = {};
    GetTextMetricsW(dc, &metrics);
    return metrics.tmHeight;
}

long CTextField::TextHeight() const {
    const long line = LineHeight();
    if (!IsMultiLine()) return line;
    const long bar = m_host.Settings().options.GetBool(ovMemoHScrollBar) ? GetSystemMetrics(SM_CYHSCROLL) : 0;
    return static_cast<long>(SendMessageW(GetWindow(), EM_GETLINECOUNT, 0, 0)) * line + bar;
}

// Buttons stand in the padding of the column, too.
void CTextField::Move(const RECT& room) {
    const EditorLook& look = m_host.Look();
    RECT frame, place = room;
    GetClientRect(GetParent(GetWindow()), &frame);
    const auto missing = [](long padding, long free) {
        return std::max(padding - std::max(free - TextMargin, 0L), 0L);
    };
    place.left += missing(look.leftPadding, room.left - frame.left);
    place.right -= missing(look.rightPadding, frame.right - room.right);
    const long text = TextHeight(), top = look.FindTop(place, text);
    const long height = IsMultiLine() ? place.bottom - top : std::min<long>(text, Height(place));
    MoveWindow(GetWindow(), place.left, top, std::max(Width(place), 0), std::max(height, 0L), TRUE);
}

long CTextField::HeightFor(long cellHeight) const {
    if (!IsMultiLine() || !GetWindow() || !m_host.Settings().options.GetBool(ovMemoAutoSize)) return cellHeight;
    return std::max(cellHeight, TextHeight() + 2 * TextMargin);
}

std::wstring CTextField::GetText() const {
    std::wstring text(GetWindowTextLengthW(GetWindow()), L'\0');
    text.resize(GetWindowTextW(GetWindow(), text.data(), static_cast<int>(text.size() + 1)));
    return text;
}

CTextField::Selection CTextField::GetSelection() const {
    Selection selection;
    SendMessageW(GetWindow(), EM_GETSEL, reinterpret_cast<WPARAM>(&selection.start),
                 reinterpret_cast<LPARAM>(&selection.end));
    return selection;
}

CTextField::Selection CTextField::Reach() const { return {0, static_cast<DWORD>(GetText().size())}; }

void CTextField::Replace(std::wstring_view text) {
    SendMessageW(GetWindow(), EM_SETSEL, 0, -1);
    Insert(text);
}

// The limit is for typing: what is stored or chosen stays whole.
void CTextField::SetValue(const VARIANT& value) {
    const std::wstring text = VariantToText(value);
    SetWindowTextW(GetWindow(), text.c_str());
    SendMessageW(GetWindow(), EM_SETSEL, text.size(), text.size());
}

void CTextField::Insert(std::wstring_view text) {
    if (m_host.IsLocked() || !Accepts(text)) return;
    SendMessageW(GetWindow(), EM_REPLACESEL, TRUE, reinterpret_cast<LPARAM>(std::wstring(text).c_str()));
}

bool CTextField::Accepts(std::wstring_view typed) const {
    const CEditorSettings& settings = m_host.Settings();
    if (settings.numeric == ovAllChars) return true;
    std::wstring text = GetText();
    const Selection selection = GetSelection();
    text.replace(selection.start, selection.end - selection.start, typed);
    return MayBeNumber(text, settings.numeric, settings.options.GetCharacter(ovEditDecimalSymbol));
}

// An emoji is two characters: both or none.
bool CTextField::HasRoomFor(wchar_t character) const {
    const std::wstring text = GetText();
    const Selection selection = GetSelection();
    if (IS_LOW_SURROGATE(character)) return selection.start > 0 && IS_HIGH_SURROGATE(text[selection.start - 1]);
    const size_t limit = std::max(m_host.Settings().options.GetLong(ovEditLimitText), 0L);
    const size_t left = text.size() - (selection.end - selection.start);
    return !IS_HIGH_SURROGATE(character) || limit == 0 || left + 2 <= limit;
}

bool CTextField::IsOverwriting() const { return m_host.Settings().options.GetBool(ovEditOverType); }

bool CTextField::ToggleOverwriting() {
    if (!m_host.Settings().options.GetBool(ovEditAllowOverType)) return false;
    m_host.KeepOption(ovEditOverType, CVariant(!IsOverwriting()));
    return true;
}

// The next character takes the place of this one.
void CTextField::SelectToOverwrite() {
    const Selection selection = GetSelection();
    const std::wstring text = GetText();
    if (selection.start != selection.end || selection.start >= text.size() || text[selection.start] == L'\r') return;
    SendMessageW(GetWindow(), EM_SETSEL, selection.start, LetterEnd(text, selection.start));
}

// The system's field would take one character of an emoji, and leave the others.
void CTextField::SelectToErase(bool before) {
    const Selection selection = GetSelection();
    const std::wstring text = GetText();
    const size_t end = selection.start + !before;
    if (selection.start != selection.end || end == 0 || end > text.size()) return;
    const size_t start = LetterStart(text, end), behind = LetterEnd(text, start);
    if (behind - start > 1) SendMessageW(GetWindow(), EM_SETSEL, start, behind);
}

void CTextField::ShowCaret() {
    const HWND window = GetWindow();
    if (!window || GetFocus() != window || !IsOverwriting()) return;
    const CScreenContext dc;
    const CSelectObject selected(dc, m_host.Look().font);
    const std::wstring text = GetText();
    const DWORD at = GetSelection().start;
    SIZE size = {};
    const std::wstring letter = at < text.size() ? text.substr(at, LetterEnd(text, at) - at) : L"0";
    GetTextExtentPoint32W(dc, letter.c_str(), static_cast<int>(letter.size()), &size);
    CreateCaret(window, nullptr, size.cx, size.cy);
    ::ShowCaret(window);
}

bool CTextField::Leaves(WPARAM key, LPARAM data) const {
    constexpr LPARAM WasDown = 1 << 30;
    const HWND window = GetWindow();
    const Selection selection = GetSelection(), reach = Reach();
    const auto length = static_cast<DWORD>(GetText().size());
    const LRESULT line = SendMessageW(window, EM_LINEFROMCHAR, static_cast<WPARAM>(-1), 0);
    return LeavesField({.key = key,
                        .shift = GetKeyState(VK_SHIFT) < 0,
                        .isHeld = (data & WasDown) != 0,
                        .selectionStart = selection.start <= reach.start ? 0 : selection.start,
                        .selectionEnd = selection.end >= reach.end ? length : selection.end,
                        .length = length,
                        .isMultiLine = IsMultiLine(),
                        .isFirstLine = line == 0,
                        .isLastLine = line + 1 >= SendMessageW(window, EM_GETLINECOUNT, 0, 0)},
                       m_host.Settings().options);
}

bool CTextField::OnKeyDown(WPARAM key) {
    const HWND window = GetWindow();
    const bool ctrl = GetKeyState(VK_CONTROL) < 0, alt = GetKeyState(VK_MENU) < 0;
    switch (key) {
        case VK_RETURN:
            if (IsMultiLine() && !ctrl) return false;
            m_host.End(false);
            return true;
        case VK_ESCAPE:
            m_host.End(true);
            return true;
        case VK_F2: {
            const Selection selection = GetSelection();
            const bool isAll = selection.start == 0 && selection.end == GetText().size();
            SendMessageW(window, EM_SETSEL, isAll ? selection.end : 0, isAll ? selection.end : -1);
            return true;
        }
        case VK_INSERT:
            if (ctrl || GetKeyState(VK_SHIFT) < 0 || !ToggleOverwriting()) return false;
            if (!IsOverwriting()) {
                CreateCaret(window, nullptr, 0, LineHeight());
                ::ShowCaret(window);
            }
            return true;
        case 'A':
            if (!ctrl || alt) return false;
            SendMessageW(window, EM_SETSEL, 0, -1);
            return true;
    }
    return false;
}

void CTextField::Type(wchar_t character) {
    const CWindowWatch window(*this);
    if (OnChar(character)) return;
    DefaultProcessing(WM_CHAR, character, 1);
    if (!window.IsGone()) ShowCaret();
}

bool CTextField::OnChar(wchar_t character) {
    // What these keys do was done as they went down; the system's field would beep.
    const bool isLine = character == L'\r' || character == L'\n';
    const bool isCommand = character == VK_ESCAPE || character == VK_TAB || character == 1;
    if (isCommand || (isLine && !IsMultiLine())) return true;
    // Who presses Enter as in other cells doesn't want a line in place of the whole text.
    if (std::exchange(m_isUntouched, false) && isLine) {
        const size_t end = GetText().size();
        SendMessageW(GetWindow(), EM_SETSEL, end, end);
    }
    if (character == VK_BACK && !m_host.IsLocked()) SelectToErase(true);
    if (character < L' ' || m_host.IsLocked()) return false;
    const Selection before = GetSelection();
    if (IsOverwriting() && AddsLetter(GetText().substr(0, before.start), character)) SelectToOverwrite();
    if (HasRoomFor(character) && Accepts({&character, 1})) return false;
    SendMessageW(GetWindow(), EM_SETSEL, before.start, before.end);
    MessageBeep(MB_OK);
    return true;
}

std::optional<LRESULT> CTextField::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    const ComPtr<IUnknown> holder = m_host.Keep();
    PROTECTDELETEDOBJECT protect;
    switch (message) {
        case WM_GETDLGCODE:
            return DLGC_WANTALLKEYS | DLGC_WANTARROWS | DLGC_WANTCHARS | DLGC_HASSETSEL;
        case WM_KEYDOWN: {
            const CWindowWatch window(*this);
            const WPARAM key = m_host.TellKey(message, wParam);
            if (!key || window.IsGone()) return 0;
            m_isUntouched &= key == VK_RETURN || key == VK_SHIFT || key == VK_CONTROL;
            if (!m_host.IsWanted(key) && Leaves(key, lParam)) {
                m_host.PassToList(message, key, lParam);
                return 0;
            }
            if (m_host.GiveKey(message, key, lParam) || OnKeyDown(key)) return 0;
            if (key == VK_DELETE && !m_host.IsLocked()) SelectToErase(false);
            const LRESULT result = DefaultProcessing(message, key, lParam);
            if (!window.IsGone()) ShowCaret();
            return result;
        }
        case WM_CHAR: {
            const CWindowWatch window(*this);
            const WPARAM character = m_host.TellKey(message, wParam);
            if (character && !window.IsGone()) Type(static_cast<wchar_t>(character));
            return 0;
        }
        case WM_MOUSEWHEEL:
            if (m_host.GiveKey(message, wParam, lParam)) return 0;
            if (IsMultiLine()) return std::nullopt;
            m_host.PassToList(message, wParam, lParam);
            return 0;
        case WM_KEYUP:
        case WM_SYSKEYDOWN:
        case WM_SYSKEYUP:
            m_host.TellKey(message, wParam);
            return std::nullopt;
        case WM_PASTE:
            if (m_host.Settings().numeric == ovAllChars || m_host.IsLocked()) return std::nullopt;
            if (const std::wstring text = TrimCopied(ClipboardText(GetWindow())); !text.empty() && Accepts(text)) {
                Insert(text);
            } else {
                MessageBeep(MB_OK);
            }
            return 0;
        case WM_SETFONT: {
            const LRESULT result = DefaultProcessing(message, wParam, lParam);
            SendMessageW(GetWindow(), EM_SETMARGINS, EC_LEFTMARGIN | EC_RIGHTMARGIN, 0);  // the system gives it some
            return result;
        }
        case WM_CONTEXTMENU:
            if (m_host.Settings().options.GetBool(ovEditAllowContextMenu)) return std::nullopt;
            return 0;
        case WM_LBUTTONDOWN:
            m_isUntouched = false;
            break;
        case WM_SETFOCUS:
        case WM_LBUTTONUP: {
            const LRESULT result = DefaultProcessing(message, wParam, lParam);
            const Selection selection = GetSelection();
            // As after a click on the closed cell.
            const bool isClick = message == WM_LBUTTONUP && selection.start == selection.end;
            if (isClick && m_host.IsFirstPress()) SelectAtFirst();
            ShowCaret();
            return result;
        }
        case WM_KILLFOCUS: {
            const LRESULT result = DefaultProcessing(message, wParam, lParam);
            m_host.OnFocusLost(GetWindow(), reinterpret_cast<HWND>(wParam));
            return result;
        }
    }
    return std::nullopt;
}

std::wstring LinkToOpen(std::wstring_view text) {
    text = TrimBlanks(text);
    const auto startsWith = [&](std::wstring_view start) {
        return EqualsIgnoringCase(text.substr(0, start.size()), start);
    };
    if (startsWith(L"www.")) return L"http://" + std::wstring(text);
    for (const std::wstring_view known : {L"http://", L"https://", L"ftp://", L"mailto:"}) {
        if (startsWith(known)) return std::wstring(text);
    }
    return {};
}

// What is typed goes on behind the address.
void CLinkField::SelectAtFirst() {
    const size_t end = GetText().size();
    SendMessageW(GetWindow(), EM_SETSEL, end, end);
}

std::optional<LRESULT> CLinkField::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
        case WM_SETCURSOR:
            SetCursor(GetSharedCursor(SharedCursor::Hand));
            return TRUE;
        case WM_LBUTTONDOWN:
            if (const std::wstring link = LinkToOpen(GetText()); !link.empty()) {
                ShellExecuteW(GetAncestor(GetWindow(), GA_ROOT), L"open", link.c_str(), nullptr, nullptr, SW_SHOW);
            }
            return 0;
    }
    return CTextField::ProcessWindowMessage(message, wParam, lParam);
}
