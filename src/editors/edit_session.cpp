#include "editors/edit_session.h"

#include <algorithm>
#include <utility>

#include "cells/row_cells.h"
#include "editors/editor_mouse.h"
#include "editors/editor_types.h"
#include "editors/text/field_keys.h"
#include "editors/text/number_check.h"
#include "editors/user_editor.h"
#include "listwindow/input/cell_focus.h"
#include "listwindow/input/list_input.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_tooltip.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/check_states.h"
#include "model/list_model.h"
#include "platform/characters.h"
#include "platform/com/bstr.h"
#include "platform/com/number_text.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/colour.h"
#include "platform/flag_scope.h"
#include "platform/window/map_rect.h"

namespace {

// The key that ends the editing (Enter, Escape, Tab) is a character too, which would be lost with the editor's window:
// hosts wait for its KeyPress.
void PassCharacter(HWND editor, HWND list) {
    MSG key;
    if (editor && PeekMessageW(&key, editor, WM_CHAR, WM_CHAR, PM_REMOVE) && key.wParam < L' ') {
        PostMessageW(list, WM_CHAR, key.wParam, key.lParam);
    }
}

}  // namespace

CEditSession::CEditSession(CWindowList& list) : m_list(list) {
    list.Input().Editor().SetEditing(this);
    list.Look().closedCells = &m_closed;
}

CEditSession::~CEditSession() {
    m_list.Input().Editor().SetEditing(nullptr);
    m_list.Look().closedCells = &IClosedCells::WithoutEditors();
    for (const auto& control : m_controls) {  // that is in the middle of an event lives on
        if (const auto alive = control.lock()) alive->SetEditor(nullptr);
    }
}

CWindowListCell* CEditSession::FindCell() const {
    return m_cell ? m_list.Model().items.FindCell(m_cell) : nullptr;
}

bool CEditSession::CanOpen(CWindowListCell& cell) {
    const EditorType* type = TypeOfEditor(cell);
    return type && type->make && cell.CanEdit() && ShowsOwnValue(m_list.Look(), cell);
}

void CEditSession::Open(CWindowListCell& cell, std::wstring_view typed) {
    // Of several characters that come at once the first one opened it.
    if (IsOpenOn(cell) && !typed.empty() && !m_isBusy) m_editor->Insert(typed);
    if (IsOpen() || m_isBusy || !m_list.GetWindow()) return;
    Close();  // what its window left behind
    m_isPassing = m_isKeyOfList = false;
    if (m_list.Look().settings.readOnly == ovReadOnly || !CanOpen(cell)) return;
    const ComPtr<IUnknown> holder = Keep();
    PROTECTDELETEDOBJECT protect;
    const CWindowWatch window(m_list);
    if (!OpenOver(cell, typed) || window.IsGone() || !IsOpen()) return;
    TellUserEditor(&IListNotifications::OnUserEditorOpen);
    if (!window.IsGone() && IsOpen()) m_list.Notifications().OnEditOpen();
}

void CEditSession::OpenInPassing(CWindowListCell& cell) {
    const ComPtr<IUnknown> holder = Keep();
    Open(cell, {});
    m_isPassing = IsOpen();
}

bool CEditSession::OpenOver(CWindowListCell& cell, std::wstring_view typed) {
    const CWindowWatch window(m_list);
    const CFlagScope busy(m_isBusy);
    const HCELL handle = cell.GetHandle();
    const auto isThere = [&] {
        CWindowListCell* found = window.IsGone() ? nullptr : m_list.Model().items.FindCell(handle);
        return found && CanOpen(*found);
    };

    if (!m_list.Look().HasFocus()) SetFocus(m_list.GetWindow());
    if (!isThere()) return false;
    if (!m_list.Model().items.Locked().IsLocked(cell.GetItem())) m_list.EnsureVisible(cell.GetItem());
    if (!isThere()) return false;
    if (const CWindowListColumnInfo* column = cell.GetSplitRoot().GetColumn()) m_list.Scroller().ShowColumn(*column);
    bool cancel = false;
    if (isThere()) m_list.Notifications().OnEdit(NameOf(cell), cancel);
    if (cancel || !isThere()) return false;

    EditorPlace place = FindEditorPlace(m_list, cell);
    if (!isThere() || IsRectEmpty(&place.rect)) return false;
    const CVariant value = GetCurrentValue(cell);
    if (!isThere()) return false;
    m_cell = handle;
    m_settings = cell.GetEditor();
    m_editor = TypeOfEditor(cell)->make(*this);
    TakeLook(place);
    m_frame = std::make_unique<CEditorFrame>(m_list, static_cast<IEditorHost&>(*this));
    if (!m_frame->Open(place, *m_editor, value)) {
        Close();
        return false;
    }
    if (!m_editor) return false;  // a handler closed it
    TellMouseOf(m_frame->GetWindow(), m_list);
    if (m_editor->GetControl()) {
        m_list.Input().AwaitRelease();
    } else {
        TellMouseInside(m_frame->GetWindow(), m_list);
    }
    m_shown = m_editor->ProposesValue() ? value : m_editor->GetValue();
    m_isChanged = false;
    if (!typed.empty()) m_editor->Replace(typed);
    if (!m_editor) return false;
    if (!m_editor->HasWindow(GetFocus())) SetFocus(m_editor->GetWindow());
    return true;
}

