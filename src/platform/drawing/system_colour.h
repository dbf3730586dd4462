// Colours that the user has chosen for all programs, as colour values that follow them.
#pragma once

#include <windows.h>
#include <olectl.h>

constexpr OLE_COLOR SystemColour(int index) { return 0x80000000 | index; }  // COLOR_WINDOW and its like
