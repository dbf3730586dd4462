// What a key does in the list, by the state that the list is in.
#pragma once

#include <windows.h>

#include "listwindow/input/press_command.h"

enum class KeyCommand {
    None,
    RowAbove,
    RowBelow,
    PageUp,
    PageDown,
    FirstRow,
    LastRow,
    CellLeft,  // and on to the row above
    CellRight,
    NextColumn,
    PreviousColumn,
    ToggleSelected,
    Collapse,
    Expand,
    ExpandBelow,  // the row with all that it holds
    ExpandAll,
    ShortenSearch,
    SearchOn,
    OpenEditor,
    Undo,
    Redo
};

struct KeyPress {
    WPARAM key = 0;
    HeldKeys keys = {};
    bool isSingleSel = true;
    bool autoSearch = true;
    bool autoEdit = true;
    bool expandOnKeys = true;
    // The row with the focus.
    bool isExpanded = false;
    bool hasChildren = false;
    bool showsButton = false;   // also one that has no children yet
    bool isBesideTree = false;  // the cell with the focus, where typing opens an editor
};

KeyCommand CommandOf(const KeyPress& press);
inline bool LeadsToRow(KeyCommand command) {
    return command >= KeyCommand::RowAbove && command <= KeyCommand::PageDown;
}
inline bool IsUndo(KeyCommand command) { return command == KeyCommand::Undo || command == KeyCommand::Redo; }
// For the row that a key leads to.
SelectionStep StepOfKeys(HeldKeys keys, bool isSingleSel);
// The keypad's signs, which work on the tree.
bool IsTreeSign(WPARAM key);
// Navigation ends the editing of a cell.
bool LeavesCell(WPARAM key);
// Part of what the user writes, in whatever row he means by now.
bool IsWriting(WPARAM key);
// What a text field takes for itself: a key as it goes down, and the character that comes of it.
bool IsForText(WPARAM key, HeldKeys keys, bool hasLines);
bool IsText(wchar_t character, HeldKeys keys);
// The release of a key that led to a cell, or would have typed into it, opens its editor.
bool AsksForEditor(WPARAM key, HeldKeys keys, bool isSingleSel);
