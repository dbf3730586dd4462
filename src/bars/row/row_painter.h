// Paints all bars of an item into its row of the chart, over the backgrounds that their summary bars give them.
#pragma once

#include <vector>

#include "bars/row/item_bar_painter.h"
#include "bars/row/row_arranger.h"

// What the row's arrangement gave is painted between the opaque bars and those that let others show through.
void PaintBarRow(HDC dc, CItemBars& bars, const RECT& row, const std::vector<BarCrossing>& crossings,
                 const CBarGeometry& places, IBarRowHost& host, const BarRowSettings& settings);

// The bars of a row in the overview, the first drawn first: plain rectangles, a pixel wide at least.
void PaintOverviewBars(HDC dc, std::vector<CItemBar*> bars, const CViewBars& types, const CCacheConditionals& formats,
                       const RECT& band, DATE origin, double pixelsPerDay);
