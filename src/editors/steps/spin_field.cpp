/*
 * Steps a number or a date by ovSpinStep; the buttons, the arrow keys and the wheel all end in
 * Step. m_value keeps the value as given and m_shown the text that stood for it, so without a mask
 * GetValue returns the value untouched while the text is the same. Open and SetValue therefore set
 * both, after the base class has put the text in.
 */
#include "editors/steps/spin_field.h"

#include <algorithm>
#include <cmath>

#include "listwindow/window_look.h"
#include "model/editor/editor_settings.h"
#include "model/editor/mask/mask_date.h"
#include "model/editor/mask/number_entry.h"
#include "platform/com/number_text.h"
#include "platform/com/variant_text.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/theme.h"
#include "platform/window/messages.h"

CSpinField::CSpinField(IEditorHost& host)
    : CMaskField(host), m_spin(host.LookOfList(), [this](int steps) { Step(steps); }) {}

bool CSpinField::HasSpin() const { return !Host().IsLocked() && Host().Settings().options.GetNumber(ovSpinStep) > 0; }

bool CSpinField::Open(HWND frame, const RECT& place, const VARIANT& value) {
    if (HasSpin() && !m_spin.Open(frame)) return false;
    if (!CMaskField::Open(frame, place, value)) return false;
    m_value = CVariant(value);
    m_shown = GetText();
    return true;
}

void CSpinField::Move(const RECT& place) {
    RECT text = place;
    if (m_spin.GetWindow()) {  // it stands at the very end
        constexpr int ThemedHeight = 20;
        const bool isThemed = IsXPThemeActive() && Host().LookOfList().VisualThemes() & ovSpinVisualTheme;
        const long wanted = GetSystemMetrics(SM_CXVSCROLL);
        // Buttons that don't fit get a width of 0 and leave the whole place to the text.
        const long width = wanted <= Width(place) ? wanted : 0;
        const long height = isThemed ? std::min<long>(DPIScaleY(ThemedHeight), Height(place)) : Height(place);
        text.right -= width;
        MoveWindow(m_spin.GetWindow(), text.right + TextMargin, place.top + (Height(place) - height) / 2, width, height,
                   TRUE);
    }
    if (Width(text) < NarrowestText) text.right = text.left;
    CMaskField::Move(text);
}

CVariant CSpinField::GetValue() const {
    if (!HasMask() && GetText() == m_shown) return m_value;
    const CVariant shown = ReadShown();
    const std::wstring text = VariantToText(shown);
    // The text counts as a date only where a date was given. Otherwise it is tried as a number,
    // and what is neither is left to the mask field.
    const std::optional<DATE> date = m_value.Type() == VT_DATE ? FindDate(text) : std::nullopt;
    if (date) return CVariant::Date(*date);
    return ReadLocalNumber(text) ? shown : CMaskField::GetValue();
}

void CSpinField::SetValue(const VARIANT& value) {
    const CWindowWatch window(*this);
    CMaskField::SetValue(value);
    // Setting the text may end the editor, and then the members below must not be touched.
    if (window.IsGone()) return;
    m_value = CVariant(value);
    m_shown = GetText();
}

void CSpinField::Pick(const VARIANT& value) {
    const CWindowWatch window(*this);
    SetValue(value);
    if (!window.IsGone() && !HasMask()) SendMessageW(GetWindow(), EM_SETSEL, 0, -1);
}

CVariant CSpinField::ReadShown() const {
    CVariant value = CMaskField::GetValue();
    return HasMask() && value.Type() == VT_BSTR ? CVariant(Text().GetValue(TextMode::WithLiterals)) : value;
}

void CSpinField::Step(int steps) {
    const double change = steps * Host().Settings().options.GetNumber(ovSpinStep);
    const CVariant value = HasMask() ? ReadShown() : GetValue();
    const std::optional<DATE> date = FindDate(VariantToText(value));
    // A DATE counts days, so a step of 1 is the next day and 0.5 is twelve hours. For numbers the
    // rounding takes off what binary addition leaves behind, as in 0.1 + 0.2.
    const double next = date ? *date + change : RoundToDigits(VariantToNumber(value) + change, DigitsOfNumber);
    Pick(date ? CVariant::Date(next) : CVariant(next));
    if (!HasMask()) return;
    constexpr double Rounding = 1e-9;
    const CVariant taken = ReadShown();  // the mask may have no room for the next one
    const double now = date ? VariantToDate(taken).value_or(0) : VariantToNumber(taken);
    // In a mask of two places, 99 and a step of 1 don't read back as 100, so 99 is put back.
    if (std::abs(now - next) > Rounding) SetValue(value);
}

bool CSpinField::OnKey(UINT message, WPARAM key, LPARAM data) {
    RECT cell;
    GetWindowRect(GetParent(GetWindow()), &cell);
    if (message != WM_MOUSEWHEEL || !HasSpin() || !PtInRect(&cell, PointFromParam(data))) return false;
    // Fine wheels send parts of a notch: three times 50 make 150, which is one step of 120, and 30
    // stay for the next turn.
    m_wheel += GET_WHEEL_DELTA_WPARAM(key);
    if (const int notches = m_wheel / WHEEL_DELTA) {
        m_wheel -= notches * WHEEL_DELTA;
        Step(notches);
    }
    return true;
}

bool CSpinField::OnKeyDown(WPARAM key) {
    if ((key != VK_UP && key != VK_DOWN) || !HasSpin()) return CMaskField::OnKeyDown(key);
    Step(key == VK_UP ? 1 : -1);
    return true;
}