void CEditSession::TakeLook(EditorPlace& place) {
    if (const auto& colour = FindEditorType(m_settings->editType)->textColour) place.look.text = *colour;
    if (IsLocked() || m_editor->IsReadOnly()) {
        place.look.back = ColourValue(m_settings->options.GetLong(ovEditLockedBackColor));
        place.look.text = ColourValue(m_settings->options.GetLong(ovEditLockedForeColor));
    }
    m_look = place.look;
}

CWindowLook& CEditSession::LookOfList() const { return m_list.Look(); }

RECT CEditSession::CellOnScreen() const {
    const CWindowListCell* cell = FindCell();
    return OnScreen(m_list.GetWindow(), cell ? FindCellRoom(m_list, *cell) : RECT());
}

bool CEditSession::IsOpenOn(const CWindowListCell& cell) const { return IsOpen() && FindCell() == &cell; }

const CEditorSettings& CEditSession::Settings() const {
    static const CEditorSettings ofClosed;
    return m_settings ? *m_settings : ofClosed;
}

bool CEditSession::IsLocked() const { return !m_settings || m_settings->locked || m_list.AreEditorsLocked(); }

TextOrigin CEditSession::OriginOfTexts() const { return m_list.OriginOfTexts(); }

ComPtr<IUnknown> CEditSession::Keep() { return m_list.Notifications().Holder(); }

void CEditSession::Ask(const std::function<void(HWND owner)>& dialog) {
    const CFlagScope busy(m_isBusy);
    dialog(GetAncestor(m_list.GetWindow(), GA_ROOT));
    if (IsOpen()) SetFocus(m_editor->GetWindow());  // its form gave it to the list
}

const VARIANT* CEditSession::GetTypedValue(const CWindowListCell& cell) const {
    if (!m_isChanged || m_isBusy || !IsOpenOn(cell)) return nullptr;
    m_typed = TakeValue(cell);
    return &m_typed.Get();
}

bool CEditSession::Finish() {
    if (!IsOpen() || m_isStored) return true;
    if (m_isBusy) return false;
    const ComPtr<IUnknown> holder = Keep();
    PROTECTDELETEDOBJECT protect;
    CloseUp();
    if (!Store()) {
        // After a message that the host showed, its form gives the focus to the list.
        if (GetFocus() == m_list.GetWindow()) SetFocus(m_editor->GetWindow());
        return false;
    }
    Close();
    return true;
}

// The focus may come back from what was dropped down.
void CEditSession::CloseUp() {
    const CFlagScope busy(m_isBusy);
    m_editor->CloseUp();
}

// What is typed where only numbers can be typed is one: formulas and sorting rely on it. A code such as 007 keeps its
// zeros where no number was before.
CVariant CEditSession::TakeValue(const CWindowListCell& cell) const {
    CVariant value = m_editor->GetValue();
    if (value.Type() != VT_BSTR) return value;
    const std::wstring text = VariantToText(value);
    const bool isCode = text.size() > 1 && text.starts_with(L'0') && std::ranges::all_of(text, IsDigit);
    if (isCode && !IsNumber(cell.GetValue())) return value;
    const auto number = ReadNumber(text, Settings().numeric, Settings().options.GetCharacter(ovEditDecimalSymbol));
    return number ? CVariant(*number) : value;
}

bool CEditSession::Store() {
    CWindowListCell* cell = FindCell();
    if (!cell || !m_isChanged || IsLocked()) return true;
    const CVariant value = TakeValue(*cell);
    if (VariantToText(m_editor->GetValue()) == VariantToText(m_shown)) {
        if (m_editor->DropsTyped()) MessageBeep(MB_OK);
        return true;
    }
    const CWindowWatch window(m_list);
    const CFlagScope busy(m_isBusy);
    if (!m_editor->MayStore()) return false;
    const bool isAccepted = m_check.Accepts(*cell, value);
    if (window.IsDeleted() || !IsOpen()) return true;  // the handler closed it
    if (!isAccepted) return false;
    if (!(cell = FindCell())) return true;
    m_isChanged = false;
    const CFlagScope stored(m_isStored);
    m_list.Model().items.GetOwner().EditValue(*cell, value);
    return true;
}

