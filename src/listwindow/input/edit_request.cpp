/*
 * Opens a cell's editor by a message that Ask posts to the list's own window, so whatever is being
 * handled ends first and OnOpen acts afterwards. m_isAsked links the two: Finish and Interrupt
 * clear it, and the message, which stays in the queue, then opens nothing.
 */
#include "listwindow/input/edit_request.h"

#include <utility>

#include "listwindow/input/cell_focus.h"
#include "listwindow/input/list_input.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "platform/window/messages.h"

// Others may send the message too, and mean it.
constexpr WPARAM OfTheList = 1;

void CEditRequest::SetEditing(ICellEditing* editing) {
    m_editing = editing ? editing : &ICellEditing::Nobody();
    m_list.Look().editing = m_editing;
}

bool CEditRequest::MayOpen(CWindowListCell& cell) const {
    return m_list.Look().settings.readOnly != ovReadOnly && m_editing->CanOpen(cell);
}

// Ask resets m_isPassing, so the mark can only be set after it; it stays false where no request is
// pending.
void CEditRequest::AskInPassing() {
    Ask();
    m_isPassing = m_isAsked;
}

void CEditRequest::Ask() {
    m_isPassing = false;
    if (!m_list.Look().settings.autoEdit || m_editing->IsOpen() || !m_list.Look().HasFocus()) return;
    m_isAsked = true;
    PostMessageW(m_list.GetWindow(), message::EditOpen, OfTheList, 0);
}

void CEditRequest::OnOpen(WPARAM sender) {
    // The flag is used up whoever sent the message. Of two messages posted by Ask, the first opens
    // the editor and the second counts as withdrawn.
    const bool isWithdrawn = !std::exchange(m_isAsked, false) && sender == OfTheList;
    CWindowListCell* cell = isWithdrawn || m_editing->IsOpen() ? nullptr : CCellFocus(m_list).GetTyped();
    if (!cell || !MayOpen(*cell)) return;
    m_list.Input().Search().End();
    std::exchange(m_isPassing, false) ? m_editing->OpenInPassing(*cell) : m_editing->Open(*cell);
}

bool CEditRequest::Finish() {
    m_isAsked = false;
    return m_editing->Finish();
}

bool CEditRequest::Interrupt() {
    m_isAsked = false;
    return m_editing->Interrupt();
}

bool CEditRequest::MoveOn() {
    // Read before Finish, which may close the editor.
    const bool wasOpen = m_editing->IsOpen();
    const CWindowWatch window(m_list);
    if (!Finish()) return false;
    if (wasOpen && !window.IsGone()) Ask();
    return true;
}

bool CEditRequest::TakesTyping(CWindowListCell& cell) const { return m_list.Look().settings.autoEdit && MayOpen(cell); }

void CEditRequest::OpenWith(CWindowListCell& cell, wchar_t typed) {
    if (CWindowListCell* chosen = CCellFocus(m_list).ChooseTyped(cell)) m_editing->Open(*chosen, {&typed, 1});
}
