// Bars take what the cells of their row hold, where a cell shows a property of a bar.
#pragma once

#include <optional>

#include "bars/item/bar_dates.h"

class CChartBars;
class CItemBar;
class CVariant;
class CWindowListItem;

// All values at once, as they stand: no tied bar follows, and the host isn't told.
void TakeFromCells(CChartBars& chart, CWindowListItem& item);
// The dates of a bar that takes this one value; none for a property that is no date.
std::optional<BarDates> FindDatesWith(CItemBar& bar, long property, const CVariant& value);
