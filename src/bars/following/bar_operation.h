// An operation of the chart that changes bars again and again: the user pulls them, a plan is scheduled, a change is
// undone. Cells and host hear of it at the end, once of each bar that is another then, whoever changed it meanwhile.
#pragma once

#include <map>

#include "bars/following/bar_places.h"

class CBarOperation final : private IBarObserver {
public:
    explicit CBarOperation(CChartBars& bars);
    ~CBarOperation() override;

    void Tell();  // that it is over

    void PutBack();  // neither the host nor other bars are asked
    std::vector<BarChange> GetMoved() const { return m_places.GetMoved(); }
    // `action` gets each bar that has come to another item, and the one where it was.
    template <class Action>
    void ForEachTaken(Action action) const {
        for (const auto& [bar, item] : m_items) {
            if (&bar->GetItem() != item && item->GetHandle()) action(*bar, *item);
        }
    }

private:
    void End();

    void BarsChanged(const std::vector<BarChange>& changes) override { m_places.Keep(changes); }
    void PercentChanged(CItemBar& bar, double before) override { m_percents.try_emplace(&bar, before); }
    void ItemChanged(CItemBar& bar, CWindowListItem& before) override { m_items.try_emplace(&bar, &before); }
    void ForgetBar(CItemBar& bar) override;
    void ForgetAllBars() override;

    CChartBars& m_bars;
    CBarPlaces m_places;
    std::map<CItemBar*, double, BarOrder> m_percents;
    std::map<CItemBar*, CWindowListItem*, BarOrder> m_items;
    bool m_isOver = false;
};
