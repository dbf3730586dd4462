/*
 * Runs the calculator in the window that drops down from a cell, fed by the mouse, typed keys and
 * pasted text. These end in Execute, which lets m_calculator take the key and then hands the new
 * display to the host with Choose. While a message stands there, the host gets m_before instead.
 * Show must come before the keys, as it sets m_before; OnClose finishes an operation that still
 * waits.
 */
#include "editors/calculator/popup_calculator.h"

#include <algorithm>
#include <cstring>

#include "editors/cell_editor.h"
#include "editors/text/text_field.h"
#include "listwindow/window_look.h"
#include "model/editor/editor_settings.h"
#include "platform/accessibility/accessible.h"
#include "platform/com/variant_text.h"
#include "platform/decimal_symbol.h"
#include "platform/deferred_deletion.h"
#include "platform/dpi.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/font_object.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/system_colour.h"
#include "platform/track/push_button.h"
#include "platform/window/messages.h"

namespace {

// WM_CHAR brings Ctrl with a letter as that letter's place in the alphabet.
constexpr wchar_t CtrlC = 3, CtrlV = 22;

CKeypad MakeKeypad(const CEditorOptions& options) {
    constexpr long Largest = 500;  // no screen has room for more
    const auto size = [&](EditorOptionEnum option) {
        return static_cast<int>(std::clamp(options.GetLong(option), 0L, Largest));
    };
    return {options.GetText(ovCalcButtons), DPIScaleSize(size(ovCalcButtonWidth), size(ovCalcButtonHeight))};
}

ComPtr<IPictureDisp> PictureOf(const IEditorHost& editor, EditorOptionEnum option) {
    const CVariant* value = editor.Settings().options.Find(option);
    return value ? PictureFromValue(*value, editor.OriginOfTexts()) : nullptr;
}

OLE_COLOR ColourOf(const CEditorOptions& options, EditorOptionEnum option, int systemColour) {
    const long colour = options.GetLong(option);
    return colour ? colour : SystemColour(systemColour);
}

void CopyText(HWND owner, const std::wstring& text) {
    if (!OpenClipboard(owner)) return;
    EmptyClipboard();
    const size_t size = (text.size() + 1) * sizeof(wchar_t);
    if (const HGLOBAL memory = GlobalAlloc(GMEM_MOVEABLE, size)) {
        std::memcpy(GlobalLock(memory), text.c_str(), size);
        GlobalUnlock(memory);
        // Once the clipboard has taken the memory it belongs to the system, so it is freed here
        // just on failure.
        if (!SetClipboardData(CF_UNICODETEXT, memory)) GlobalFree(memory);
    }
    CloseClipboard();
}

}  // namespace

CPopupCalculator::CPopupCalculator(IDropDownHost& host)
    : m_host(host),
      m_calculator(DecimalSymbol()),
      m_keypad(MakeKeypad(host.Editor().Settings().options)),
      m_look{host.Editor().LookOfList(), PictureOf(host.Editor(), ovCalcPictureUp),
             PictureOf(host.Editor(), ovCalcPictureDown)} {
    m_calculator.SetCannotDivideByZero(host.Editor().Settings().options.GetText(ovCalcCannotDivideByZero));
}

HWND CPopupCalculator::Open(HWND frame, long) {
    static const CWindowClass calculator({.name = L"Kimbaret.Calculator"});
    // For both sides together: Corner centres the keypad, which leaves 8 on each before scaling.
    constexpr int Margins = 16;
    const SIZE keypad = m_keypad.GetSize(), margins = DPIScaleSize(Margins, Margins);
    Create(calculator, frame, {0, 0, keypad.cx + margins.cx, keypad.cy + margins.cy}, WS_CHILD | WS_VISIBLE);
    return GetWindow();
}

void CPopupCalculator::Show(const VARIANT& value) {
    m_before = CVariant(value);
    m_calculator.SetValue(VariantToText(value));
    // What was typed on the cell before goes on with the next digit; a value that was merely there
    // is replaced by it.
    if (m_host.IsChanged()) m_calculator.GoOn();
}

bool CPopupCalculator::OnKey(UINT message, WPARAM key, LPARAM) {
    // Enter works even without a "=" among the host's buttons.
    if (message == WM_KEYDOWN && key == VK_RETURN) {
        Execute(L"=");
        return true;
    }
    if (message != WM_CHAR) return false;
    if (key == CtrlC) {
        CopyText(GetWindow(), m_calculator.GetDisplay());
    } else if (key == CtrlV) {
        Paste();
    } else {
        Type(static_cast<wchar_t>(key));
    }
    return true;
}

void CPopupCalculator::Type(wchar_t character) {
    constexpr DWORD Moment = 24;
    if (character == CCaptionCalc::Backspace[0]) return Execute(CCaptionCalc::Backspace);
    const int button = m_keypad.FindByCharacter(character);
    // The host's buttons may be those of another country.
    if (button == CKeypad::None && character == DecimalSymbol()) return Execute({&character, 1});
    if (button == CKeypad::None) return;
    // The button is shown pressed before its key runs, as Execute may close the calculator. The
    // timer lets it go after 24 milliseconds.
    ShowPressed(button);
    m_release.Start(Moment);
    Execute(m_keypad.KeyOf(button));
}

