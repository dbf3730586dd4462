// The borders that the system draws around a window.
#pragma once

#include <windows.h>

// Of an AppearanceEnum; other values draw none.
void ShowBorder(HWND window, long appearance);
