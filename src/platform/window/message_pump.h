// The message pump of every loop that runs inside a handler: drags, pressed buttons, drop-downs.
#pragma once

#include <windows.h>

#include "platform/window/input.h"

enum class Pumped {
    Message,  // one was taken; the caller looks at it and dispatches it
    Idle,     // none came in the given time
    Ended     // the program quits or the loop's window is gone: leave, and touch nothing of the window
};

// Every thread that runs a loop has one pump for it. WM_QUIT stays in the queue for the program's own loop.
class CMessagePump {
public:
    explicit CMessagePump(HWND window, IInput& input = SystemInput()) : m_window(window), m_input(input) {}

    Pumped Next(MSG& message, DWORD milliseconds);

private:
    Pumped Take(MSG& message);

    HWND m_window;
    IInput& m_input;
};

void Dispatch(const MSG& message);

// The next one that was typed there. The system hands out WM_QUIT whatever it is asked for: that stays here too.
bool TakeCharacter(HWND window, MSG& character);