// By the host: the user goes on with the new value.
void CEditSession::OnValueChanged(CWindowListCell& cell) {
    if (m_isBusy || !IsOpenOn(cell)) return;
    m_editor->SetValue(GetCurrentValue(cell));
    if (!IsOpen()) return;
    m_shown = m_editor->GetValue();
    m_isChanged = false;
}

// Whatever the editor is doing further up: its window goes now, its object when that is done.
void CEditSession::Close() {
    if (!m_editor) return;
    const ComPtr<IUnknown> holder = Keep();
    CloseUp();
    const bool wasOpen = IsOpen();
    const CWindowWatch window(m_list);
    if (wasOpen) TellUserEditor(&IListNotifications::OnUserEditorClose);
    if (!m_editor) return;
    std::optional<CFlagScope> busy(m_isBusy);
    ICellEditor* editor = m_editor.release();
    CEditorFrame* frame = m_frame.release();
    m_isChanged = false;
    m_cell = 0;
    PassCharacter(editor->GetWindow(), m_list.GetWindow());
    const HWND focus = GetFocus();
    const bool hasFocus = focus && (IsChild(frame->GetWindow(), focus) || editor->HasWindow(focus));
    if (m_list.GetWindow() && hasFocus) SetFocus(m_list.GetWindow());
    editor->Leave(frame->GetWindow());
    frame->DestroyWindow();
    DeleteLater(editor);
    DeleteLater(frame);
    m_settings.reset();
    busy.reset();
    if (wasOpen && !window.IsGone()) m_list.Notifications().OnEditClose();
}

// The host fills the control when it opens; it reads it when it closes, and stores what the cell shall hold.
void CEditSession::TellUserEditor(void (IListNotifications::*event)(IDispatch*, CellName)) {
    const ComPtr<IDispatch> control = m_editor->GetControl();
    CWindowListCell* cell = control ? FindCell() : nullptr;
    if (!cell || std::exchange(m_isTelling, true)) return;
    const CFlagScope busy(m_isBusy);
    (m_list.Notifications().*event)(control.Get(), NameOf(*cell));
    m_isTelling = false;
}

bool CEditSession::TellOleEvent(IDispatch* control, IDispatch* event) {
    CWindowListCell* cell = FindCell();
    bool close = false;
    if (cell) m_list.Notifications().OnUserEditorOleEvent(control, event, close, NameOf(*cell));
    return close;
}

void CEditSession::End(bool cancel) {
    if (cancel) {
        if (!m_isBusy) Close();
    } else {
        m_isChanged |= IsOpen() && m_editor->ProposesValue();
        Finish();
    }
}

WPARAM CEditSession::TellKey(UINT message, WPARAM key) {
    IListNotifications& host = m_list.Notifications();
    short told = static_cast<short>(key);
    switch (message) {
        case WM_KEYDOWN:
        case WM_SYSKEYDOWN:
            host.OnKeyDown(told);
            break;
        case WM_KEYUP:
        case WM_SYSKEYUP:
            host.OnKeyUp(told);
            break;
        case WM_CHAR:
            host.OnKeyPress(told);
            break;
    }
    if (!told || !IsOpen()) return static_cast<WORD>(told);
    if (message == WM_CHAR && m_isKeyOfList) {
        m_list.Input().TakeCharacter(static_cast<wchar_t>(told));
        return 0;
    }
    if (message != WM_KEYDOWN) return static_cast<WORD>(told);
    const HeldKeys keys = m_list.MouseAndKeys().KeysOfMessage();
    const long shortcut = MAKELONG(told, keys.shift | keys.ctrl << 1 | keys.alt << 2);
    const auto& buttons = Settings().buttons.All();
    const auto found = std::ranges::find(buttons, shortcut, &EditorButton::shortcutKey);
    m_isKeyOfList = found == buttons.end() && LeadsOn(static_cast<WORD>(told));
    if (m_isKeyOfList) {
        PassToList(message, static_cast<WORD>(told), 0);
        return 0;
    }
    if (found == buttons.end()) return static_cast<WORD>(told);
    ClickButton(static_cast<int>(found - buttons.begin()));
    return 0;
}

// Somebody who walks through the list doesn't edit the cells on the way.
bool CEditSession::LeadsOn(WPARAM key) {
    if (!m_isPassing || m_isChanged || m_editor->IsDroppedDown()) return false;
    if (m_list.Input().LeadsOn(key) && LeavesLabel(key, Settings().options)) return true;
    const bool isHeld = key == VK_SHIFT || key == VK_CONTROL || key == VK_MENU || GetKeyState(VK_CONTROL) < 0;
    m_isPassing = isHeld;
    return false;
}

