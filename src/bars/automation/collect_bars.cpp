/*
 * Resolves an item number and a key to bars in two steps: CollectItems finds the items, then each
 * gives the bar with that key or those that match the mask. A plain key over all items is answered
 * by the chart's index instead. What isn't found gives an empty list, not an error.
 */
#include "bars/automation/collect_bars.h"

#include <optional>

#include "expression/mask_word.h"
#include "platform/com/host_value.h"
#include "platform/com/variant_text.h"

namespace {

std::vector<CWindowListItem*> CollectItems(CWindowListItems& items, HITEM item, HITEM defaultItem) {
    if (item == 0 && defaultItem == 0) return items.Storage().Elements();
    if (item >= 0) {
        CWindowListItem* found = items.FindItem(item ? item : defaultItem);
        return found ? std::vector{found} : std::vector<CWindowListItem*>();
    }
    const CWindowListItem* top = items.FindItem(defaultItem);
    // Numbers below -3 have no meaning and give no items.
    if (!top || item < -3) return {};
    if (item == -1) return top->AllChildren().Elements();
    std::vector<CWindowListItem*> found;
    for (CWindowListItem* at = GetNextInTree(*top, *top, ChildList::All); at;
         at = GetNextInTree(*at, *top, ChildList::All)) {
        // -3 keeps each item that the walk meets, -2 only those without children.
        if (item == -3 || at->AllChildren().IsEmpty()) found.push_back(at);
    }
    return found;
}

}  // namespace

std::vector<CItemBar*> CollectBars(CChartBars& chart, HITEM item, const VARIANT& key, HITEM defaultItem) {
    const std::wstring name = VariantToKey(CHostValue(key));
    // The shortest mask has three characters, so "<>" is an ordinary key.
    const bool isMask = name.size() > 2 && name.front() == L'<' && name.back() == L'>';
    if (!isMask && item == 0 && defaultItem == 0) return chart.Index().FindAll(name);
    std::optional<CMaskWord> mask;
    // For "<A*>" the mask is "A*"; "<*>" leaves it unset, which lets each bar pass without
    // matching.
    if (isMask && name != L"<*>") mask.emplace(std::wstring_view(name).substr(1, name.size() - 2));

    std::vector<CItemBar*> found;
    for (const CWindowListItem* each : CollectItems(chart.Items(), item, defaultItem)) {
        CItemBars* bars = CChartBars::FindBars(*each);
        if (!bars) continue;
        if (!isMask) {
            if (CItemBar* bar = bars->FindBar(name)) found.push_back(bar);
            continue;
        }
        for (CItemBar* bar = bars->GetFirst(); bar; bar = bars->GetNext(*bar)) {
            if (!mask || mask->Match(bar->GetKey())) found.push_back(bar);
        }
    }
    return found;
}
