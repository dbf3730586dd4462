// Whose bars the histogram adds up, and how these items are grouped.
#pragma once

#include <vector>

#include "chartpane/histogram/histogram_settings.h"

class CRowGeometry;
class CWindowListItem;
struct CChartModel;
struct CListModel;

struct LoadedGroup {
    CWindowListItem* head;  // their parent; null for items at the top, and where nothing is grouped
    std::vector<CWindowListItem*> items;
};

// In the order in which the groups are met; each item counts once.
std::vector<LoadedGroup> FindLoadedItems(CListModel& list, CChartModel& chart, const CRowGeometry& rowsInView,
                                         const HistogramSettings& settings);
