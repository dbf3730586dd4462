// An operation of the chart that changes bars again and again: the user pulls them, a plan is scheduled, a change is
// undone. Cells and host hear of it at the end, once of each bar that is another then, whoever changed it meanwhile.
#pragma once

#include <map>

#include "bars/following/bar_places.h"

class CBarOperation final : private IBarObserver {
public:
    explicit CBarOperation(CChartBars& bars);
    ~CBarOperation() override;

    void Tell(const std::vector<CItemBar*>& first = {});  // that it is over; what was moved by hand comes first

    // Neither the host nor other bars are asked.
    void PutBack(const std::function<bool(const CItemBar&)>& isMeant = [](const CItemBar&) { return true; });
    void PutDatesBack(const std::function<bool(const CItemBar&)>& isMeant) { m_places.PutBack(isMeant); }
    std::vector<BarChange> GetMoved() const { return m_places.GetMoved(); }

private:
    void End();

    void BarsChanged(const std::vector<BarChange>& changes) override { m_places.Keep(changes); }
    void PercentChanged(CItemBar& bar, double before) override { m_percents.try_emplace(&bar, before); }
    void ItemChanged(CItemBar& bar, CWindowListItem& before) override { m_items.try_emplace(&bar, &before); }
    void BarRemoving(CItemBar& bar) override { m_places.Keep({{&bar, bar.GetDates()}}); }  // it may come back elsewhere
    void ForgetBar(CItemBar& bar) override;
    void ForgetAllBars() override;

    CChartBars& m_bars;
    CBarPlaces m_places;
    std::map<CItemBar*, double, BarOrder> m_percents;
    std::map<CItemBar*, CWindowListItem*, BarOrder> m_items;
    bool m_isOver = false;
};
