// Draws the time scale: the header with its levels, and what runs from there down through the rows.
#pragma once

#include <windows.h>

class CViewTimeScaleLevels;

// The left edge of each rectangle is that of the scale.
// Mirrored, the first level is the lowest: for the copy of the header below a histogram.
void PaintHeader(HDC dc, const RECT& header, CViewTimeScaleLevels& scale, bool isMirrored = false);

void PaintLevelGridLines(HDC dc, const RECT& rows, CViewTimeScaleLevels& scale);
void PaintInsideZoomGrounds(HDC dc, const RECT& rows, CViewTimeScaleLevels& scale);
