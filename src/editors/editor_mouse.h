// The mouse over an open editor: the control's host hears of it as of the rest of the list.
#pragma once

#include <windows.h>

class CWindowList;

// From now on.
void TellMouseOf(HWND window, CWindowList& list);
void TellMouseInside(HWND editor, CWindowList& list);  // of the windows in it
