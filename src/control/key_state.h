// The keys held while the present message was sent, as events and containers are told of them.
#pragma once

#include <windows.h>

inline bool IsDown(int key) { return GetKeyState(key) < 0; }

// 1 for Shift, 2 for Ctrl, 4 for Alt.
inline short ShiftState() {
    return (IsDown(VK_SHIFT) ? 1 : 0) | (IsDown(VK_CONTROL) ? 2 : 0) | (IsDown(VK_MENU) ? 4 : 0);
}
