// The mouse over an open editor: the control's host hears of it as of the rest of the list.
#pragma once

#include <windows.h>

class CWindowList;

// From now on, for the window and those in it.
void TellMouseOf(HWND editor, CWindowList& list);
