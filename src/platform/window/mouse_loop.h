// Follows the mouse from a press until the button goes up, while every window goes on painting and answering.
#pragma once

#include <windows.h>

#include <functional>
#include <optional>

#include "platform/window/input.h"

struct MouseLoop {
    HWND window;  // has the mouse captured during the loop
    // Called every few milliseconds with the mouse's place on the screen, also while it rests, and a last time where
    // the button went up, wherever that is. True ends the loop.
    std::function<bool(POINT cursor)> step;
    MouseButton button = MouseButton::Primary;
    std::optional<RECT> within = {};  // no step while the cursor is outside this part of the screen
    DWORD interval = 10;              // milliseconds from one step to the next
    // Answers keys other than Escape, Shift and Ctrl. Unless it returns true, they end the loop.
    std::function<bool(WPARAM key)> onKey = {};
};

struct MouseLoopResult {
    bool completed = false;   // false: Escape, another window took the mouse, or the button was not down at all
    bool windowGone = false;  // the window was destroyed: its owner returns without touching it
};

MouseLoopResult CaptureMouseLoop(const MouseLoop& loop, IInput& input = SystemInput());
