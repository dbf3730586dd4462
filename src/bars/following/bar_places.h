// Remembers where the bars were that change as long as it lives, and can put them back there.
#pragma once

#include <map>

#include "bars/item/bars_owner.h"
#include "bars/item/item_bar.h"

class CBarPlaces final : private IBarObserver {
public:
    explicit CBarPlaces(CChartBars& bars);
    ~CBarPlaces() override;

    std::vector<BarChange> GetMoved() const;  // those whose dates are others now
    // Neither the host nor other bars are asked.
    void PutBack();
    void PutBackDates();  // the bars stay on their items

    // `action` gets each bar that has come to another item, and the one where it was.
    template <class Action>
    void ForEachTaken(Action action) const {
        for (const auto& [bar, item] : m_items) {
            if (&bar->GetItem() != item && item->GetHandle()) action(*bar, *item);
        }
    }

private:
    void BarsChanged(const std::vector<BarChange>& changes) override;
    void ItemChanged(CItemBar& bar, CWindowListItem& before) override { m_items.try_emplace(&bar, &before); }
    void ForgetBar(CItemBar& bar) override;
    void ForgetAllBars() override;

    CChartBars& m_bars;
    std::map<CItemBar*, BarDates, BarOrder> m_dates;
    std::map<CItemBar*, CWindowListItem*, BarOrder> m_items;
};
