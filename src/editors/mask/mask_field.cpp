#include "editors/mask/mask_field.h"

#include <algorithm>
#include <string>
#include <vector>

#include "listwindow/list_tooltip.h"
#include "listwindow/window_look.h"
#include "model/editor/editor_settings.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/gdi.h"

namespace {

constexpr wchar_t DefaultMaskChar = L'_';

wchar_t MaskCharOf(const CEditorSettings& settings) {
    constexpr UINT WesternEurope = 1252;  // settings keep one byte
    wchar_t character = 0;
    MultiByteToWideChar(WesternEurope, 0, &settings.maskChar, 1, &character, 1);
    return character ? character : DefaultMaskChar;
}

// Bitmap fonts have no bullet.
wchar_t PasswordChar(wchar_t wanted, HFONT font) {
    constexpr wchar_t Bullet = L'\x2022';
    if (wanted != Bullet) return wanted;
    const CScreenContext dc;
    const CSelectObject selected(dc, font);
    TEXTMETRICW metrics = {};
    GetTextMetricsW(dc, &metrics);
    return metrics.tmPitchAndFamily & TMPF_TRUETYPE ? Bullet : L'*';
}

void ReplaceAll(std::wstring& text, std::wstring_view name, const std::wstring& value) {
    for (size_t at = 0; (at = text.find(name, at)) != text.npos; at += value.size())
        text.replace(at, name.size(), value);
}

std::vector<long> NumbersIn(std::wstring_view text) {
    constexpr long Most = 100'000;  // no part of a date is as large
    std::vector<long> numbers;
    bool goesOn = false;
    for (const wchar_t character : text) {
        const bool isDigit = character >= L'0' && character <= L'9';
        if (isDigit && !goesOn) numbers.push_back(0);
        if (isDigit) numbers.back() = std::min(numbers.back() * 10 + (character - L'0'), Most);
        goesOn = isDigit;
    }
    return numbers;
}

// The numbers in the text are those of the date that the user's country reads in it: nothing was guessed.
bool IsDateAsWritten(std::wstring_view text) {
    const std::optional<DATE> date = VariantToDate(CVariant(text));
    return date && NumbersIn(text) == NumbersIn(VariantToText(CVariant::Date(*date)));
}

}  // namespace

CMaskField::CMaskField(IEditorHost& host)
    : CMaskField(host, ReadMask(host.Settings().mask, MaskCharOf(host.Settings()))) {}

CMaskField::CMaskField(IEditorHost& host, MaskedText mask)
    : CTextField(host), m_mask(std::move(mask)), m_captions(&host.LookOfList().captions) {
    m_tip.Look().captionMaker = &m_captions;
    if (Options().overwrites) SetOverwriting(*Options().overwrites);
}

DWORD CMaskField::Style() const {
    DWORD style = CTextField::Style();
    if (Options().isRight) style = (style & ~ES_CENTER) | ES_RIGHT;
    if (Options().isReadOnly) style |= ES_READONLY;
    if (Options().password) style |= ES_PASSWORD;
    return style;
}

std::wstring CMaskField::ShownText(const VARIANT& value) {
    if (!HasMask()) return CTextField::ShownText(value);
    Text().SetValue(value, Options().mode);
    return Text().GetShown();
}

bool CMaskField::Open(HWND frame, const RECT& place, const VARIANT& value) {
    if (!CTextField::Open(frame, place, value)) return false;
    m_shown = GetText();
    m_tip.Create(GetWindow());
    if (Options().password) {
        SendMessageW(GetWindow(), EM_SETPASSWORDCHAR, PasswordChar(*Options().password, Host().Look().font), 0);
    }
    return true;
}

CVariant CMaskField::GetValue() const {
    if (!HasMask()) return CTextField::GetValue();
    if (Options().isEmptyValid && Text().IsEmpty()) return CVariant(L"");
    return CVariant(Text().GetValue(Options().mode));
}

