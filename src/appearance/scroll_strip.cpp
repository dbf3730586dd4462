/*
 * Fills the strip with the skin or colour that the host set for ovScrollSizeGrip, or with the
 * system's button colour.
 */
#include "appearance/scroll_strip.h"

#include "platform/drawing/colour.h"
#include "platform/drawing/system_colour.h"

void PaintScrollStrip(HDC dc, ILook& look, const RECT& strip) {
    if (IsRectEmpty(&strip)) return;
    const OLE_COLOR colour = look.BackgroundOf(ovScrollSizeGrip);
    constexpr OLE_COLOR ButtonFace = SystemColour(COLOR_BTNFACE);
    DrawGround(look.Elements(), colour ? colour : ButtonFace, ButtonFace, dc, strip);
}
