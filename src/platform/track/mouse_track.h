// A drag with the mouse inside the control: an image follows, the window scrolls at its edges, keys choose what
// happens.
//
//     const TrackResult drag = TrackMouse({.window = GetWindow(),
//                                          .move = [&](POINT& point, ULONGLONG) { return PlaceAt(point); },
//                                          .imageSize = {80, 20},
//                                          .drawImage = [&](HDC dc, const RECT& rect) { … }});
//     if (drag.isDropped) DropAt(drag.point);
#pragma once

#include <windows.h>

#include <functional>
#include <optional>

#include "platform/track/auto_scroll.h"
#include "platform/track/drag_widget.h"
#include "platform/track/operation.h"
#include "platform/window/input.h"

namespace track {

struct Place {
    bool isRefused = false;   // the image stays where it was, and so does the point of the result
    bool cancels = false;     // a release here drops nothing
    bool isImageNew = false;  // it is drawn again
};

// All points and rectangles are those of the screen.
struct MouseTrack {
    HWND window;
    // Asked at each place of the mouse; may correct the point. `rested` is for how many milliseconds the mouse was seen
    // at the place before: a program that is held up sees none of that.
    std::function<Place(POINT& point, ULONGLONG rested)> move = {};
    SIZE imageSize = {};  // centred on the point; empty: no image
    Painter drawImage = {};
    WidgetLook imageLook = {.alpha = 212};
    std::optional<RECT> grabbed = {};  // what was under the mouse: the image keeps its place below it
    MousePointers pointers = {};
    AutoScroll scroll = {};
    DWORD delay = 0;  // milliseconds that the mouse must rest first; a drag that moves sooner ends at once
    MouseButton button = MouseButton::Primary;
};

struct TrackResult {
    bool isDropped = false;
    Operation operation = Operation::Default;
    POINT point = {};         // the last that wasn't refused
    ULONGLONG rested = 0;     // at the last place, before the button went up
    bool windowGone = false;  // the window was destroyed: its owner returns without touching it
};

TrackResult TrackMouse(const MouseTrack& track, IInput& input = SystemInput());

}  // namespace track