bool CEditSession::GiveKey(UINT message, WPARAM key, LPARAM data) {
    return m_editor && (message != WM_KEYDOWN || IsWanted(key)) && m_editor->OnKey(message, key, data);
}

// The list ends the editing and moves on.
void CEditSession::PassToList(UINT message, WPARAM key, LPARAM data) {
    if (message == WM_KEYDOWN) return m_list.Input().TakeKey(key);
    SendMessageW(m_list.GetWindow(), message, key, data);
}

void CEditSession::OnFocusLost(HWND next) {
    const HWND list = m_list.GetWindow();
    if (!IsOpen() || m_isBusy || next == list || IsChild(list, next) || m_editor->HasWindow(next)) return;
    Finish();
}

void CEditSession::CloseEditorOf(const CEditorSettings& editor) {
    if (IsOpen() && m_settings.get() == &editor) Close();
}

void CEditSession::LoadControl(CEditorSettings& editor) {
    editor.control = CUserControl::Load(editor);
    if (!editor.control) return;
    m_controls.push_back(std::static_pointer_cast<CUserControl>(editor.control));
    MakeWindows();
}

// They may paint closed cells. The list may have got its window after them, or another one.
void CEditSession::MakeWindows() {
    const CWindowWatch window(m_list);
    std::erase_if(m_controls, [](const auto& control) { return control.expired(); });
    for (const auto& control : std::vector(m_controls)) {
        if (!m_list.GetWindow()) return;
        if (const auto alive = control.lock()) alive->MakeWindow(m_list.GetWindow());
        if (window.IsGone()) return;
    }
}

void CEditSession::DropDown(const CEditorSettings& editor) {
    CWindowListCell* cell = IsOpen() ? nullptr : CCellFocus(m_list).Get();
    if (cell && cell->GetEditor().get() == &editor) Open(*cell, {});
    if (IsOpen() && m_settings.get() == &editor) m_editor->DropDown();
}

bool CEditSession::MayCheck(CWindowListCell& cell) {
    if (!cell.ShowsCheckValue()) return true;
    if (m_list.Look().settings.readOnly != ovReadWrite || cell.GetEditor()->locked) return false;
    const HCELL handle = cell.GetHandle();
    const CWindowWatch window(m_list);
    bool cancel = false;
    m_list.Notifications().OnEdit(NameOf(cell), cancel);
    if (cancel || window.IsGone() || !m_list.Model().items.FindCell(handle)) return false;
    const bool isAccepted = m_check.Accepts(cell, CVariant(GetCheckState(cell) == 0));
    return isAccepted && !window.IsGone() && m_list.Model().items.FindCell(handle);
}

void CEditSession::OnLayout() {
    const CWindowWatch window(m_list);
    MakeWindows();
    if (window.IsGone() || !IsOpen() || m_isBusy) return;
    CWindowListCell* cell = FindCell();
    if (!cell) return Close();
    PROTECTDELETEDOBJECT protect;
    if (!cell->CanEdit() || m_list.Look().settings.readOnly == ovReadOnly) {
        if (!Finish() && !window.IsGone()) Close();
        return;
    }
    EditorPlace place = FindEditorPlace(m_list, *cell);
    if (window.IsGone() || !IsOpen()) return;
    if (!IsRectEmpty(&place.rect)) {
        TakeLook(place);
        return m_frame->Move(place);
    }
    if (!Finish() && !window.IsGone() && IsOpen()) m_frame->Move(RECT());  // until its cell is back
}

void CEditSession::OnFocusChanged() {
    const CWindowWatch window(m_list);
    if (IsOpen() && CCellFocus(m_list).Get() != FindCell()) {
        CEditRequest& editor = m_list.Input().Editor();
        FindCell() ? editor.MoveOn() : editor.Finish();
    }
    if (window.IsGone()) return;
    if (m_isBusy || !m_check.HasLeftRow()) return;
    const ComPtr<IUnknown> holder = Keep();
    const CFlagScope busy(m_isBusy);
    m_check.CheckRow();
}

void CEditSession::DiscardValidation() {
    const ComPtr<IUnknown> holder = Keep();
    PROTECTDELETEDOBJECT protect;
    m_check.PutBack();
    Close();
}

void CEditSession::HoverButton(int button, const RECT& place) {
    CWindowListCell* cell = FindCell();
    const auto& buttons = Settings().buttons.All();
    if (!cell || button < 0 || button >= static_cast<int>(buttons.size())) return m_list.ToolTip().Leave();
    constexpr long Distance = 4;
    m_list.ToolTip().Show({.title = buttons[button].toolTipTitle, .caption = buttons[button].toolTip},
                          {NameOf(*cell), place, {place.right + Distance, place.top}});
}
