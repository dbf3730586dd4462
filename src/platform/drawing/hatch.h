// The hatches that bars, non-working days and histograms are filled with.
#pragma once

#include <windows.h>

#include "typelib/ovtrovel.h"

// Fills with the hatch that the low five bits of a pattern name; between its lines the ground shows. Empty and unknown
// ones fill nothing. The lines stand at fixed places, which the context's brush origin moves.
void FillHatch(HDC dc, const RECT& rect, long pattern, COLORREF colour);
bool IsHatch(long pattern);  // false for those that fill nothing

void DrawFrame(HDC dc, RECT rect, COLORREF colour);  // the thinnest line, inside of the rectangle
