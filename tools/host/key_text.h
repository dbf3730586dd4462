// Keys written as text: "Hello{Enter}^c+{Down 3}". Braces name a key and may repeat it; ^ + % hold Ctrl, Shift and
// Alt for the next key.
#pragma once

#include <windows.h>

#include <string_view>
#include <vector>

struct KeyStroke {
    WORD key = 0;           // a virtual key, or 0
    wchar_t character = 0;  // when no key of the keyboard gives it
    bool shift = false;
    bool control = false;
    bool alt = false;
};

// Throws when a key's name is unknown.
std::vector<KeyStroke> KeyStrokesOf(std::wstring_view text);
