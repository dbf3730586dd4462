// A part of a window that works as a button and can also be dragged away, as column headers can.
#pragma once

#include <windows.h>

#include <functional>

#include "platform/window/input.h"

namespace track {

struct PushButton {
    HWND window;
    RECT rect;                                 // in the window's client coordinates
    std::function<void(bool isPressed)> show;  // at first, and whenever the mouse leaves or comes back
    bool canBeDragged = false;  // by moving the mouse or leaving it; otherwise the user may move, leave and come back
    DWORD holdTime = 500;       // milliseconds after which the first move drags; before, it takes two moves
};

enum class PushResult {
    Cancelled,
    Clicked,  // the button went up inside
    Dragged   // it is still down: the caller starts its drag
};

// A handler may destroy the window meanwhile. That cancels; the caller asks a CWindowWatch before it goes on.
PushResult TrackPushButton(const PushButton& button, IInput& input = SystemInput());

}  // namespace track
