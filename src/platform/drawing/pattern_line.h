// Lines of one pixel, solid, dotted or dashed. The pattern stands at fixed places, so that lines of neighbours join;
// the context's brush origin moves them, for what is scrolled.
#pragma once

#include <windows.h>

#include "typelib/ovtrovel.h"

enum class LinePattern { Solid, Dots, SparseDots, Dashes };

LinePattern PatternOfHLines(GridLinesStyleEnum style);
LinePattern PatternOfVLines(GridLinesStyleEnum style);

// The last pixel lies before `right` or `bottom`.
void DrawLineH(HDC dc, int left, int right, int y, COLORREF colour, LinePattern pattern = LinePattern::Solid);
void DrawLineV(HDC dc, int x, int top, int bottom, COLORREF colour, LinePattern pattern = LinePattern::Solid);
