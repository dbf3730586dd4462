// Remembers where bars were before they changed, and can put them back there.
#pragma once

#include <functional>
#include <map>

#include "bars/item/bars_owner.h"
#include "bars/item/item_bar.h"

class CBarPlaces final : private IBarObserver {
public:
    explicit CBarPlaces(CChartBars& bars);
    ~CBarPlaces() override;

    void Keep(const std::vector<BarChange>& changes);
    std::vector<BarChange> GetMoved() const;  // those whose dates are others now
    // Neither the host nor other bars are asked.
    void PutBack(const std::function<bool(const CItemBar&)>& isMeant = [](const CItemBar&) { return true; });

private:
    void BarAdded(CItemBar& bar) override;
    void ForgetBar(CItemBar& bar) override;
    void ForgetAllBars() override;

    CChartBars& m_bars;
    std::map<CItemBar*, BarDates, BarOrder> m_dates;
    std::map<unsigned, BarDates> m_gone;  // by its number: it may come again
};