void CMaskField::SetValue(const VARIANT& value) {
    if (!HasMask()) return CTextField::SetValue(value);
    const size_t end = ShownText(value).size();
    Show({end, end});
}

void CMaskField::SelectAtFirst() {
    if (!HasMask()) return CTextField::SelectAtFirst();
    switch (Options().select) {
        case 1:
            return Select({0, Text().GetShown().size()});
        case 2:
        case 4:
            return Select(Text().FindEmpty(Options().select == 4));
        case 3:
        case 5: {
            const size_t start = Text().FindEmpty(Options().select == 5).start;
            return Select({start, start});
        }
    }
    CTextField::SelectAtFirst();
}

CTextField::Selection CMaskField::Reach() const {
    if (!HasMask()) return CTextField::Reach();
    const size_t length = Text().GetShown().size();
    return {static_cast<DWORD>(Text().NearestBehind(0)), static_cast<DWORD>(Text().NearestBehind(length))};
}

bool CMaskField::MayToggleOverwriting() const {
    return Options().overwrites ? Options().togglesOverwriting : CTextField::MayToggleOverwriting();
}

TextSpan CMaskField::Selected() const {
    const Selection selection = GetSelection();
    return {selection.start, selection.end};
}

void CMaskField::Select(TextSpan selection) { SendMessageW(GetWindow(), EM_SETSEL, selection.start, selection.end); }

void CMaskField::Show(TextSpan selection) {
    m_tip.Hide();
    const CWindowWatch window(*this);
    if (const std::wstring shown = Text().GetShown(); shown != m_shown) {
        m_shown = shown;
        DefaultProcessing(WM_SETTEXT, 0, reinterpret_cast<LPARAM>(shown.c_str()));
    }
    if (window.IsGone()) return;
    Select(selection);
    ShowCaret();
}

void CMaskField::ShowTip(std::wstring text, long left) {
    constexpr long Distance = 2;
    if (Options().beeps) MessageBeep(MB_OK);
    if (text.empty() || text == L" ") return;
    ReplaceAll(text, L"<%mask%>", AsMarkup(m_mask.mask));
    ReplaceAll(text, L"<%text%>", AsMarkup(Text().GetShown()));
    ReplaceAll(text, L"<%value%>", AsMarkup(Text().GetValue(TextMode::WithLiterals)));
    RECT client;
    GetClientRect(GetWindow(), &client);
    POINT place = {left, client.bottom + Distance};
    ClientToScreen(GetWindow(), &place);
    m_tip.ShowNow({.content = {.caption = std::move(text)}, .position = place});
}

void CMaskField::Type(std::wstring_view characters) {
    TextSpan selection = Selected();
    bool isRefused = false;
    for (const wchar_t character : characters) {
        isRefused |= Text().Type(selection, character, IsOverwriting()) == Typing::Refused;
    }
    const CWindowWatch window(*this);
    Show(selection);
    if (!isRefused || window.IsGone()) return;
    POINT caret = {};
    GetCaretPos(&caret);
    ShowTip(Options().warning, caret.x);
}

void CMaskField::Insert(std::wstring_view text) {
    if (!HasMask()) return CTextField::Insert(text);
    if (!IsReadOnly()) Type(text);
}

bool CMaskField::OnChar(wchar_t character) {
    constexpr wchar_t Backspace = 8, CtrlBackspace = 0x7F;
    const bool isErasing = character == Backspace || character == CtrlBackspace;
    if (!HasMask() || IsReadOnly() || (character < L' ' && !isErasing)) return CTextField::OnChar(character);
    if (isErasing) {
        TextSpan selection = Selected();
        Text().Backspace(selection, IsOverwriting());
        Show(selection);
    } else {
        Type({&character, 1});
    }
    return true;
}

