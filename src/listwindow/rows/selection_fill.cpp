#include "listwindow/rows/selection_fill.h"

#include "listwindow/list_look.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/pattern_line.h"

void FillSelection(const IListLook& look, HDC dc, const RECT& rect, OLE_COLOR colour) {
    if (IsRectEmpty(&rect)) return;
    switch (look.Settings().selBackMode) {
        case ovTransparent: {
            constexpr BYTE HalfTransparent = 128;
            const CAlphaBlend blend(dc, rect, HalfTransparent);
            DrawColour(look.Elements(), colour, blend.Context(), blend.Rect());
            break;
        }
        case ovGrid:
            for (int y = rect.top; y < rect.bottom; y += 2) {
                DrawLineH(dc, rect.left, rect.right, y, ColourValue(colour), LinePattern::Dots);
            }
            break;
        default:
            DrawColour(look.Elements(), colour, dc, rect);
    }
}
