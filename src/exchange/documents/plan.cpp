#include "exchange/documents/plan.h"

#include "listwindow/list_window.h"
#include "platform/com/variant_text.h"

namespace documents {

Plan Plan::Of(CWindowList& list) {
    CWindowPane& chart = list.Chart();
    return {.list = list.Model(),
            .listSettings = list.Look().settings,
            .chart = list.ChartModel(),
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
