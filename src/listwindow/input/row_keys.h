// Carries out what keys do on the rows.
#pragma once

#include "listwindow/input/cell_focus.h"
#include "listwindow/input/key_aim.h"
#include "listwindow/input/key_command.h"
#include "listwindow/input/typing_search.h"

class CEditRequest;

class CRowKeys {
public:
    CRowKeys(CWindowList& list, CEditRequest& editor) : m_list(list), m_editor(editor), m_search(list), m_cell(list) {}

    CTypingSearch& Search() { return m_search; }

    void OnKeyDown(WPARAM key, HeldKeys keys, CKeyAim aim);
    void OnKeyUp(WPARAM key, HeldKeys keys);
    void OnChar(wchar_t character, HeldKeys keys);
    // Which keys go on to the list while an editor is open in which nothing was done yet.
    bool LeadsOn(WPARAM key, HeldKeys keys) const;

private:
    KeyPress StateFor(WPARAM key, HeldKeys keys) const;
    void ChooseRow(WPARAM key);
    void Do(KeyCommand command, HeldKeys keys);
    bool ReadsToRight() const;

    void MoveIntoView(const CWindowListItem& focus);
    // The row is null where the one that the key is meant for has gone.
    CWindowListItem* FindBeside(const CWindowListItem* row, bool down) const;
    void MoveRow(CWindowListItem* row, bool down, HeldKeys keys);
    void MovePage(const CWindowListItem* row, bool down, HeldKeys keys);
    void MoveCell(const CWindowListItem& row, Side side, HeldKeys keys);
    void MoveToEnd(bool atBottom, HeldKeys keys);
    void MoveTo(CWindowListItem* item, HeldKeys keys);
    void ExpandAll(CWindowListItem& top);
    CWindowListCell* FindBox() const;  // that Space means
    void ToggleCheck(bool backwards);

    CWindowList& m_list;
    CEditRequest& m_editor;
    CTypingSearch m_search;
    CCellFocus m_cell;
    CKeyAim m_aim;               // of the key that is at work
    WPARAM m_pressed = 0;        // the key whose release may open an editor
    bool m_isSignTaken = false;  // by the tree: it isn't typed
};
