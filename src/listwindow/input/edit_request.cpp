#include "listwindow/input/edit_request.h"

#include "listwindow/input/cell_focus.h"
#include "listwindow/list_window.h"
#include "platform/window/messages.h"

bool CEditRequest::MayOpen(CWindowListCell& cell) const {
    return m_list.Look().settings.readOnly != ovReadOnly && m_editing->CanOpen(cell);
}

void CEditRequest::Ask() {
    const HWND window = m_list.GetWindow();
    if (!m_list.Look().settings.autoEdit || m_editing->IsOpen() || !m_list.Look().HasFocus()) return;
    MSG waiting;
    if (!PeekMessageW(&waiting, window, message::EditOpen, message::EditOpen, PM_NOREMOVE)) {
        PostMessageW(window, message::EditOpen, 0, 0);
    }
}

void CEditRequest::OnOpen() {
    CWindowListCell* cell = m_editing->IsOpen() ? nullptr : CCellFocus(m_list).Get();
    if (cell && MayOpen(*cell)) m_editing->Open(*cell);
}

bool CEditRequest::Finish() {
    MSG waiting;
    while (PeekMessageW(&waiting, m_list.GetWindow(), message::EditOpen, message::EditOpen, PM_REMOVE)) {}
    return !m_editing->IsOpen() || m_editing->Finish();
}

bool CEditRequest::TakesTyping(CWindowListCell& cell) const {
    return m_list.Look().settings.autoEdit && MayOpen(cell);
}

void CEditRequest::OpenWith(CWindowListCell& cell, wchar_t typed) {
    m_editing->Open(cell, {&typed, 1});
}
