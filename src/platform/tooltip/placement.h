// Where a tooltip stands.
#pragma once

#include <windows.h>

// How a tooltip lies relative to its point: hosts give these numbers. The last four centre it on the other axis.
enum class ToolTipAlignment {
    BelowRight = 0,  // its top left corner is at the point
    BelowLeft = 1,
    AboveRight = 2,
    AboveLeft = 3,
    Centred = 0x10,
    Right = 0x11,
    Left = 0x12,
    Below = 0x13,
    Above = 0x14
};

RECT PlaceToolTip(POINT point, SIZE size, ToolTipAlignment alignment);
// Moves the rectangle, as little as it takes, so that it lies inside; one too large starts at the top left.
RECT KeepWithin(const RECT& rect, const RECT& bounds);
// The monitor that is nearest to the point, whole or without the taskbar.
RECT MonitorRectAt(POINT point);
RECT WorkAreaAt(POINT point);
