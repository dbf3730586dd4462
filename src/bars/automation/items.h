// The items of the list as hosts know them: `Items` of the control.
#pragma once

#include "bars/automation/items_bars.h"
#include "bars/automation/items_links.h"
#include "bars/automation/items_schedule.h"
#include "model/automation/items_cells.h"
#include "model/automation/items_collection.h"
#include "model/automation/items_navigation.h"
#include "model/automation/items_properties.h"
#include "model/automation/items_selection.h"

namespace COM {

// Joins the groups of members into the one object that hosts see. The groups share their bases
// virtually, so there is a single list link, chart and default item for all of them.
class CItems final : public CItemsBars,
                     public CItemsCells,
                     public CItemsCollection,
                     public CItemsLinks,
                     public CItemsNavigation,
                     public CItemsProperties,
                     public CItemsSchedule,
                     public CItemsSelection {
public:
    CItems() = default;
    // As the most derived class, this one has to initialize the virtual bases itself; initializers
    // for them in the groups are ignored.
    CItems(std::shared_ptr<CListLink> link, CChartModel* chart) : CItemsBase(std::move(link)), CItemsOfChart(chart) {}
};

}  // namespace COM
