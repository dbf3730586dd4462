// The system's dialog in which the user chooses files to open.
#pragma once

#include <windows.h>

#include <string>
#include <vector>

struct FileQuestion {
    const wchar_t* title;
    const wchar_t* filter;  // as the system wants it: "Icons (*.ico)\0*.ico\0"
    bool severalFiles = false;
};

// Whole paths; none when the user cancels.
std::vector<std::wstring> AskForFiles(HWND owner, const FileQuestion& question);
