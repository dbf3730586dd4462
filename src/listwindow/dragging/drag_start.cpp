/*
 * Tells the kinds of press apart and waits until a press turns into a drag. PressKindOf reads the
 * message being handled, so it has to be asked before another one is fetched.
 */
#include "listwindow/dragging/drag_start.h"

#include "listwindow/list_window.h"
#include "platform/track/drag_detection.h"

namespace {

// The system marks the mouse messages that it makes of a finger's.
bool IsTouch() {
    // The low seven bits are left out of the comparison.
    constexpr LPARAM MarkBits = 0xFFFFFF80, Mark = 0xFF515780;
    return (GetMessageExtraInfo() & MarkBits) == Mark;
}

}  // namespace

PressKind PressKindOf(MouseButton button) {
    if (button == MouseButton::Secondary) return IsTouch() ? PressKind::LongTouch : PressKind::Secondary;
    return IsTouch() ? PressKind::Touch : PressKind::Primary;
}

bool AwaitRowDrag(CWindowList& list, const MousePress& press, bool restsFirst) {
    constexpr DWORD Rest = 256;
    const CWindowWatch window(list);
    POINT point = press.point;
    ClientToScreen(list.GetWindow(), &point);
    const auto rested = track::AwaitDrag({list.GetWindow(), point, press.button}, list.MouseAndKeys());
    // Rest before and during the wait add up: 100 and 200 pass the limit of 256.
    return rested && press.rested + *rested >= (restsFirst ? Rest : 0) && !window.IsGone();
}
