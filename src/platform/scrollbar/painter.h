// Draws a scroll bar: each part by its owner, by a skin, by the system's theme or the classic way, then its caption.
#pragma once

#include <windows.h>

#include "platform/scrollbar/model.h"

namespace OVSCROLLBAR {

// Draws the parts that the model calls owner-drawn.
struct IPartPainter {
    virtual ~IPartPainter() = default;
    virtual bool DrawPart(unsigned part, HDC dc) = 0;      // true: nothing else is to be drawn there
    virtual void DrawOverPart(unsigned part, HDC dc) = 0;  // after the bar drew it
};

void PaintScrollBar(const ScrollBarModel& model, HDC dc, IPartPainter* owner = nullptr);

// What the bar shows otherwise when its position leads the thumb elsewhere: the halves of the track may have skins and
// captions of their own, and buttons that end at the limits. In a long list the thumb often stays on its pixel.
RECT ChangedByThumb(const ScrollBarModel& model, const RECT& before, const RECT& now);

// In a state as below. Gives back the skin that drew it, 0 for none.
OLE_COLOR PaintFloatingThumb(const ScrollBarModel& model, HDC dc, const RECT& rect, unsigned state);

// The BackgroundPartEnum value that skins a part in a state (DFCS_PUSHED, DFCS_INACTIVE, DFCS_HOT or 0).
// Part 0 stands for all buttons and both thumbs.
int BackgroundPartOf(Kind kind, unsigned part, unsigned state);

}  // namespace OVSCROLLBAR
