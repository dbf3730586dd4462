// Rectangles on their way between windows and the screen.
#pragma once

#include <windows.h>

// Null is the screen.
inline RECT MapRect(HWND from, HWND to, RECT rect) {
    MapWindowPoints(from, to, reinterpret_cast<POINT*>(&rect), 2);
    return rect;
}
inline RECT OnScreen(HWND window, const RECT& rect) { return MapRect(window, nullptr, rect); }

inline RECT PlaceInParent(HWND child) {
    RECT rect = {};
    GetWindowRect(child, &rect);
    return MapRect(nullptr, GetParent(child), rect);
}
