// Ctrl+A in a field of one line, which the system leaves to its owner.
#pragma once

#include <windows.h>

// True when the message is answered by that.
inline bool SelectsAll(HWND field, UINT message, WPARAM wParam) {
    constexpr WPARAM CharacterOfCtrlA = 1;
    if (message == WM_CHAR) return wParam == CharacterOfCtrlA;
    const bool isCommand =
        message == WM_KEYDOWN && wParam == 'A' && GetKeyState(VK_CONTROL) < 0 && GetKeyState(VK_MENU) >= 0;
    if (isCommand) SendMessageW(field, EM_SETSEL, 0, -1);
    return isCommand;
}
