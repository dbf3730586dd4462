// Draws the rows of the list and the empty room below them.
#pragma once

#include <windows.h>

#include "cells/column_area.h"
#include "model/row_geometry.h"

class CCellTexts;

// The context draws in client pixels of the list, and the background stands in it already.
void PaintRows(CCellTexts& texts, HDC dc, const CRowGeometry& rows, const ColumnArea& area);
// What alternating colours and grid lines continue below the last row.
void PaintBelowLastRow(CCellTexts& texts, HDC dc, const CRowGeometry& rows, const ColumnArea& area);
