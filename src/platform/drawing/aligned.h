// Where something stands in a room that is larger.
#pragma once

#include <windows.h>

#include <algorithm>

#include "platform/drawing/gdi.h"

// What is free before it: none of it at the place 0, half at 1, all from 2 on.
inline long Aligned(long free, long place) { return free * std::min(place, 2L) / 2; }

// The places that the flags of DrawText name.
inline long PlaceAcross(UINT flags) { return flags & DT_RIGHT ? 2 : flags & DT_CENTER ? 1 : 0; }
inline long PlaceDown(UINT flags) { return flags & DT_BOTTOM ? 2 : flags & DT_VCENTER ? 1 : 0; }

inline RECT CentredIn(const RECT& room, SIZE size) {
    const LONG left = room.left + Aligned(Width(room) - size.cx, 1),
               top = room.top + Aligned(Height(room) - size.cy, 1);
    return {left, top, left + size.cx, top + size.cy};
}
