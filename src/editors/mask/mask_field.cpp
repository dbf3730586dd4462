/*
 * A text field whose real content is a masked text in m_mask; the window only displays it. Keys,
 * pastes and messages change that text first, and Show then writes it to the window and places the
 * caret. GetValue reads it back as a text, number or date, and MayStore can refuse to store it.
 * m_before keeps the date the cell held, m_withoutPlace what was typed but found no place, and
 * m_typedTo where typing may go on. Without a mask, the base class does the work.
 */
#include "editors/mask/mask_field.h"

#include <richedit.h>

#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "appearance/caption/as_markup.h"
#include "editors/mask/rich_text.h"
#include "listwindow/list_tooltip.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/editor/editor_settings.h"
#include "model/editor/mask/mask_date.h"
#include "model/editor/mask/number_entry.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/gdi.h"
#include "platform/flag_scope.h"
#include "platform/replace_text.h"

namespace {

constexpr wchar_t DefaultMaskChar = L'_';
constexpr long TipDistance = 2;

wchar_t MaskCharOf(const CEditorSettings& settings) {
    constexpr UINT WesternEurope = 1252;  // settings keep one byte
    wchar_t character = 0;
    MultiByteToWideChar(WesternEurope, 0, &settings.maskChar, 1, &character, 1);
    // A zero byte converts to zero, and a failed conversion leaves the zero from above, so both
    // end at the default.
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

}  // namespace

CMaskField::CMaskField(IEditorHost& host)
    : CMaskField(host, MakeMaskedText(host.Settings().Mask(), MaskCharOf(host.Settings()))) {}

CMaskField::CMaskField(IEditorHost& host, MaskedText mask) : CTextField(host), m_mask(std::move(mask)) {
    // Stays empty when the mask doesn't settle it; then the base class decides and toggles.
    m_overwrites = Options().overwrites;
}

const CWindowClass& CMaskField::Kind() const {
    if (IsRich()) return RichFieldClass();
    static const CWindowClass field({.name = L"Kimbaret.MaskEdit", .cursor = IDC_IBEAM, .basedOn = L"EDIT"});
    return field;
}

DWORD CMaskField::Style() const {
    DWORD style = CTextField::Style();
    // Right and centre alignment exclude each other, so the bit for the centre has to go before
    // the other is set.
    if (Options().isRight) style = (style & ~ES_CENTER) | ES_RIGHT;
    if (Options().isReadOnly) style |= ES_READONLY;
    if (Options().password && !IsMultiLine()) style |= ES_PASSWORD;
    if (IsRich()) style |= ES_NOOLEDRAGDROP;  // what is dropped would bypass the mask
    return style;
}

// Also loads the value into the mask and resets what was left from typing, so calling it replaces
// the content. Any value but a date sets m_before to 0, which the other methods take as no earlier
// date.
std::wstring CMaskField::ShownText(const VARIANT& value) {
    if (!HasMask()) return CTextField::ShownText(value);
    m_withoutPlace.clear();
    m_before = value.vt == VT_DATE ? value.date : 0;
    if (value.vt == VT_DATE) {
        FillWithDate(Text(), value.date, value.date, Options().leading);
    } else {
        Text().SetValue(value, Options().mode);
    }
    m_hidesPlaces = Options().hidesEmpty && Text().IsEmpty();
    return GetText();
}

std::wstring CMaskField::GetText() const {
    if (!HasMask()) return CTextField::GetText();
    return m_hidesPlaces ? std::wstring() : Text().GetShown();
}

void CMaskField::Write(const std::wstring& text) {
    if (!IsRich()) return CTextField::Write(text);
    // While this is set, ProcessWindowMessage leaves messages to the system. Otherwise a text set
    // here would be taken for a new value and go through the mask again.
    const CFlagScope writing(m_isWriting);
    const bool isMarked = !text.empty() && !IsReadOnly() && !Text().IsComplete();
    WriteRichText(GetWindow(), {.text = text,
                                .colour = Host().Look().text,
                                .marked = isMarked ? Text().FindPlaces() : std::vector<TextSpan>(),
                                .markColour = GetSysColor(COLOR_GRAYTEXT)});
}

bool CMaskField::Open(HWND frame, const RECT& place, const VARIANT& value) {
    // GetValue can return m_first, so it is filled before the window opens. Afterwards it becomes
    // what the mask makes of the value, which is then the answer when typed input is dropped.
    m_first = CVariant(value);
    m_wasEmpty = VariantToText(value).empty();
    if (!CTextField::Open(frame, place, value)) return false;
    m_first = GetValue();
    m_shown = GetText();
    m_tip.Look() = Host().List().ToolTip().Window().Look();
    m_tip.Create(GetWindow());
    if (IsRich()) SendMessageW(GetWindow(), EM_SETBKGNDCOLOR, 0, Host().Look().back);
    if (Options().password) {
        // Sent once the window exists, as the style alone would leave the choice of the character
        // to the system.
        SendMessageW(GetWindow(), EM_SETPASSWORDCHAR, PasswordChar(*Options().password, Host().Look().font), 0);
    }
    return true;
}

void CMaskField::Move(const RECT& place) {
    const long inset = IsRich() ? 1 : 0;  // which the system's field keeps at its sides
    // A place from 10 to 60 becomes 9 to 61 for the rich field, so that its text starts where that
    // of the plain field would.
    CTextField::Move({place.left - inset, place.top, place.right + inset, place.bottom});
}

// What is shown, as a text; as a number or date where the user's country would read another one in that. A date stays
// one, and one that is typed into an empty cell becomes one; the time alone is rather read as it was typed.
CVariant CMaskField::GetValue() const {
    if (!HasMask()) return CTextField::GetValue();
    if (Options().isEmptyValid && Text().IsEmpty()) return CVariant(L"");
    const CVariant value(Text().GetValue(Options().mode));
    const auto number = Text().GetNumber();
    // A mask may write 1.5 where the country has a decimal comma; read there, the text would give
    // another number or none, so the number itself is returned.
    if (number && ReadLocalNumber(VariantToText(value)) != number) return CVariant(*number);
    const auto date = Options().mustBeDate || m_before != 0 ? ReadMasked() : std::nullopt;
    // The qualified call passes by overrides; one that asks for the value would come back here
    // without end.
    if (!date) return CMaskField::DropsTyped() ? m_first : value;  // a slider asks for the value to answer that
    // The whole part of a date counts days. Typed into an empty cell, 45000.75 becomes a date,
    // while 0.75 is only a time and goes on to be tried as a text.
    if (m_before != 0 || (m_wasEmpty && std::trunc(*date) != 0)) return CVariant::Date(*date);
    const auto whole = Text().Copy();
    FillWithDate(*whole, *date, m_before, Options().leading);
    const bool isRight = VariantToDate(CVariant(whole->GetValue(TextMode::WithLiterals))) == date;
    // The date is written into a copy and read back as the country does. If 03/04 was meant as the
    // 4th of March but reads as the 3rd of April, the date is returned in place of the text.
    return isRight ? CVariant(whole->GetValue(Options().mode)) : CVariant::Date(*date);
}

std::optional<DATE> CMaskField::ReadMasked() const {
    // Characters that found no place mean that the mask doesn't show all that was typed, so what
    // it shows isn't taken for the date.
    return m_withoutPlace.empty() ? ReadDate(Text(), m_before) : std::nullopt;
}

// Holds for a date mask that has no text for invalid values: GetValue then falls back to m_first.
// With such a text, MayStore keeps the editor from storing instead.
bool CMaskField::DropsTyped() const {
    return HasMask() && Options().mustBeDate && Options().invalid.empty() && !IsValid();
}

bool CMaskField::TakeDate(DATE date) {
    // Filled into a copy, so a date that leaves the mask empty changes nothing and is reported as
    // false.
    auto text = Text().Copy();
    FillWithDate(*text, date, m_before, Options().leading);
    if (text->IsEmpty()) return false;
    m_mask.text = std::move(text);
    return true;
}

void CMaskField::SetValue(const VARIANT& value) {
    if (!HasMask()) return CTextField::SetValue(value);
    m_typedTo.reset();
    // Called as much for loading the value as for its length, which puts the caret at the end.
    const size_t end = ShownText(value).size();
    Show({end, end});
}

void CMaskField::SelectAtFirst() {
    if (!HasMask()) return CTextField::SelectAtFirst();
    // 1 selects everything, 2 and 4 select an empty place, and 3 and 5 only put the caret at its
    // start. Other values are left to the base class.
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

bool CMaskField::ToggleOverwriting() {
    if (!m_overwrites) return CTextField::ToggleOverwriting();
    if (Options().togglesOverwriting) m_overwrites = !*m_overwrites;
    return Options().togglesOverwriting;
}

TextSpan CMaskField::Selected() const {
    const Selection selection = GetSelection();
    return {selection.start, selection.end};
}

void CMaskField::Select(TextSpan selection) { SendMessageW(GetWindow(), EM_SETSEL, selection.start, selection.end); }

void CMaskField::Show(TextSpan selection) {
    m_tip.Hide();
    // Writing notifies the parent, whose handlers may destroy this window, so it is checked before
    // the caret is touched.
    const CWindowWatch window(*this);
    if (const std::wstring shown = GetText(); shown != m_shown) {
        // Remembered before writing, so that a call from within the notification finds no
        // difference and doesn't write again.
        m_shown = shown;
        Write(shown);
        // Of a text that is set, the system's fields tell only when they have a single line.
        if (IsMultiLine() || IsRich()) {
            const HWND field = GetWindow();
            SendMessageW(GetParent(field), WM_COMMAND, MAKEWPARAM(0, EN_CHANGE), reinterpret_cast<LPARAM>(field));
        }
    }
    if (window.IsGone()) return;
    Select(selection);
    ShowCaret();
}

// For changes other than typing: they end a run of typed characters and make leftovers without a
// place meaningless. Typing itself calls Show, since it has to keep both.
void CMaskField::ShowChanged(TextSpan selection) {
    m_typedTo.reset();
    m_withoutPlace.clear();
    m_hidesPlaces = Options().hidesEmpty && Text().IsEmpty();
    Show(selection);
}

void CMaskField::ShowTip(std::wstring text, POINT place) {
    // Comes before the text is looked at, so a mask without a warning can still beep.
    if (Options().beeps || TakesDate()) MessageBeep(MB_OK);
    if (text.empty() || text == L" ") return;
    text = ReplaceAll(text, L"<%mask%>", AsMarkup(m_mask.mask));
    text = ReplaceAll(text, L"<%text%>", AsMarkup(Text().GetShown()));
    text = ReplaceAll(text, L"<%value%>", AsMarkup(Text().GetValue(TextMode::WithLiterals)));
    ClientToScreen(GetWindow(), &place);
    m_tip.ShowNow({.content = {.caption = std::move(text)}, .position = place});
}

// Another separator of days leads on too, where it can't mean another order. Years may be typed with all their digits.
Typing CMaskField::TypeInDate(TextSpan& selection, wchar_t character) {
    constexpr std::wstring_view Separators = L"/-.";
    const auto isSeparator = [&](wchar_t of) { return Separators.find(of) != Separators.npos; };
    const std::wstring shown = Text().GetShown();
    const size_t end = Text().RunAt(selection.start).end;
    // With the caret in the month of 04/__/____, a typed - stands for the / that ends this run,
    // and is passed to the mask as that.
    const bool leadsOn = end < shown.size() && isSeparator(character) && isSeparator(shown[end]);
    if (leadsOn && HasOrderOfCountry(Text())) {
        return Text().Type(selection, shown[end], IsOverwriting());
    }
    if (IsCharAlphaW(character)) return Typing::Refused;
    // Collected until the date can be read with it. Behind a finished 03/04/20, the digits 2 and 4
    // gather as 24, for the year 2024. A character typed elsewhere is kept as a question mark, so
    // that it still counts as left over. Until a date results, each such key is refused.
    m_withoutPlace += selection.start == shown.size() ? character : L'?';
    const auto date = ReadDate(Text(), m_before, m_withoutPlace);
    if (!date || !TakeDate(*date)) return Typing::Refused;
    m_withoutPlace.clear();
    selection.start = selection.end = Text().GetShown().size();
    return Typing::Stored;
}

bool CMaskField::TypeOne(TextSpan& selection, wchar_t character) {
    if (!selection.IsEmpty()) m_withoutPlace.clear();
    const size_t before = Text().GetShown().size();
    // True when the last character was stored and left the caret here, so the digits before it
    // were just typed.
    const bool goesOn = selection.IsEmpty() && selection.start == m_typedTo;
    const size_t caret = selection.start;
    Typing result = Text().Type(selection, character, IsOverwriting());
    if (result == Typing::Refused && TakesDate()) result = TypeInDate(selection, character);
    // Passed means that the character led past a fixed one, so the number before it is finished
    // and can be padded, as 4/ to 04/.
    if (result == Typing::Passed && PadsNumbers()) {
        if (goesOn && IsOverwriting()) DropRestOfNumber(caret, selection);
        Text().PadNumbers(selection.start, Options().leading);
    }
    m_typedTo = result == Typing::Stored ? std::optional(selection.start) : std::nullopt;
    const size_t limit = std::max(Host().Settings().options.GetLong(ovEditLimitText), 0L);
    // A text that is already longer than the limit may be typed over but not grow: with a limit of
    // 5 and 8 characters shown, 8 are accepted and a ninth is taken back. A limit of 0 or less is
    // none.
    if (limit == 0 || Text().GetShown().size() <= std::max(limit, before)) return result != Typing::Refused;
    Text().Backspace(selection, IsOverwriting());
    return false;
}

// "4/" typed over "03/" is April, not 43.
void CMaskField::DropRestOfNumber(size_t caret, TextSpan& selection) {
    // After 4 is typed over 03/ the mask shows 43/ with the caret at 1, so the rest is the 3 from
    // 1 to 2.
    TextSpan rest = {caret, Text().RunAt(caret).end};
    if (rest.IsEmpty()) return;
    const size_t before = Text().GetShown().size();
    Text().Delete(rest, true);
    // Moves back by as much as the text became shorter, which is nothing where the mask keeps its
    // length.
    selection.start -= before - Text().GetShown().size();
    selection.end = selection.start;
}

// As the mask writes it, or else as the user's country does.
std::optional<DATE> CMaskField::FindPastedDate(const std::wstring& text) const {
    const auto pasted = Text().Copy();
    TextSpan all = {0, pasted->GetShown().size()};
    const auto date = pasted->Paste(all, text) ? ReadDate(*pasted, m_before) : std::nullopt;
    return date ? date : FindDate(text);
}

void CMaskField::Paste(const std::wstring& text) {
    TextSpan selection = Selected();
    // Only a paste that leaves nothing of the old text can be read as a whole date; otherwise it
    // is fitted in at the selection.
    const bool replacesAll = Text().IsEmpty() || (selection.start == 0 && selection.end >= Text().GetShown().size());
    const auto date = TakesDate() && replacesAll ? FindPastedDate(TrimCopied(text)) : std::nullopt;
    bool fits = true;
    if (date && TakeDate(*date)) {
        selection.start = selection.end = Text().GetShown().size();
    } else {
        // Pasted into a copy, so that a text of which nothing fits leaves the old one as it was.
        // If only a part fits, that part is taken.
        auto pasted = Text().Copy();
        fits = pasted->Paste(selection, text);
        if (!fits && pasted->IsEmpty()) return WarnOfTyped();
        if (PadsNumbers()) pasted->PadNumbers(selection.start, Options().leading);
        m_mask.text = std::move(pasted);
    }
    ShowChanged(selection);
    // Set after ShowChanged, which would clear it. It marks that something was left out, so that
    // the remainder isn't read as a date.
    if (!fits) m_withoutPlace = L"?";
}

void CMaskField::Type(std::wstring_view characters) {
    TextSpan selection = Selected();
    bool isRefused = false;
    // A refused character doesn't stop those behind it; one warning follows for them all.
    for (const wchar_t character : characters) isRefused |= !TypeOne(selection, character);
    // From the first typed character on, the places are shown, even if nothing was stored.
    m_hidesPlaces = false;
    const CWindowWatch window(*this);
    Show(selection);
    if (isRefused && !window.IsGone()) WarnOfTyped();
}

void CMaskField::WarnOfTyped() {
    POINT caret = {};
    GetCaretPos(&caret);
    ShowTip(Options().warning, {caret.x, caret.y + LineHeight() + TipDistance});
}

void CMaskField::Insert(std::wstring_view text) {
    if (!HasMask()) return CTextField::Insert(text);
    if (!IsReadOnly()) Type(text);
}

bool CMaskField::OnChar(wchar_t character) {
    constexpr wchar_t Backspace = 8, CtrlBackspace = 0x7F;
    if (!HasMask() || IsReadOnly()) return CTextField::OnChar(character);
    // Both keys do the same here; no whole word is deleted.
    if (character == Backspace || character == CtrlBackspace) {
        TextSpan selection = Selected();
        Text().Backspace(selection, IsOverwriting());
        ShowChanged(selection);
    } else if (character >= L' ') {
        Type({&character, 1});
    } else if (character == VK_RETURN && IsMultiLine()) {
        Type(L"\n");  // leads on to the next line of the mask
    } else {
        return IsRich() ? OnCommand(character) : CTextField::OnChar(character);
    }
    return true;
}

// The system's plain field makes messages of these keys, the rich one acts without any.
bool CMaskField::OnCommand(wchar_t character) {
    constexpr wchar_t CtrlC = 3, CtrlV = 22, CtrlX = 24;
    if (character == CtrlC) SendMessageW(GetWindow(), WM_COPY, 0, 0);
    // Comes back through ProcessWindowMessage, where the text from the clipboard is fitted into
    // the mask.
    if (character == CtrlV) SendMessageW(GetWindow(), WM_PASTE, 0, 0);
    if (character == CtrlX) Cut();
    return true;
}

// The system's field would change the text by these keys without a message.
bool CMaskField::OnKeyDown(WPARAM key) {
    if (!HasMask()) return CTextField::OnKeyDown(key);
    const bool shift = GetKeyState(VK_SHIFT) < 0, ctrl = GetKeyState(VK_CONTROL) < 0;
    switch (key) {
        case VK_DELETE: {
            TextSpan selection = Selected();
            // Handled without effect, so that the system's field doesn't get the key.
            if (IsReadOnly()) return true;
            if (shift && !selection.IsEmpty()) {
                Cut();
            } else {
                Text().Delete(selection, IsOverwriting());
                ShowChanged(selection);
            }
            return true;
        }
        case VK_INSERT:
            // Shift pastes and Ctrl copies; with neither or both, the key goes on to the base
            // class.
            if (shift == ctrl) break;
            SendMessageW(GetWindow(), shift ? WM_PASTE : WM_COPY, 0, 0);
            return true;
        case VK_LEFT:
        case VK_RIGHT: {
            if (shift) break;
            // The system moves the caret first, and then it is taken further the same way to a
            // place that the mask allows. With Shift the selection is extended without that.
            DefaultProcessing(WM_KEYDOWN, key, 0);
            const size_t caret = Selected().start;
            const size_t nearest = key == VK_LEFT ? Text().NearestBefore(caret) : Text().NearestBehind(caret);
            Show({nearest, nearest});
            return true;
        }
    }
    // The codes from VK_PRIOR to VK_DOWN are the page, end, home and arrow keys. In the rich field
    // all other keys count as handled, because its own shortcuts would change the text behind the
    // mask.
    const bool movesCaret = key >= VK_PRIOR && key <= VK_DOWN;
    return CTextField::OnKeyDown(key) || (IsRich() && !movesCaret);
}

void CMaskField::Cut() {
    TextSpan selection = Selected();
    // A secret text can't be copied, so cutting it would only lose it.
    if (IsReadOnly() || selection.IsEmpty() || IsSecret()) return;
    // Must come before the deletion, since the system copies what is still selected in the window.
    SendMessageW(GetWindow(), WM_COPY, 0, 0);
    Text().Delete(selection, IsOverwriting());
    ShowChanged(selection);
}

// The size includes the terminator, as WM_GETTEXT has it: a size of 5 takes four characters and
// the zero.
size_t CMaskField::CopyValue(wchar_t* text, size_t size) const {
    if (size == 0) return 0;
    const size_t length = Text().GetValue(Options().mode).copy(text, size - 1);
    text[length] = 0;
    return length;
}

std::optional<LRESULT> CMaskField::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    // Stands before the question for a mask, so it holds for fields without one too.
    if (message == WM_CONTEXTMENU && !Options().hasContextMenu) return 0;
    if (!HasMask()) return CTextField::ProcessWindowMessage(message, wParam, lParam);
    if (m_isWriting) return std::nullopt;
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
            // Has to agree with what WM_GETTEXT copies, as callers size their buffers by it.
            return Text().GetValue(Options().mode).size();
        case EM_SETSEL:  // to the end: the rich field would add the end of the line
            if (IsRich() && lParam == -1) return DefaultProcessing(message, wParam, GetText().size());
            break;
        case EM_REPLACESEL:
            // Taken as typed characters, so that the mask checks each one.
            if (lParam) Type(reinterpret_cast<const wchar_t*>(lParam));
            return 0;
        case WM_PASTE:
            if (const std::wstring text = ClipboardText(GetWindow()); !text.empty() && !IsReadOnly()) Paste(text);
            return 0;
        case WM_COPY:
            if (IsSecret()) return 0;
            break;
        case WM_CUT:
            Cut();
            return 0;
        case WM_CLEAR:
            if (TextSpan selection = Selected(); !selection.IsEmpty() && !IsReadOnly()) {
                Text().Delete(selection, IsOverwriting());
                ShowChanged(selection);
            }
            return 0;
        case WM_LBUTTONDBLCLK:
            // Selects the run around the caret, or with Ctrl the whole text.
            Select(GetKeyState(VK_CONTROL) < 0 ? TextSpan{0, Text().GetShown().size()}
                                               : Text().RunAt(Selected().start));
            return 0;
        case WM_KILLFOCUS:
            m_tip.Hide();
            break;
        case WM_IME_STARTCOMPOSITION:
        case WM_IME_COMPOSITION:
        case WM_IME_ENDCOMPOSITION:
        case WM_IME_CHAR:  // comes as typed characters then
            // The default procedure turns composed text into WM_CHAR, which OnChar checks; the
            // rich field would insert it by itself.
            if (IsRich()) return DefWindowProcW(GetWindow(), message, wParam, lParam);
            break;
    }
    return CTextField::ProcessWindowMessage(message, wParam, lParam);
}

bool CMaskField::IsValid() const {
    if (Options().isEmptyValid && Text().IsEmpty()) return true;
    // A date counts as soon as it can be read, even with places left open; any other mask must be
    // complete.
    return Options().mustBeDate ? ReadMasked().has_value() : Text().IsComplete();
}

// A mask with a text for invalid values doesn't let them into the cell.
bool CMaskField::MayStore() {
    // Without a text for invalid values nothing is held back here.
    if (!HasMask() || Options().invalid.empty() || IsValid()) return true;
    RECT client;
    GetClientRect(GetWindow(), &client);
    ShowTip(Options().invalid, {0, client.bottom + TipDistance});
    return false;
}
