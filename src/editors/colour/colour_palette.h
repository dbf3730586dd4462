// The colours that a colour editor offers in a grid: which cell has which, where it stands, and where arrow keys lead.
#pragma once

#include <windows.h>

#include <array>

constexpr int CustomColourCount = 16;
using CustomColours = std::array<COLORREF, CustomColourCount>;

namespace palette {

constexpr int Columns = 8, Rows = 8, Cells = Columns * Rows;
constexpr int FirstCustom = Cells - CustomColourCount;  // the last rows are the user's own
constexpr int None = -1;

COLORREF ColourOf(int cell, const CustomColours& custom);
int Find(COLORREF colour, const CustomColours& custom);

SIZE GetSize();  // in pixels of the screen, as all places
RECT PlaceOf(int cell);
int At(POINT point);

int CellBeside(int cell, WPARAM arrowKey);  // the same cell where there is none

}  // namespace palette
