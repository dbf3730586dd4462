// The bars that a host names by an item and a key, where a member works on several of them.
#pragma once

#include <vector>

#include "bars/chart_bars.h"

// The item 0 stands for the default item or, without one, for all. -1 are the children of the default item, -2 the
// items below it that have no children, -3 all that stand below it.
// The key "<*>" names all bars of an item, "<A*>" those whose keys match the mask.
std::vector<CItemBar*> CollectBars(CChartBars& chart, HITEM item, const VARIANT& key, HITEM defaultItem);
