// Draws one cell: its background, its parts and its caption, and the pieces of a split one.
#pragma once

#include <windows.h>
#include <ocidl.h>

#include <optional>

#include "cells/cell_layout.h"

class CCellTexts;
class CWindowListCell;

// What the row wants of its cell.
struct CellPaint {
    std::optional<COLORREF> selectionText;  // the cell is selected, and its text in this colour
    COLORREF disabledText = 0;              // or in this one
    bool isRowSelected = false;             // the selection covers whole rows: cells have no background of their own
    std::optional<OLE_COLOR> captionBack;   // the selection is only behind the caption
    SIZE grid = {};                         // the pixels at the right and below that belong to the grid
};

// The rectangle is what the tree leaves of the cell. Answers where the parts stand, those of the first piece when the
// cell is split.
CellLayout PaintCell(CCellTexts& texts, HDC dc, CWindowListCell& cell, const RECT& rect, const CellPaint& paint);
