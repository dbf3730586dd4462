// Which keys stay in the text field over a cell, and which lead on to other cells.
#pragma once

#include <windows.h>

#include "model/editor/editor_options.h"

struct FieldKey {
    WPARAM key;
    bool shift;
    bool isHeld;  // the keyboard repeats it: it stops where the text ends
    DWORD selectionStart, selectionEnd, length;
    bool isMultiLine;
    bool isFirstLine, isLastLine;  // where the caret stands
};
bool LeavesField(const FieldKey& press, const CEditorOptions& options);

// The same where nothing is typed: there is no caret that could want the key.
bool LeavesLabel(WPARAM key, const CEditorOptions& options);
