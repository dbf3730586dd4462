// How bright a colour is, to choose what can be read on it.
#pragma once

#include <windows.h>

inline bool IsDark(COLORREF colour) { return GetRValue(colour) + GetGValue(colour) + GetBValue(colour) < 3 * 128; }
