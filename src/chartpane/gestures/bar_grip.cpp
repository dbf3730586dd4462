/*
 * Tells which part of a bar a point takes hold of: the percent handle goes first, then the ends,
 * then the middle.
 */
#include "chartpane/gestures/bar_grip.h"

#include <algorithm>

#include "platform/dpi.h"
#include "platform/drawing/gdi.h"

// However narrow the bar is, a third of it is left to move it.
BarGrip GripAt(const BarHandles& handles, POINT point) {
    constexpr int Handle = 6;
    const auto& [left, top, right, bottom] = handles.bar;
    const long width = DPIScaleX(Handle), height = DPIScaleY(Handle);
    if (handles.canPullPercent && right - left > width) {
        const long x = handles.finished.right - width / 2;
        const long y = handles.finished.top + (Height(handles.finished) - height) / 2;
        const RECT handle = {x, y, x + width, y + height};
        if (PtInRect(&handle, point)) return BarGrip::Percent;
    }
    if (!PtInRect(&handles.bar, point)) return BarGrip::None;
    // With a width of 6, a bar from 0 to 12 is taken by its start at 0 to 3, by its end at 8 to 11
    // and by its middle at 4 to 7.
    if (handles.canPullStart && point.x < std::min(left + width, (2 * left + right) / 3)) return BarGrip::Start;
    if (handles.canPullEnd && point.x >= std::max(right - width, (left + 2 * right) / 3)) return BarGrip::End;
    return handles.canMove ? BarGrip::Middle : BarGrip::None;
}
