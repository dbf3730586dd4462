// Opens the editor of the focused cell once the click or the key that asked for it has been handled.
#pragma once

#include "model/editor/cell_editing.h"

class CWindowList;

class CEditRequest {
public:
    explicit CEditRequest(CWindowList& list) : m_list(list) {}

    void SetEditing(ICellEditing* editing);  // null: nothing can be edited any more
    ICellEditing& Editing() const { return *m_editing; }

    void Ask();                  // does nothing where editors don't open by themselves (AutoEdit)
    void AskInPassing();         // the same for a key that led to the cell
    void OnOpen(WPARAM sender);  // "WM_EDITOPEN"
    // Before the user goes elsewhere: what was asked for is forgotten. False when he has to stay in the open editor.
    bool Finish();
    bool Interrupt();  // the same where he only looks elsewhere
    // The same when the host moves the focus: editing goes on in the cell that it comes to.
    bool MoveOn();

    bool TakesTyping(CWindowListCell& cell) const;
    void OpenWith(CWindowListCell& cell, wchar_t typed);

private:
    bool MayOpen(CWindowListCell& cell) const;

    CWindowList& m_list;
    ICellEditing* m_editing = &ICellEditing::Nobody();
    bool m_isAsked = false;  // the message is on its way
    bool m_isPassing = false;
};
