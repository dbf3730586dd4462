#include "platform/track/push_button.h"

#include "platform/window/mouse_loop.h"
#include "platform/window/mouse_release.h"

namespace track {
namespace {

bool IsInside(const PushButton& button, POINT cursor) {
    ScreenToClient(button.window, &cursor);
    return PtInRect(&button.rect, cursor);
}

}  // namespace

PushResult TrackPushButton(const PushButton& button, IInput& input) {
    constexpr ULONGLONG Never = ~0ull;
    POINT last = PlaceOfPressed(MouseButton::Primary, input);
    if (!IsInside(button, last)) {  // a quick hand
        const bool isOut = button.canBeDragged && input.IsButtonDown(MouseButton::Primary);
        return isOut ? PushResult::Dragged : PushResult::Cancelled;
    }

    bool isPressed = true;
    bool isDragged = false;
    ULONGLONG dragsFrom = input.Ticks() + button.holdTime;
    const auto step = [&](POINT cursor) {
        const bool hasMoved = cursor.x != last.x || cursor.y != last.y;
        last = cursor;
        if (!hasMoved) return false;
        const bool isInside = IsInside(button, cursor);
        if (isInside != isPressed) button.show(isPressed = isInside);
        const ULONGLONG now = input.Ticks();
        isDragged = button.canBeDragged && (!isInside || now >= dragsFrom) && input.IsButtonDown(MouseButton::Primary);
        dragsFrom = isInside ? now : Never;
        return isDragged;
    };

    button.show(true);
    const MouseLoopResult loop = CaptureMouseLoop({.window = button.window, .step = step}, input);
    if (loop.windowGone) return PushResult::Cancelled;
    if (isPressed) button.show(false);
    if (isDragged) return PushResult::Dragged;
    return loop.completed && isPressed ? PushResult::Clicked : PushResult::Cancelled;
}

}  // namespace track
