#include "editors/popup/drop_down_editor.h"

#include <cstdlib>

#include "listwindow/window_look.h"
#include "model/editor/editor_settings.h"
#include "platform/accessibility/announce.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/gdi.h"

namespace {

// Below 0 it drops down. Above, it is there unseen: the list is searched, and the calculator computes.
long WhatTypingOpens(const CEditorSettings& settings) {
    switch (settings.editType) {
        case CalculatorType:
            return settings.options.GetBool(ovCalcExecuteKeys);
        case MemoDropDownType:
            return -1;
        default:
            return settings.options.GetLong(ovAutoDropDownList);
    }
}

}  // namespace

bool CDropDownEditor::Open(HWND frame, const RECT& place, const VARIANT& value) {
    const bool isOpen = m_field->Open(frame, place, value);
    m_isChanged = false;
    return isOpen;
}

void CDropDownEditor::Move(const RECT& place) {
    m_field->Move(place);
    const RECT cell = m_host.CellOnScreen();
    if (m_popup.IsShown() && !EqualRect(&cell, &m_cell)) m_popup.Close();  // the cell has left it behind
}

bool CDropDownEditor::HasWindow(HWND window) const {
    const HWND popup = m_popup.GetWindow();
    return m_field->HasWindow(window) || (popup && (window == popup || IsChild(popup, window)));
}

bool CDropDownEditor::HoldsNumber() const {
    return m_host.Settings().editType == CalculatorType || m_field->HoldsNumber();
}

// Nothing is typed or chosen any more, nor computed.
void CDropDownEditor::SetValue(const VARIANT& value) {
    m_isChoosing = true;
    m_field->SetValue(value);
    m_isChoosing = m_isChanged = false;
    if (m_popup.IsOpen() && m_content) m_content->Show(m_field->GetValue());
}

void CDropDownEditor::OnTyped() {
    if (m_isChoosing) return;
    m_isChanged = m_isChoosing = true;
    m_field->OnTyped();  // it may complete the text
    m_isChoosing = false;
    if (m_popup.IsShown()) m_content->OnTyped(m_field->GetValue());
}

bool CDropDownEditor::Prepare() {
    const RECT cell = m_host.CellOnScreen();  // finding it may run handlers
    if (m_popup.IsOpen()) return true;
    if (!m_popup.Open(m_host.Settings().popupAppearance)) return false;
    m_content = m_makeContent(*this);
    m_contentWindow = m_content->Open(m_popup.GetWindow(), Width(cell) - m_popup.GetBorderWidth());
    if (!m_content) return false;  // a handler closed it
    if (!m_contentWindow) {
        m_popup.Close();
        return false;
    }
    m_content->Show(m_field->ProposesValue() && !m_isChanged ? CVariant() : m_field->GetValue());
    return m_popup.IsOpen();
}

void CDropDownEditor::DropDown() {
    if (m_popup.IsShown()) return m_popup.Close();
    if (!m_host.Settings().dropDownVisible || m_popup.WasClosedByThisPress() || !Prepare()) return;
    constexpr int PlaceOfFrame = 4;  // in the setting, above the bits that align the entries
    long alignment = m_host.Settings().dropDownAlignment >> PlaceOfFrame & 3;
    if (m_host.LookOfList().settings.rightToLeft) alignment = RightAlignment - alignment;
    m_popup.Show(m_contentWindow, m_cell = m_host.CellOnScreen(), static_cast<AlignmentEnum>(alignment));
    RedrawButton();
    if (m_content) m_content->OnShow();  // a handler may have closed it
}

// It is down as long as the list is.
void CDropDownEditor::RedrawButton() { InvalidateRect(GetParent(m_field->GetWindow()), nullptr, FALSE); }

bool CDropDownEditor::WantsKey(WPARAM key) const {
    if (!m_host.Settings().dropDownVisible) return false;
    if (m_popup.IsShown()) return key != VK_TAB || GetKeyState(VK_CONTROL) < 0;
    switch (key) {
        case VK_F4:
        case VK_UP:
        case VK_DOWN:
        case VK_PRIOR:
        case VK_NEXT:
            return true;
        case VK_RETURN:
            return (!m_isChanged && GetKeyState(VK_CONTROL) >= 0) || m_popup.IsOpen();
    }
    return false;
}

bool CDropDownEditor::OnKey(UINT message, WPARAM key, LPARAM data) {
    if (!m_popup.IsOpen() && message != WM_KEYDOWN) {
        const long kind = WhatTypingOpens(m_host.Settings());
        if (kind < 0 && message == WM_CHAR) DropDown();
        if (kind > 0) Prepare();
    }
    if (message == WM_MOUSEWHEEL && m_popup.IsOpen() && !m_popup.IsShown()) return TurnWheel(key);
    if (message != WM_KEYDOWN) return m_popup.IsOpen() && m_content->OnKey(message, key, data);
    const bool isForContent = m_popup.IsShown() || (m_popup.IsOpen() && key == VK_RETURN);
    if (isForContent && m_content->OnKey(message, key, data)) return true;
    if (m_popup.IsShown() && key != VK_F4) return false;
    if (key == VK_RETURN && m_isChanged) return false;
    DropDown();
    return true;
}

// Each notch leads to the next entry.
bool CDropDownEditor::TurnWheel(WPARAM wheel) {
    m_wheel += GET_WHEEL_DELTA_WPARAM(wheel);
    for (; m_popup.IsOpen() && std::abs(m_wheel) >= WHEEL_DELTA; m_wheel -= m_wheel > 0 ? WHEEL_DELTA : -WHEEL_DELTA) {
        m_content->OnKey(WM_KEYDOWN, m_wheel > 0 ? VK_UP : VK_DOWN, 1);
    }
    return true;
}

void CDropDownEditor::Choose(const CVariant& value) {
    if (m_host.IsLocked()) return;
    m_isChanged = m_isChoosing = true;
    m_field->SetValue(value);
    m_isChoosing = false;
    m_host.OnChanged();  // the field tells it too, but not once the list is hidden
}

void CDropDownEditor::Tell(std::wstring_view message) {
    if (!m_host.IsLocked()) m_field->Tell(message);
}

void CDropDownEditor::OnPopupClose() {
    if (!m_content) return;
    RedrawButton();
    m_content->OnClose();
    if (IsChild(m_popup.GetWindow(), GetFocus())) {
        m_host.TakeFocus();
    } else if (GetFocus() == m_field->GetWindow()) {
        Announce(GetFocus(), EVENT_OBJECT_FOCUS);  // the field kept it, but the keys lead there only now
    }
    DeleteLater(m_content.release());
}

std::optional<LRESULT> CDropDownEditor::OnPopupMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    return m_content ? m_content->OnMessage(message, wParam, lParam) : std::nullopt;
}
