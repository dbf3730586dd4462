// Where a pressed button goes up, also when it has done so before anybody could handle that.
#pragma once

#include <optional>

#include "platform/window/input.h"
#include "platform/window/post_press.h"

inline UINT ReleaseMessage(MouseButton button) {
    switch (button) {
        case MouseButton::Primary:
            return WM_LBUTTONUP;
        case MouseButton::Secondary:
            return WM_RBUTTONUP;
        case MouseButton::Middle:
            return WM_MBUTTONUP;
    }
    return WM_NULL;
}

// Where the button went up on the screen. The message stays in the queue.
inline std::optional<POINT> FindWaitingRelease(MouseButton button) {
    MSG waiting;
    const UINT release = ReleaseMessage(button);
    const bool isThere = PeekMessageW(&waiting, nullptr, release, release, PM_NOREMOVE) && waiting.message == release;
    return isThere ? std::optional(PlaceOnScreen(waiting)) : std::nullopt;
}

// Where the mouse is, for whoever follows the press: after the release it may have gone on to something else.
inline POINT PlaceOfPressed(MouseButton button, const IInput& input) {
    const auto release = FindWaitingRelease(button);
    return release ? *release : input.Cursor();
}
