// Mouse and keys over an open editor: the control's host hears of the mouse as of the rest of the list, and each key
// waits until the one before is done.
#pragma once

#include <windows.h>

class CWindowList;

// From now on.
void WatchInputOf(HWND window, CWindowList& list);
void WatchInputInside(HWND editor, CWindowList& list);  // of the windows in it
