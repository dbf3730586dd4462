#include "exchange/documents/plan.h"

#include "chartpane/bar_types_of_pane.h"
#include "chartpane/window_pane.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/window_look.h"
#include "platform/com/variant_text.h"

namespace documents {

Plan Plan::Of(CListWithChart& view) {
    CWindowList& list = view.List();
    CWindowPane& chart = view.Chart();
    return {.list = list.Model(),
            .listSettings = list.Look().settings,
            .chart = view.ChartModel(),
            .chartSettings = chart.settings,
            .time = chart.time,
            .barTypes = *chart.barTypes,
            .rowColours = chart.rowColours,
            .refresh = list.RefreshLock()};
}

CItemBar* CLoadedRows::FindBar(std::optional<long> place, const CVariant& key) const {
    const CWindowListItem* row = Find(place);
    return row ? CChartBars::FindBar(*row, VariantToText(key)) : nullptr;
}

}  // namespace documents
