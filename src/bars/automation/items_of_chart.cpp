#include "bars/automation/items_of_chart.h"

namespace COM {

CItemBar* CItemsOfChart::FindBar(HITEM item, const VARIANT& key) const {
    const CWindowListItem* found = FindItem(item);
    return found ? CChartBars::FindBar(*found, VariantToKey(CHostValue(key))) : nullptr;
}

}  // namespace COM
