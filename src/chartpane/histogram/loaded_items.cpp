/*
 * Finds the items whose bars are to be counted and passes each to an action with the head of its
 * group. ForEachLoadedItem takes the first source that the settings name, from selected bars to
 * checked items, and hands what it finds to a CItemTeller, which may replace an item by those
 * below it, drops repeats and works out the head. The items come in the order in which that source
 * is walked.
 */
#include "chartpane/histogram/loaded_items.h"

#include <unordered_set>

#include "bars/chart_model.h"
#include "model/cell.h"
#include "model/check_states.h"
#include "model/list_model.h"
#include "model/row_geometry.h"

namespace {

using Action = std::function<void(const CWindowListItem& item, HITEM head)>;

class CItemTeller {
public:
    CItemTeller(const HistogramSettings& settings, const Action& tell) : m_settings(settings), m_tell(tell) {}

    // An item may stand for the last ones below it.
    void Reach(const CWindowListItem& item) {
        // Among the children only those without children of their own count, and deeper ones are
        // reached just with ovHistogramRecLeafItems. Where A holds B and C, and C holds D, B alone
        // is told, or B and D with that setting.
        if (!m_settings.Has(ovHistogramLeafItems) || !item.Children().First()) return Tell(item);
        const auto next = m_settings.Has(ovHistogramRecLeafItems) ? GetNextInTree : GetNextBeside;
        for (auto* below = item.Children().First(); below; below = next(*below, item, ChildList::Shown)) {
            if (!below->Children().First()) Tell(*below);
        }
    }

private:
    void Tell(const CWindowListItem& item) {
        if (m_mayRepeat && !m_known.insert(&item).second) return;
        const CWindowListItem* parent = m_isGrouped ? item.GetParent() : nullptr;
        m_tell(item, parent ? parent->GetHandle() : 0);
    }

    const HistogramSettings& m_settings;
    const Action& m_tell;
    const bool m_isGrouped = !m_settings.Has(ovHistogramNoGrouping);
    // An item comes again when it is reached both by itself and through its parent, or when
    // several of its bars are selected. Like m_isGrouped, this reads m_settings and so has to be
    // declared after it.
    const bool m_mayRepeat = m_settings.Has(ovHistogramLeafItems) || m_settings.Has(ovHistogramSelectedBars);
    std::unordered_set<const CWindowListItem*> m_known;
};

// Of the locked ones and the others those that the host has chosen.
template <class Reach>
void ForEachChosen(CWindowListItems& items, const HistogramSettings& settings, Reach reach) {
    // With no other flag beside ovHistogramCheckedItems, locked and unlocked items are all taken.
    const bool areAll = (settings.view & 0xFFFF) == ovHistogramCheckedItems;
    const auto has = [&](long kind) { return areAll || settings.Has(kind); };
    for (const auto& [kind, band] : {std::pair(ovHistogramLockedTopItems, RowBand::Top),
                                     std::pair(ovHistogramLockedBottomItems, RowBand::Bottom)}) {
        if (!has(kind)) continue;
        for (CWindowListItem* item : LockedItems(items, band)) reach(*item);
    }
    if (!has(ovHistogramUnlockedItems)) return;
    for (auto* item = items.Root().AllChildren().First(); item;
         item = GetNextInTree(*item, items.Root(), ChildList::All)) {
        reach(*item);
    }
}

}  // namespace

void ForEachLoadedItem(CListModel& list, CChartModel& chart, const CRowGeometry& rowsInView,
                       const HistogramSettings& settings, const Action& action) {
    CWindowListItems& items = list.items;
    CItemTeller found(settings, action);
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
        // The high word is the column: 0x20000 beside the flags means column 2. An item without a
        // cell there is left out, and so is one with a check state other than 1.
        const long column = settings.view >> 16 & 0xFFFF;
        ForEachChosen(items, settings, [&](CWindowListItem& item) {
            CWindowListCell* cell = item.GetCell(column);
            if (cell && GetCheckState(*cell) == 1) found.Reach(item);
        });
    } else {
        ForEachChosen(items, settings, [&](CWindowListItem& item) { found.Reach(item); });
    }
}
