// Right after a button went down on something that can be dragged: does the user drag it, or hold the button in place?
#pragma once

#include <windows.h>

#include "platform/window/input.h"

namespace track {

// True as soon as the mouse leaves the few pixels around its place with the primary button down.
bool DetectDrag(HWND window, IInput& input = SystemInput());
// True when the button is still down there after a moment.
bool DetectHold(HWND window, IInput& input = SystemInput());

}  // namespace track
