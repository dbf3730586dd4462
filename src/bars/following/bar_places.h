// Remembers where bars were before they changed, and can put them back there.
#pragma once

#include <map>

#include "bars/item/bars_owner.h"
#include "bars/item/item_bar.h"

class CBarPlaces final : private IBarObserver {
public:
    explicit CBarPlaces(CChartBars& bars);
    ~CBarPlaces() override;

    void Keep(const std::vector<BarChange>& changes);
    std::vector<BarChange> GetMoved() const;  // those whose dates are others now
    void PutBack();                           // neither the host nor other bars are asked

private:
    void ForgetBar(CItemBar& bar) override { m_dates.erase(&bar); }
    void ForgetAllBars() override { m_dates.clear(); }

    CChartBars& m_bars;
    std::map<CItemBar*, BarDates, BarOrder> m_dates;
};
