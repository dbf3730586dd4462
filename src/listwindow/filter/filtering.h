// Filters the rows of a list anew, and tells its host before and after.
#pragma once

#include <windows.h>

class CWindowList;

// Who types filters when this long after the last key.
constexpr DWORD TypingPause = 500;  // milliseconds

void ApplyFilter(CWindowList& list);  // as columns, criteria and prompt are now
void ClearFilter(CWindowList& list);
