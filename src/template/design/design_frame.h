// The frame around what is selected or under the mouse in the designer.
#pragma once

#include "platform/drawing/gdiplus/graphics.h"

inline void DrawDesignFrame(HDC dc, const RECT& rect, COLORREF colour) {
    const gdiplus::CPen pen(colour, 2);
    gdiplus::CGraphics(dc).DrawRectangle(&pen, static_cast<INT>(rect.left + 1), static_cast<INT>(rect.top + 1),
                                         static_cast<INT>(rect.right - rect.left - 2),
                                         static_cast<INT>(rect.bottom - rect.top - 2));
}
