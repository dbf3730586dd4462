#include "editors/edit_session.h"

#include <utility>

#include "bars/item/typed_value.h"
#include "cells/row_cells.h"
#include "editors/edited_cell.h"
#include "editors/editor_types.h"
#include "editors/open_editor.h"
#include "editors/user_editor.h"
#include "listwindow/input/cell_focus.h"
#include "listwindow/input/list_input.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/check_states.h"
#include "model/editor/editor_settings.h"
#include "model/list_model.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"
#include "platform/flag_scope.h"

CEditSession::CEditSession(CWindowList& list) : m_list(list) {
    list.Input().Editor().SetEditing(this);
    list.Look().closedCells = &m_closed;
}

CEditSession::~CEditSession() {
    m_isBusy = true;  // the focus leaves what has dropped down, which would end the editor once more
    m_list.Input().Editor().SetEditing(nullptr);
    m_list.Look().closedCells = &IClosedCells::WithoutEditors();
    for (const auto& control : m_controls) {  // that is in the middle of an event lives on
        if (const auto alive = control.lock()) alive->SetEditor(nullptr);
    }
}

bool CEditSession::CanOpen(CWindowListCell& cell) {
    const EditorType* type = TypeOfEditor(cell);
    return type && type->make && cell.CanEdit() && ShowsOwnValue(m_list.Look(), cell);
}

void CEditSession::Open(CWindowListCell& cell, std::wstring_view typed) {
    const ComPtr<IUnknown> holder = Keep();
    PROTECTDELETEDOBJECT protect;
    OpenIn(cell, typed);
}

void CEditSession::OpenIn(CWindowListCell& cell, std::wstring_view typed, const TypingPlace* before) {
    // Of several characters that come at once the first one opened it.
    if (IsOpenOn(cell) && !typed.empty() && !m_isBusy) m_open->Editor().Insert(typed);
    if (IsOpen() || m_isBusy || !m_list.GetWindow()) return;
    m_interrupted.reset();
    Close();  // what its window left behind
    if (m_list.Look().settings.readOnly == ovReadOnly || !CanOpen(cell)) return;
    const CWindowWatch window(m_list);
    const CTypedAhead::CTurn turn(m_list.Input().TypedAhead());
    if (!OpenOver(cell, typed) || window.IsGone() || !IsOpen()) return;
    if (before) m_open->GoOn(*before);
    if (window.IsGone() || !IsOpen()) return;
    TellUserEditor(&IListNotifications::OnUserEditorOpen);
    if (!window.IsGone() && IsOpen()) m_open->TellOpen();
}

void CEditSession::OpenForHost(CWindowListCell& cell) {
    const ComPtr<IUnknown> holder = Keep();
    Open(cell, {});
    if (IsOpen()) m_list.Input().TypedAhead().LetIntoEditor();
}

void CEditSession::OpenInPassing(CWindowListCell& cell) {
    const ComPtr<IUnknown> holder = Keep();
    Open(cell, {});
    if (IsOpen()) m_open->SetPassing(true);
}

void CEditSession::OnPress() {
    if (m_open) m_open->OnPress();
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

    const EditorPlace place = FindEditorPlace(m_list, cell);
    if (!isThere() || IsRectEmpty(&place.rect)) return false;
    const CVariant value = GetCurrentValue(cell);
    if (!isThere()) return false;
    m_open = std::make_unique<COpenEditor>(m_list, *this, m_isBusy, cell);
    if (m_open->Open(place, value, typed)) return true;
    Close();
    return false;
}

HWND CEditSession::GetEditorWindow() const { return m_open ? m_open->GetWindow() : nullptr; }

bool CEditSession::HasWindow(HWND window) const { return window && IsOpen() && m_open->Editor().HasWindow(window); }

CWindowListCell* CEditSession::GetCell() const { return IsOpen() ? m_open->FindCell() : nullptr; }

bool CEditSession::IsOpenWith(const CEditorSettings& editor) const {
    return IsOpen() && &m_open->Settings() == &editor;
}

ComPtr<IUnknown> CEditSession::Keep() const { return m_list.Notifications().Holder(); }

const VARIANT* CEditSession::GetTypedValue(const CWindowListCell& cell) const {
    return m_isBusy || !IsOpenOn(cell) ? nullptr : m_open->GetTypedValue();
}

