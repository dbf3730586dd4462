// Paints a bar as it looks: its hatch, gradient, frame and shadow or its skin, and the icons at its ends.
#pragma once

#include "bars/types/bar_look.h"
#include "platform/drawing/colour.h"

struct BarSurface {
    HDC dc;
    IColourElements* skins = nullptr;
    COLORREF background = RGB(255, 255, 255);  // the white of the icons becomes it
};

// Where non-working time cuts a bar, its skin shows no edge.
enum class BarPiece { Whole, First, Inner, Last };

// From the colour of one end to that of the other, with three colours by way of the middle's. True when the ends
// differ.
bool PaintGradients(HDC dc, const RECT& band, const BarLook& look);

void PaintBar(const BarSurface& surface, const RECT& span, const BarLook& look, BarPiece piece = BarPiece::Whole);