// The sign of a negative number is typed behind it.
void CPopupCalculator::Paste() {
    constexpr size_t Most = 100;
    const std::wstring text = ClipboardText(GetWindow());
    // The signs in front are skipped here and counted below: "-12" types 1 and 2 and then changes
    // the sign, "--12" stays positive. Where there is nothing but signs, npos is brought down to
    // the length.
    const size_t start = std::min(text.find_first_not_of(L"+-"), text.size());
    for (const wchar_t character : text.substr(start, Most)) {
        const int button = m_keypad.FindByCharacter(character);
        if (button != CKeypad::None) Execute(m_keypad.KeyOf(button));
        // A pasted "=" accepts the value, which may close the window.
        if (!GetWindow()) return;
    }
    if (std::count(text.begin(), text.begin() + start, L'-') % 2) Execute(L"+/-");
}

// A cell may have had text that is no number. As long as that stands unchanged, it isn't a
// message.
bool CPopupCalculator::HasMessage() const {
    return !m_calculator.ShowsNumber() && m_calculator.GetDisplay() != VariantToText(m_before);
}

void CPopupCalculator::Execute(std::wstring_view key) {
    const std::wstring before = m_calculator.GetDisplay();
    m_calculator.OnKey(key);
    const std::wstring display = m_calculator.GetDisplay();
    if (HasMessage()) {  // which is no value
        m_host.Choose(m_before);
        m_host.Tell(display);
        // A message that has just come keeps "=" from accepting. A second "=" finds it unchanged
        // and accepts m_before.
        if (display != before) return;
    } else if (display != before || !m_calculator.IsEmpty()) {
        // Without any token the display is 0 both before and after. Nothing is chosen then, so
        // Enter on an empty cell doesn't write a 0.
        m_host.Choose(CVariant(display));
    }
    if (key == L"=") m_host.Accept();
}

// What was typed last is still to be computed.
void CPopupCalculator::OnClose() {
    // Asked before "=" runs, which leaves a single token. The key goes to m_calculator directly,
    // since Execute would also call Accept. A cell left at 2+3 thus gets 5.
    const bool isComputing = m_calculator.IsComputing() && !HasMessage();
    if (isComputing) m_calculator.OnKey(L"=");
    if (HasMessage()) {
        m_host.Choose(m_before);
    } else if (isComputing) {
        m_host.Choose(CVariant(m_calculator.GetDisplay()));
    }
}

POINT CPopupCalculator::Corner() const {
    RECT client;
    GetClientRect(GetWindow(), &client);
    const SIZE keypad = m_keypad.GetSize();
    return {(client.right - keypad.cx) / 2, (client.bottom - keypad.cy) / 2};
}

void CPopupCalculator::ShowPressed(int button) {
    m_pressed = button;
    // Painted at once rather than with the next WM_PAINT from the queue, so that a short press is
    // seen.
    if (GetWindow()) RedrawWindow(GetWindow(), nullptr, nullptr, RDW_INVALIDATE | RDW_UPDATENOW);
}

void CPopupCalculator::Paint(HDC dc, const RECT& client) {
    constexpr int Points = 8;
    const CEditorOptions& options = m_host.Editor().Settings().options;
    DrawColour(m_look.look.Elements(), ColourOf(options, ovDropDownBackColor, COLOR_WINDOW), dc, client);
    // DrawKeypad takes font and colour from the context. The font object is declared before the
    // selection so that it outlives it.
    const ComPtr<IFont> font = CreateFontObject(L"Arial", Points);
    const CSelectObject selected(dc, FontHandle(font.Get()));
    SetTextColor(dc, ColourValue(ColourOf(options, ovDropDownForeColor, COLOR_WINDOWTEXT)));
    SetBkMode(dc, TRANSPARENT);
    DrawKeypad(dc, Corner(), m_keypad, m_look, m_pressed);
}

void CPopupCalculator::OnPress(POINT point) {
    const POINT corner = Corner();
    const int button = m_keypad.At({point.x - corner.x, point.y - corner.y});
    if (button == CKeypad::None || m_keypad.KeyOf(button).empty()) return;
    RECT place = m_keypad.PlaceOf(button);
    OffsetRect(&place, corner.x, corner.y);
    const CWindowWatch window(*this);
    const auto show = [&](bool isPressed) { ShowPressed(isPressed ? button : CKeypad::None); };
    const auto result = track::TrackPushButton({.window = GetWindow(), .rect = place, .show = show});
    // The window may go while the button is held. IsGone is asked first, because no member may be
    // touched after that.
    if (!window.IsGone() && result == track::PushResult::Clicked) Execute(m_keypad.KeyOf(button));
}

std::optional<LRESULT> CPopupCalculator::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    // Held for the whole message: Execute may end the editor, and code behind that call still uses
    // this object.
    const ComPtr<IUnknown> holder = m_host.Editor().Keep();
    PROTECTDELETEDOBJECT protect;
    switch (message) {
        case WM_LBUTTONDOWN:
        // The second click of a quick pair comes as a double click. It counts as a press too, or
        // 11 would end up as 1.
        case WM_LBUTTONDBLCLK:
            OnPress(PointFromParam(lParam));
            return 0;
        case WM_GETOBJECT:
            return AnswerScreenReader(wParam, lParam, [this] {
                return MakeWindowElement(*this, L"Calculator", [this] {
                    std::vector<CElement::Ptr> buttons;
                    for (int button = 0; button < m_keypad.Count(); button++) {
                        RECT place = m_keypad.PlaceOf(button);
                        OffsetRect(&place, Corner().x, Corner().y);
                        buttons.push_back(MakeButton(m_keypad.KeyOf(button), place));
                    }
                    return buttons;
                });
            });
    }
    return CPaintedWindow::ProcessWindowMessage(message, wParam, lParam);
}
