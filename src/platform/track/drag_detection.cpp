#include "platform/track/drag_detection.h"

#include <cstdlib>

#include "platform/dpi.h"
#include "platform/window/message_pump.h"
#include "platform/window/mouse_capture.h"
#include "platform/window/mouse_loop.h"
#include "platform/window/mouse_release.h"

namespace track {
namespace {

bool IsOnlyButtonDown(MouseButton button, const IInput& input) {
    for (const MouseButton each : {MouseButton::Primary, MouseButton::Secondary, MouseButton::Middle}) {
        if (input.IsButtonDown(each) != (each == button)) return false;
    }
    return true;
}

bool EndsWait(const MSG& message) {
    const bool isButton = message.message > WM_MOUSEMOVE && message.message <= WM_MOUSELAST;
    const bool isKey = message.message == WM_KEYDOWN || message.message == WM_SYSKEYDOWN;
    const bool isHeld = message.wParam == VK_SHIFT || message.wParam == VK_CONTROL;  // and repeats
    return isButton || (isKey && !isHeld);
}

}  // namespace

bool IsClick(POINT press, POINT now) {
    return std::abs(now.x - press.x) < DPIScaleX(GetSystemMetrics(SM_CXDRAG)) &&
           std::abs(now.y - press.y) < DPIScaleY(GetSystemMetrics(SM_CYDRAG));
}

bool DetectDrag(HWND window, POINT press, IInput& input) {
    if (GetCapture() || !IsWindow(window)) return false;
    bool isDrag = false;
    const auto step = [&](POINT cursor) {
        isDrag = IsOnlyButtonDown(MouseButton::Primary, input) && !IsClick(press, cursor);
        return isDrag || !IsOnlyButtonDown(MouseButton::Primary, input);
    };
    CaptureMouseLoop({.window = window, .step = step}, input);
    return isDrag;
}

std::optional<ULONGLONG> AwaitDrag(const DragWait& wait, IInput& input) {
    constexpr DWORD Interval = 10;
    const CMouseCapture capture(wait.window);
    CMessagePump pump(wait.window, input);
    const ULONGLONG start = input.Ticks();
    ULONGLONG rested = 0;
    while (capture.IsHeld()) {
        // A quick hand has let go already.
        if (const auto release = FindWaitingRelease(wait.button)) {
            return IsClick(wait.press, *release) ? std::nullopt : std::optional(rested);
        }
        if (!IsOnlyButtonDown(wait.button, input)) return {};
        // It rests as long as it is seen there: on a busy machine much time may pass before a quick move is noticed.
        const ULONGLONG now = input.Ticks();
        if (!IsClick(wait.press, input.Cursor())) return rested;
        rested = now - start;
        MSG message;
        const Pumped pumped = pump.Next(message, Interval);
        if (pumped == Pumped::Ended) return {};
        if (pumped == Pumped::Idle) continue;
        if (EndsWait(message)) {
            PostMessageW(message.hwnd, message.message, message.wParam, message.lParam);
            return {};
        }
        Dispatch(message);
    }
    return {};
}

}  // namespace track
