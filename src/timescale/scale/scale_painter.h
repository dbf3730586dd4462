// Draws the time scale: the header with its levels, and what runs from there down through the rows.
#pragma once

#include <windows.h>

class CViewTimeScaleLevels;

// The left edge of each rectangle is that of the scale.
// Labels that follow what is seen of their unit stay within `seen`: the header, or the part of it on a page.
// Mirrored, the first level is the lowest: for the copy of the header below a histogram.
void PaintHeader(HDC dc, const RECT& header, const RECT& seen, CViewTimeScaleLevels& scale, bool isMirrored = false);

void PaintLevelGridLines(HDC dc, const RECT& rows, CViewTimeScaleLevels& scale);
void PaintInsideZoomGrounds(HDC dc, const RECT& rows, CViewTimeScaleLevels& scale);
