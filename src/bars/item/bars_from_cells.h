// Bars take what the cells of their row hold, where a cell shows a property of a bar.
#pragma once

class CChartBars;
class CWindowListItem;

// All values at once, as they stand: no tied bar follows, and the host isn't told.
void TakeFromCells(CChartBars& chart, CWindowListItem& item);
