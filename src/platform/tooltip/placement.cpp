/*
 * Works out a tooltip's rectangle from a point, a size and an alignment, and can then push it back
 * inside given bounds, such as those of the monitor nearest to a point.
 */
#include "platform/tooltip/placement.h"

#include <algorithm>

namespace {

MONITORINFO MonitorAt(POINT point) {
    MONITORINFO info = {};
    // The call fails unless the size is filled in beforehand.
    info.cbSize = sizeof(info);
    GetMonitorInfoW(MonitorFromPoint(point, MONITOR_DEFAULTTONEAREST), &info);
    return info;
}

POINT CornerOf(POINT point, SIZE size, int alignment) {
    constexpr int CentredBits = 0xF0;
    constexpr int SideBits = 0x0F;
    if (alignment & CentredBits) {
        const POINT centred = {point.x - size.cx / 2, point.y - size.cy / 2};
        switch (alignment & SideBits) {
            case 1:
                return {point.x, centred.y};
            case 2:
                return {point.x - size.cx, centred.y};
            case 3:
                return {centred.x, point.y};
            case 4:
                return {centred.x, point.y - size.cy};
        }
        return centred;
    }
    // Bit 0 puts it to the left, bit 1 above: for a 40 by 20 tooltip at (100, 100), AboveLeft
    // gives the corner (60, 80).
    return {alignment & 1 ? point.x - size.cx : point.x, alignment > 1 ? point.y - size.cy : point.y};
}

}  // namespace

RECT PlaceToolTip(POINT point, SIZE size, ToolTipAlignment alignment) {
    const POINT corner = CornerOf(point, size, static_cast<int>(alignment));
    return {corner.x, corner.y, corner.x + size.cx, corner.y + size.cy};
}

RECT KeepWithin(const RECT& rect, const RECT& bounds) {
    RECT kept = rect;
    OffsetRect(&kept, std::min<LONG>(0, bounds.right - kept.right), std::min<LONG>(0, bounds.bottom - kept.bottom));
    // Left and top come last so that they win when the rectangle is too large: 90 to 240 within 0
    // to 100 first moves to -50, then to 0.
    OffsetRect(&kept, std::max<LONG>(0, bounds.left - kept.left), std::max<LONG>(0, bounds.top - kept.top));
    return kept;
}

RECT MonitorRectAt(POINT point) { return MonitorAt(point).rcMonitor; }
RECT WorkAreaAt(POINT point) { return MonitorAt(point).rcWork; }
