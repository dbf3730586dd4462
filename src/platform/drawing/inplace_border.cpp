/*
 * Draws the border for an appearance and answers the rectangle inside it. Without a context the
 * same steps only measure, so layout and painting agree on the room that is left.
 */
#include "platform/drawing/inplace_border.h"

namespace {

void Outline(HDC dc, const RECT& rect, int colour) {
    if (dc) FrameRect(dc, &rect, GetSysColorBrush(colour));
}

// Two outlines, one pixel apart.
RECT Inset(HDC dc, const RECT& rect) {
    Outline(dc, {rect.left + 1, rect.top + 1, rect.right, rect.bottom}, COLOR_3DHILIGHT);
    // Drawn last, the shadow wins where the outlines cross. Together they take two pixels from
    // each side: 0 to 20 leaves 2 to 18.
    Outline(dc, {rect.left, rect.top, rect.right - 1, rect.bottom - 1}, COLOR_3DSHADOW);
    return {rect.left + 2, rect.top + 2, rect.right - 2, rect.bottom - 2};
}

RECT Edge(HDC dc, RECT rect, UINT edge) {
    if (dc) DrawEdge(dc, &rect, edge, BF_RECT);
    // DrawEdge gets a copy of the rectangle to draw on and isn't asked for what is inside, so the
    // width is known here: one pixel for a single inner edge, two for the double ones.
    const int width = edge == BDR_RAISEDINNER ? 1 : 2;
    InflateRect(&rect, -width, -width);
    return rect;
}

}  // namespace

RECT DrawInplaceBorder(HDC dc, RECT rect, InplaceAppearanceEnum appearance) {
    switch (appearance) {
        case FlatApp:
            return Edge(dc, rect, BDR_RAISEDINNER);
        case SunkenApp:
            return Edge(dc, rect, EDGE_SUNKEN);
        case RaisedApp:
            return Edge(dc, rect, EDGE_RAISED);
        case EtchedApp:
            return Edge(dc, rect, EDGE_ETCHED);
        case BumpApp:
            return Edge(dc, rect, EDGE_BUMP);
        case InsetApp:
            return Inset(dc, rect);
        case ShadowApp:  // a cell has no room for the shadow
        case SingleApp:
            Outline(dc, rect, COLOR_3DSHADOW);
            InflateRect(&rect, -1, -1);
            return rect;
        default:
            return rect;
    }
}
