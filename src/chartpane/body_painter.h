// Paints the rows of the chart, one layer after the other: each lies over those before it.
#pragma once

#include "chartpane/shown_rows.h"

class CWindowPane;

void PaintChartBody(HDC dc, const RECT& body, CWindowPane& chart);
