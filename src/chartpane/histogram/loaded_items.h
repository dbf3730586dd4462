// Whose bars the histogram adds up, and how these items are grouped.
#pragma once

#include <functional>

#include "chartpane/histogram/histogram_settings.h"
#include "model/handle_table.h"

class CRowGeometry;
class CWindowListItem;
struct CChartModel;
struct CListModel;

// Each item once. The head of its group is its parent; 0 for items at the top, and where nothing is grouped.
void ForEachLoadedItem(CListModel& list, CChartModel& chart, const CRowGeometry& rowsInView,
                       const HistogramSettings& settings,
                       const std::function<void(const CWindowListItem& item, HITEM head)>& action);
