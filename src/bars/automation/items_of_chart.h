// What the members of Items that are about the chart share: the way to its bars.
#pragma once

#include <initializer_list>

#include "bars/chart_model.h"
#include "model/automation/items_base.h"
#include "platform/com/variant_text.h"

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

    // As Call, for members that change what undo records: the bar or link of that key. They do nothing while the host
    // hears of an undone step.
    template <class Body>
    HRESULT ChangePlan(std::initializer_list<HITEM> items, const VARIANT& key, Body body) {
        return Call([&] { return Refuses(items, key) ? S_OK : ResultOf(body); });
    }

private:
    bool Refuses(std::initializer_list<HITEM> items, const VARIANT& key) const {
        CChartUndoRedoManager& undo = Chart().undoRedo;
        return undo.IsPlanSettled() && undo.Refuses(items, VariantToKey(CHostValue(key)));
    }

    CChartModel* m_chart;
};

}  // namespace COM