bool CEditSession::Finish() {
    m_interrupted.reset();
    if (!IsOpen() || m_isStored) return true;
    if (m_isBusy) return false;
    const ComPtr<IUnknown> holder = Keep();
    PROTECTDELETEDOBJECT protect;
    const CTypedAhead::CTurn turn(m_list.Input().TypedAhead());
    CloseUp();
    if (!Store()) {
        m_list.Input().TypedAhead().Forget();  // it was meant for other cells
        // After a message that the host showed, its form gives the focus to the list.
        if (GetFocus() == m_list.GetWindow()) SetFocus(GetEditorWindow());
        return false;
    }
    Close();
    return true;
}

bool CEditSession::Interrupt() {
    if (!IsOpen()) return true;
    if (m_isBusy || m_isStored) return Finish();
    const ComPtr<IUnknown> holder = Keep();
    PROTECTDELETEDOBJECT protect;
    const std::wstring keys = m_open->Editor().GetKeys();
    CloseUp();
    if (!IsOpen()) return true;
    auto typing = m_open->FindTyping();
    if (typing && !keys.empty()) typing->text = keys;
    // A key that has opened a dialog was meant for that: its letter is no part of the text.
    if (m_list.Look().HasFocus()) m_list.Input().TypedAhead().AddCharactersOf(GetEditorWindow());
    if (!Finish()) return false;
    CWindowListCell* cell = typing ? m_list.Model().items.FindCell(typing->cell) : nullptr;
    if (!cell) return true;
    typing->stored = VariantToText(GetCurrentValue(*cell));
    m_interrupted = std::move(typing);
    return true;
}

bool CEditSession::GoOn() {
    if (!m_interrupted || IsOpen() || m_isBusy) return false;
    const ComPtr<IUnknown> holder = Keep();
    PROTECTDELETEDOBJECT protect;
    const TypingPlace before = *std::exchange(m_interrupted, {});
    CWindowListItems& items = m_list.Model().items;
    CWindowListCell* cell = items.FindCell(before.cell);
    const bool isLocked = cell && items.Locked().IsLocked(cell->GetItem());  // programs open it: it has no focus
    const bool isThere = cell && (isLocked || cell == CCellFocus(m_list).GetTyped());
    if (!isThere || VariantToText(GetCurrentValue(*cell)) != before.stored) return false;
    OpenIn(*cell, {}, &before);
    return IsOpen();
}

bool CEditSession::WriteOn(UINT message, WPARAM key, const std::optional<TypingPlace>& typing) {
    if (typing && !IsOpen()) m_interrupted = typing;
    if (!GoOn()) return false;
    m_open->TakeTold(message, key);
    return true;
}

void CEditSession::GoOnIn(CWindowListCell& cell) {
    if (m_interrupted) m_interrupted->cell = cell.GetHandle();
}

void CEditSession::Discard() {
    m_interrupted.reset();
    Close();
}

// The focus may come back from what was dropped down.
void CEditSession::CloseUp() {
    const CFlagScope busy(m_isBusy);
    m_open->Editor().CloseUp();
}

bool CEditSession::Store() {
    if (!m_open->FindCell() || !m_open->HasNewValue()) return true;
    // Who has only picked something with the mouse chooses the row now.
    CWindowListCell* cell = m_open->ChooseRow() ? m_open->FindCell() : nullptr;
    if (!cell) return true;
    const std::optional<CVariant> value = ReadTyped(*cell, m_open->TakeValue());
    if (!value) {
        MessageBeep(MB_OK);
        return true;
    }
    const CWindowWatch window(m_list);
    const CFlagScope busy(m_isBusy);
    if (!m_open->Editor().MayStore()) return false;
    const CEditedCell edited(m_list, *cell);
    const bool isAccepted = m_check.Accepts(edited, *value);
    if (window.IsDeleted() || !IsOpen()) return true;  // the handler closed it
    if (!isAccepted) return !m_open->FindCell();       // nobody can correct it in rows that were loaded anew
    m_open->Settle();
    const CFlagScope stored(m_isStored);
    edited.Store(*value);
    return true;
}

