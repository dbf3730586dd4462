// What the members of Items that are about the chart share: the way to its bars.
#pragma once

#include "bars/automation/chart_view.h"
#include "bars/chart_bars.h"
#include "model/automation/items_base.h"

namespace COM {

class CItemsOfChart : public virtual CItemsBase {
public:
    // Without a chart it is the object that a host made by itself: no member comes to ask for it.
    explicit CItemsOfChart(IChartView* chart = nullptr) : m_chart(chart) {}

protected:
    // For the bodies of members: the chart lives as long as its list.
    IChartView& Chart() const { return *m_chart; }
    CChartBars& Bars() const { return m_chart->Bars(); }
    CItemBar* FindBar(HITEM item, const VARIANT& key) const;  // exactly; null when there is none

private:
    IChartView* m_chart;
};

}  // namespace COM
