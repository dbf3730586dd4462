// Carries out what keys do on the rows.
#pragma once

#include "listwindow/input/cell_focus.h"
#include "listwindow/input/key_command.h"
#include "listwindow/input/typing_search.h"

class CEditRequest;

class CRowKeys {
public:
    CRowKeys(CWindowList& list, CEditRequest& editor) : m_list(list), m_editor(editor), m_search(list), m_cell(list) {}

    CTypingSearch& Search() { return m_search; }

    void OnKeyDown(WPARAM key, HeldKeys keys);
    void OnKeyUp(WPARAM key, HeldKeys keys);
    void OnChar(wchar_t character, HeldKeys keys);
    // Which keys go on to the list while an editor is open in which nothing was done yet.
    bool LeadsOn(WPARAM key, HeldKeys keys) const;

private:
    KeyPress StateFor(WPARAM key, HeldKeys keys) const;
    void Do(KeyCommand command, HeldKeys keys);
    bool ReadsToRight() const;

    void MoveIntoView(const CWindowListItem& focus);
    void MoveRow(CWindowListItem& focus, bool down, HeldKeys keys);
    void MovePage(CWindowListItem& focus, bool down, HeldKeys keys);
    void MoveCell(CWindowListItem& focus, Side side, HeldKeys keys);
    void MoveToEnd(bool atBottom, HeldKeys keys);
    void MoveTo(CWindowListItem* item, HeldKeys keys);
    void ExpandAll(CWindowListItem& top);
    CWindowListCell* FindBox() const;  // that Space means
    void ToggleCheck(bool backwards);

    CWindowList& m_list;
    CEditRequest& m_editor;
    CTypingSearch m_search;
    CCellFocus m_cell;
    WPARAM m_pressed = 0;        // the key whose release may open an editor
    bool m_isSignTaken = false;  // by the tree: it isn't typed
};
