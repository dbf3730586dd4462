// A small screen reader. Of the control it knows what the system tells every program of this kind, and nothing else.
#pragma once

#include <windows.h>

#include <string>

// A line for each part that is seen, indented as they lie in each other: "cell: Wires (selected)".
std::wstring ReadAloud(HWND window);
std::wstring ReadAt(POINT onScreen);  // the innermost part there, in whatever window of the program

// What it was told since the last call, a line for each event: "focus cell: Wires". It listens from the first call on.
std::wstring TakeHeard();

// The first part whose line begins so; false where none does, or where it refuses.
bool SelectPart(HWND window, const std::wstring& line, long flags);  // SELFLAG_…
bool PressPart(HWND window, const std::wstring& line);
