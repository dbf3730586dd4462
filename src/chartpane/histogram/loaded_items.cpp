#include "chartpane/histogram/loaded_items.h"

#include <unordered_map>
#include <unordered_set>

#include "bars/chart_model.h"
#include "model/cell.h"
#include "model/list_model.h"
#include "model/row_geometry.h"

namespace {

class CItemCollector {
public:
    CItemCollector(CWindowListItems& items, const HistogramSettings& settings) : m_items(items), m_settings(settings) {}

    // An item may stand for the last ones below it.
    void Reach(CWindowListItem& item) {
        if (!m_settings.Has(ovHistogramLeafItems) || !item.Children().First()) {
            return Add(item, m_items.GetParent(item));
        }
        const auto next = m_settings.Has(ovHistogramRecLeafItems) ? GetNextInTree : GetNextBeside;
        for (auto* below = item.Children().First(); below; below = next(*below, item, ChildList::Shown)) {
            if (!below->Children().First()) Add(*below, below->GetParent());
        }
    }

    std::vector<LoadedGroup> Take() { return std::move(m_groups); }

private:
    void Add(CWindowListItem& item, CWindowListItem* head) {
        if (m_settings.Has(ovHistogramNoGrouping)) head = nullptr;
        if (m_mayRepeat && !m_known.insert(&item).second) return;
        if (m_groups.empty() || m_groups[m_last].head != head) {
            const auto [place, isNew] = m_places.try_emplace(head, m_groups.size());
            if (isNew) m_groups.push_back({head, {}});
            m_last = place->second;
        }
        m_groups[m_last].items.push_back(&item);
    }

    CWindowListItems& m_items;
    const HistogramSettings& m_settings;
    const bool m_mayRepeat = m_settings.Has(ovHistogramLeafItems) || m_settings.Has(ovHistogramSelectedBars);
    std::unordered_set<const CWindowListItem*> m_known;
    std::unordered_map<const CWindowListItem*, size_t> m_places;
    std::vector<LoadedGroup> m_groups;
    size_t m_last = 0;  // that an item came to: the next one mostly does too
};

// Of the locked ones and the others those that the host has chosen.
template <class Action>
void ForEachChosen(CWindowListItems& items, const HistogramSettings& settings, Action action) {
    const bool areAll = (settings.view & 0xFFFF) == ovHistogramCheckedItems;
    const auto has = [&](long kind) { return areAll || settings.Has(kind); };
    for (const auto& [kind, band] : {std::pair(ovHistogramLockedTopItems, RowBand::Top),
                                     std::pair(ovHistogramLockedBottomItems, RowBand::Bottom)}) {
        if (!has(kind)) continue;
        for (CWindowListItem* item : LockedItems(items, band)) action(*item);
    }
    if (!has(ovHistogramUnlockedItems)) return;
    for (auto* item = items.Root().AllChildren().First(); item;
         item = GetNextInTree(*item, items.Root(), ChildList::All)) {
        action(*item);
    }
}

}  // namespace

std::vector<LoadedGroup> FindLoadedItems(CListModel& list, CChartModel& chart, const CRowGeometry& rowsInView,
                                         const HistogramSettings& settings) {
    CWindowListItems& items = list.items;
    CItemCollector found(items, settings);
    if (settings.Has(ovHistogramSelectedBars)) {
        for (const CItemBar* bar : chart.selection.GetBars()) found.Reach(bar->GetItem());
    } else if (settings.Has(ovHistogramVisibleItems)) {
        for (const RowSpan& row : rowsInView.Rows()) found.Reach(*row.item);
    } else if (settings.Has(ovHistogramFilteredItems)) {
        for (auto* item = items.Root().Children().First(); item;
             item = GetNextInTree(*item, items.Root(), ChildList::Shown)) {
            if (!items.Filter().Hides(*item)) found.Reach(*item);
        }
    } else if (settings.Has(ovHistogramSelectedItems)) {
        for (CWindowListItem* item : items.Selection().Items()) found.Reach(*item);
    } else if (settings.Has(ovHistogramCheckedItems)) {
        const long column = settings.view >> 16 & 0xFFFF;
        ForEachChosen(items, settings, [&](CWindowListItem& item) {
            const CWindowListCell* cell = item.GetCell(column);
            if (cell && cell->GetState() == 1) found.Reach(item);
        });
    } else {
        ForEachChosen(items, settings, [&](CWindowListItem& item) { found.Reach(item); });
    }
    return found.Take();
}
