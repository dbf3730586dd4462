// Right after a button went down: does the user click, or drag what lies there?
#pragma once

#include <windows.h>

#include <optional>

#include "platform/window/input.h"

namespace track {

// A press that stays within the few pixels of a hand that trembles is a click, however long it lasts.
bool IsClick(POINT press, POINT now);

// True as soon as the mouse leaves these few pixels with the primary button down. The press is a point of the screen.
bool DetectDrag(HWND window, POINT press, IInput& input = SystemInput());

struct DragWait {
    HWND window;
    POINT press;  // on the screen
    MouseButton button = MouseButton::Primary;
};

// The same for a press that is something else when it isn't a drag: its release stays in the queue, so that whoever
// goes on with it finds all as it was. Of a drag it tells for how many milliseconds the mouse rested first.
std::optional<ULONGLONG> AwaitDrag(const DragWait& wait, IInput& input = SystemInput());

}  // namespace track
