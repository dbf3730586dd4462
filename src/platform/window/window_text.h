// What stands in a window: the title of a frame, the text of a field.
#pragma once

#include <windows.h>

#include <string>

inline std::wstring TextOfWindow(HWND window) {
    std::wstring text(window ? GetWindowTextLengthW(window) : 0, L'\0');
    if (!text.empty()) text.resize(GetWindowTextW(window, text.data(), static_cast<int>(text.size() + 1)));
    return text;
}