// The system's field would change the text by these keys without a message.
bool CMaskField::OnKeyDown(WPARAM key) {
    if (!HasMask()) return CTextField::OnKeyDown(key);
    const bool shift = GetKeyState(VK_SHIFT) < 0, ctrl = GetKeyState(VK_CONTROL) < 0;
    switch (key) {
        case VK_DELETE: {
            TextSpan selection = Selected();
            if (IsReadOnly()) return true;
            if (shift && !selection.IsEmpty()) {
                Cut();
            } else {
                Text().Delete(selection, IsOverwriting());
                Show(selection);
            }
            return true;
        }
        case VK_INSERT:
            if (!shift || ctrl) break;
            SendMessageW(GetWindow(), WM_PASTE, 0, 0);
            return true;
        case VK_LEFT:
        case VK_RIGHT: {
            if (shift) break;
            DefaultProcessing(WM_KEYDOWN, key, 0);
            const size_t caret = Selected().start;
            const size_t nearest = key == VK_LEFT ? Text().NearestBefore(caret) : Text().NearestBehind(caret);
            Show({nearest, nearest});
            return true;
        }
    }
    return CTextField::OnKeyDown(key);
}

void CMaskField::Cut() {
    TextSpan selection = Selected();
    const bool isSecret = GetWindowLongPtrW(GetWindow(), GWL_STYLE) & ES_PASSWORD;
    if (IsReadOnly() || selection.IsEmpty() || isSecret) return;
    SendMessageW(GetWindow(), WM_COPY, 0, 0);
    Text().Delete(selection, IsOverwriting());
    Show(selection);
}

size_t CMaskField::CopyValue(wchar_t* text, size_t size) const {
    if (size == 0) return 0;
    const size_t length = Text().GetValue(Options().mode).copy(text, size - 1);
    text[length] = 0;
    return length;
}

std::optional<LRESULT> CMaskField::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    if (message == WM_CONTEXTMENU && !Options().hasContextMenu) return 0;
    if (!HasMask()) return CTextField::ProcessWindowMessage(message, wParam, lParam);
    switch (message) {
        case WM_SETTEXT: {
            const auto* text = reinterpret_cast<const wchar_t*>(lParam);
            SetValue(CVariant(text ? text : L""));
            return TRUE;
        }
        case WM_GETTEXT:
            if (Options().mode == TextMode::Shown) break;
            return CopyValue(reinterpret_cast<wchar_t*>(lParam), wParam);
        case WM_GETTEXTLENGTH:
            if (Options().mode == TextMode::Shown) break;
            return Text().GetValue(Options().mode).size();
        case EM_REPLACESEL:
            if (lParam) Type(reinterpret_cast<const wchar_t*>(lParam));
            return 0;
        case WM_PASTE:
            if (const std::wstring text = ClipboardText(GetWindow()); !text.empty() && !IsReadOnly()) {
                TextSpan selection = Selected();
                Text().Paste(selection, text);
                Show(selection);
            }
            return 0;
        case WM_CUT:
            Cut();
            return 0;
        case WM_CLEAR:
            if (TextSpan selection = Selected(); !selection.IsEmpty() && !IsReadOnly()) {
                Text().Delete(selection, IsOverwriting());
                Show(selection);
            }
            return 0;
        case WM_LBUTTONDBLCLK:
            Select(GetKeyState(VK_CONTROL) < 0 ? TextSpan{0, Text().GetShown().size()}
                                               : Text().RunAt(Selected().start));
            return 0;
        case WM_KILLFOCUS:
            m_tip.Hide();
            break;
    }
    return CTextField::ProcessWindowMessage(message, wParam, lParam);
}

bool CMaskField::IsValid() const {
    if (Options().isEmptyValid && Text().IsEmpty()) return true;
    return Text().IsComplete() && (!Options().mustBeDate || IsDateAsWritten(Text().GetValue(TextMode::WithLiterals)));
}

// A mask with a text for invalid values doesn't let them into the cell.
bool CMaskField::MayStore() {
    if (!HasMask() || Options().invalid.empty() || IsValid()) return true;
    ShowTip(Options().invalid, 0);
    return false;
}
