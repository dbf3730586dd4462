/*
 * Maps cells, numbered row by row from 0, to colours, rectangles and neighbours, so that painting,
 * hit testing and keys share one numbering. Cells from FirstCustom on read the array that the
 * caller passes in.
 */
#include "editors/colour/colour_palette.h"

#include "platform/dpi.h"

namespace palette {
namespace {

// A COLORREF has red in its lowest byte, so 0x0000FF is red and 0xFF0000 is blue.
constexpr COLORREF Fixed[FirstCustom] = {
    0xFFFFFF, 0xC0C0FF, 0xC0E0FF, 0xC0FFFF, 0xC0FFC0, 0xFFFFC0, 0xFFC0C0, 0xFFC0FF,  //
    0xE0E0E0, 0x8080FF, 0x80C0FF, 0x80FFFF, 0x80FF80, 0xFFFF80, 0xFF8080, 0xFF80FF,  //
    0xC0C0C0, 0x0000FF, 0x0080FF, 0x00FFFF, 0x00FF00, 0xFFFF00, 0xFF0000, 0xFF00FF,  //
    0x808080, 0x0000C0, 0x0040C0, 0x00C0C0, 0x00C000, 0xC0C000, 0xC00000, 0xC000C0,  //
    0x404040, 0x000080, 0x004080, 0x008080, 0x008000, 0x808000, 0x800000, 0x800080,  //
    0x000000, 0x000040, 0x404080, 0x004040, 0x004000, 0x404000, 0x400000, 0x400040,
};

constexpr int CellSize = 14, Pitch = CellSize + 1;

}  // namespace

COLORREF ColourOf(int cell, const CustomColours& custom) {
    return cell < FirstCustom ? Fixed[cell] : custom[cell - FirstCustom];
}

int Find(COLORREF colour, const CustomColours& custom) {
    for (int cell = 0; cell < Cells; cell++) {
        // The lowest cell wins among equal colours: white gives cell 0, not a custom cell that
        // holds white.
        if (ColourOf(cell, custom) == colour) return cell;
    }
    return None;
}

SIZE GetSize() { return DPIScaleSize(Columns * Pitch + 1, Rows * Pitch + 1); }

RECT PlaceOf(int cell) {
    // Cell 10 is in column 2 of row 1, so its corner is at 31, 16 before scaling.
    const SIZE corner = DPIScaleSize(1 + cell % Columns * Pitch, 1 + cell / Columns * Pitch);
    const SIZE size = DPIScaleSize(CellSize, CellSize);
    return {corner.cx, corner.cy, corner.cx + size.cx, corner.cy + size.cy};
}

int At(POINT point) {
    for (int cell = 0; cell < Cells; cell++) {
        RECT place = PlaceOf(cell);
        place.right++;  // the line to the next one belongs to it
        place.bottom++;
        if (PtInRect(&place, point)) return cell;
    }
    return None;
}

int CellBeside(int cell, WPARAM arrowKey) {
    int step = 0;
    switch (arrowKey) {
        case VK_LEFT:
            step = -1;
            break;
        case VK_RIGHT:
            step = 1;
            break;
        case VK_UP:
            step = -Columns;
            break;
        case VK_DOWN:
            step = Columns;
            break;
    }
    const int next = cell + step;
    // Up from cell 3 gives -5 and stays at 3, while right from 63 gives 64 and wraps to 0. Keys
    // other than arrows leave the step at 0 and so return the same cell.
    return next < 0 ? cell : next % Cells;
}

}  // namespace palette
