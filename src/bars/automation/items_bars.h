// The bars of items, and the links between them.
#pragma once

#include <memory>
#include <utility>

#include "bars/automation/chart_view.h"
#include "model/automation/items_selection.h"

namespace COM {

class CItemsBars : public CItemsSelection {
public:
    CItemsBars() = default;  // of a host's own making: without a list no member comes to ask the chart
    explicit CItemsBars(std::shared_ptr<CListLink> link, IChartView* chart = nullptr)
        : CItemsSelection(std::move(link)), m_chart(chart) {}

protected:
    // For the bodies of members: the chart lives as long as its list.
    IChartView& Chart() const { return *m_chart; }

private:
    IChartView* m_chart = nullptr;
};

}  // namespace COM
