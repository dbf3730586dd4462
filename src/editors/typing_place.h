// Where somebody was writing as his editor closed under him.
#pragma once

#include <windows.h>

#include <string>

#include "model/handle_table.h"

struct TypingPlace {
    HCELL cell = 0;
    std::wstring first, text;     // as it stood there before he wrote, and as he left it
    std::wstring stored;          // what became of it
    DWORD anchor = 0, caret = 0;  // the ends of the selection
    bool isTyped = false;         // by him, and not as it stood there
    bool isBegun = false;         // he has typed, or put the caret where he wants to
    bool isBelow = false;         // in a note that has dropped down
    bool hasLines = false;
};
