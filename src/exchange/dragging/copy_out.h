// Drags a copy of something out of the control, with its picture below the mouse.
#pragma once

#include <memory>

#include "platform/drawing/gdi.h"
#include "platform/track/drag_widget.h"

class CDragData;
class CListWithChart;
class CWindowList;

struct HeldPicture {
    SIZE size = {};  // empty: there is none
    track::Painter paint = {};
    long grip = 0;  // from its left edge to the mouse
    BYTE alpha = 254;
};

// Returns when the user has let go of it, or the control has lost its window.
void DragCopy(CWindowList& list, CDragData& data, const HeldPicture& picture = {});

// The control as it looks now. It is painted, not taken from the screen, where other windows may lie over it.
std::unique_ptr<CMemoryContext> PaintControl(CListWithChart& view);
