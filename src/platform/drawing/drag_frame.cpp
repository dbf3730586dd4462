#include "platform/drawing/drag_frame.h"

#include "platform/drawing/blend.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"

void PaintDragFrame(HDC dc, const RECT& frame, const RECT& within) {
    if (IsRectEmpty(&frame)) return;
    const CIntersectClipRect onlyThere(dc, within);
    const COLORREF colour = GetSysColor(COLOR_HIGHLIGHT);
    constexpr BYTE HardlySeen = 32;
    {
        const CAlphaBlend blend(dc, frame, HardlySeen);
        FillSolid(blend.Context(), blend.Rect(), colour);
    }
    const CGdiBrush edge(CreateSolidBrush(colour));
    FrameRect(dc, &frame, edge);
    RECT inside = frame;  // which is seen on selected rows too
    InflateRect(&inside, -1, -1);
    FrameRect(dc, &inside, static_cast<HBRUSH>(GetStockObject(WHITE_BRUSH)));
}
