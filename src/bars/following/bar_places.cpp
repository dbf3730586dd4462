#include "bars/following/bar_places.h"

#include "bars/chart_bars.h"
#include "platform/com/date.h"

CBarPlaces::CBarPlaces(CChartBars& bars) : m_bars(bars) { m_bars.Observers().Add(*this); }
CBarPlaces::~CBarPlaces() { m_bars.Observers().Remove(*this); }

void CBarPlaces::Keep(const std::vector<BarChange>& changes) {
    for (const BarChange& change : changes) m_dates.try_emplace(change.bar, change.before);
}

std::vector<BarChange> CBarPlaces::GetMoved() const {
    std::vector<BarChange> moved;
    for (const auto& [bar, before] : m_dates) {
        const BarDates& now = bar->GetDates();
        if (!DatesNear(now.start, before.start) || !DatesNear(now.end, before.end)) moved.push_back({bar, before});
    }
    return moved;
}

void CBarPlaces::PutBack() {
    std::vector<NewBarDates> dates;
    for (const BarChange& change : GetMoved()) dates.push_back({change.bar, change.before});
    m_bars.Changes().PutDates(dates);
}