void CEditSession::OnValueChanged(CWindowListCell& cell) {
    if (m_isBusy || !IsOpenOn(cell)) return;
    PROTECTDELETEDOBJECT protect;
    const CVariant value = GetCurrentValue(cell);
    if (IsOpen() && !m_open->Holds(value)) m_open->Reload(value);
}

// Whatever the editor is doing further up: its window goes now, its object when that is done.
void CEditSession::Close() {
    if (!m_open) return;
    const ComPtr<IUnknown> holder = Keep();
    const CTypedAhead::CTurn turn(m_list.Input().TypedAhead());
    CloseUp();
    const bool wasOpen = IsOpen();
    const CWindowWatch window(m_list);
    if (wasOpen) TellUserEditor(&IListNotifications::OnUserEditorClose);
    if (!m_open) return;
    {
        const CFlagScope busy(m_isBusy);
        COpenEditor* closed = m_open.release();
        closed->Close();
        DeleteLater(closed);
    }
    if (wasOpen && !window.IsGone()) m_list.Notifications().OnEditClose();
}

// The host fills the control when it opens; it reads it when it closes, and stores what the cell shall hold.
void CEditSession::TellUserEditor(void (IListNotifications::*event)(IDispatch*, CellName)) {
    const ComPtr<IDispatch> control = m_open->Editor().GetControl();
    CWindowListCell* cell = control ? m_open->FindCell() : nullptr;
    if (!cell || std::exchange(m_isTelling, true)) return;
    const CFlagScope busy(m_isBusy);
    (m_list.Notifications().*event)(control.Get(), NameOf(*cell));
    m_isTelling = false;
}

void CEditSession::CloseEditorOf(const CEditorSettings& editor) {
    if (IsOpenWith(editor)) Close();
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
    if (cell && cell->GetEditor().get() == &editor) OpenForHost(*cell);
    if (IsOpenWith(editor)) m_open->Editor().DropDown();
}

bool CEditSession::TakeKey(MSG& key) { return IsOpen() && m_open->Editor().TakeKey(key); }

bool CEditSession::MayCheck(CWindowListCell& cell, bool isChecked) {
    if (!cell.ShowsCheckValue()) return true;
    if (m_list.Look().settings.readOnly != ovReadWrite || cell.GetEditor()->locked) return false;
    const HCELL handle = cell.GetHandle();
    const CWindowWatch window(m_list);
    bool cancel = false;
    m_list.Notifications().OnEdit(NameOf(cell), cancel);
    if (cancel || window.IsGone() || !m_list.Model().items.FindCell(handle)) return false;
    const CEditedCell edited(m_list, cell);
    const CVariant value(isChecked);
    if (!m_check.Accepts(edited, value) || window.IsGone()) return false;
    if (m_list.Model().items.FindCell(handle)) return true;
    edited.Store(value);
    return false;
}

void CEditSession::OnLayout() {
    const CWindowWatch window(m_list);
    MakeWindows();
    if (window.IsGone() || !IsOpen() || m_isBusy) return;
    CWindowListCell* cell = m_open->FindCell();
    if (!cell) return Close();
    PROTECTDELETEDOBJECT protect;
    if (!cell->CanEdit() || m_list.Look().settings.readOnly == ovReadOnly) {
        if (!Finish() && !window.IsGone()) Close();
        return;
    }
    const bool hasRoom = !IsRectEmpty(&m_list.Layout().Areas().rows);  // a form may be laid out at no size meanwhile
    if (hasRoom) m_list.Scroller().KeepInView(*cell);
    if (window.IsGone() || !IsOpen() || !(cell = m_open->FindCell())) return;
    const EditorPlace place = FindEditorPlace(m_list, *cell);
    if (window.IsGone() || !IsOpen()) return;
    if (!IsRectEmpty(&place.rect)) return m_open->Move(place);
    if (!hasRoom) return m_open->Hide();
    if (!Finish() && !window.IsGone()) Close();  // nobody could correct a refused value there
}

void CEditSession::OnFocusChanged() {
    const CWindowWatch window(m_list);
    if (IsOpen() && CCellFocus(m_list).Get() != m_open->FindCell()) {
        CEditRequest& editor = m_list.Input().Editor();
        m_open->FindCell() ? editor.MoveOn() : editor.Finish();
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
