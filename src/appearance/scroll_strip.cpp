#include "appearance/scroll_strip.h"

#include "platform/drawing/colour.h"

void PaintScrollStrip(HDC dc, ILook& look, const RECT& strip) {
    if (IsRectEmpty(&strip)) return;
    const OLE_COLOR colour = look.BackgroundOf(ovScrollSizeGrip);
    constexpr OLE_COLOR ButtonFace = 0x8000000F;
    DrawGround(look.Elements(), colour ? colour : ButtonFace, ButtonFace, dc, strip);
}
