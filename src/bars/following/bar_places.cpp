#include "bars/following/bar_places.h"

#include "bars/chart_bars.h"
#include "platform/com/date.h"

CBarPlaces::CBarPlaces(CChartBars& bars) : m_bars(bars) { m_bars.Observers().Add(*this); }
CBarPlaces::~CBarPlaces() { m_bars.Observers().Remove(*this); }

std::vector<BarChange> CBarPlaces::GetMoved() const {
    std::vector<BarChange> moved;
    for (const auto& [bar, before] : m_dates) {
        const BarDates& now = bar->GetDates();
        if (!DatesNear(now.start, before.start) || !DatesNear(now.end, before.end)) moved.push_back({bar, before});
    }
    return moved;
}

void CBarPlaces::PutBack() {
    std::vector<std::pair<CItemBar*, CWindowListItem*>> taken;
    ForEachTaken([&](CItemBar& bar, CWindowListItem& item) { taken.emplace_back(&bar, &item); });
    for (const auto& [bar, item] : taken) m_bars.Changes().PutItem(*bar, *item);
    PutBackDates();
}

void CBarPlaces::PutBackDates() {
    std::vector<NewBarDates> dates;
    for (const BarChange& change : GetMoved()) dates.push_back({change.bar, change.before});
    m_bars.Changes().PutDates(dates);
}

void CBarPlaces::BarsChanged(const std::vector<BarChange>& changes) {
    for (const BarChange& change : changes) m_dates.try_emplace(change.bar, change.before);
}

void CBarPlaces::ForgetBar(CItemBar& bar) {
    m_dates.erase(&bar);
    m_items.erase(&bar);
}

void CBarPlaces::ForgetAllBars() {
    m_dates.clear();
    m_items.clear();
}
