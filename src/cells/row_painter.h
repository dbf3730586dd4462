// Draws the rows of the list and the empty room below them.
#pragma once

#include <windows.h>

#include "cells/column_area.h"
#include "model/row_geometry.h"

class CCellTexts;
struct RowCell;

// The context draws in client pixels of the list, and the background stands in it already.
void PaintRows(CCellTexts& texts, HDC dc, const CRowGeometry& rows, const ColumnArea& area);
// The parts of a cell with a format level, wherever it stands.
void PaintPartsAlone(CCellTexts& texts, HDC dc, const RowSpan& row, const RowCell& cell);
// What alternating colours and grid lines continue below the last row.
void PaintBelowLastRow(CCellTexts& texts, HDC dc, const CRowGeometry& rows, const ColumnArea& area);
