// What the members of Items that are about the chart share: the way to its bars.
#pragma once

#include "bars/chart_model.h"
#include "model/automation/items_base.h"

namespace COM {

class CItemsOfChart : public virtual CItemsBase {
public:
    // Without a chart it is the object that a host made by itself: no member comes to ask for it.
    explicit CItemsOfChart(CChartModel* chart = nullptr) : m_chart(chart) {}

protected:
    // For the bodies of members: the chart lives as long as its list.
    CChartModel& Chart() const { return *m_chart; }
    CChartBars& Bars() const { return m_chart->bars; }
    CItemBar* FindBar(HITEM item, const VARIANT& key) const;  // exactly; null when there is none

private:
    CChartModel* m_chart;
};

}  // namespace COM
