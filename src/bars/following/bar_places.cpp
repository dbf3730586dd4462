/*
 * Holds the first dates reported for a bar, compares them with the present ones in GetMoved, and
 * restores through PutDates those that differ. Dates are kept by bar while the bar exists and by
 * its number once it is forgotten, so BarAdded can link them to a new object.
 */
#include "bars/following/bar_places.h"

#include "bars/chart_bars.h"
#include "platform/com/date.h"

CBarPlaces::CBarPlaces(CChartBars& bars) : m_bars(bars) { m_bars.Observers().Add(*this); }
CBarPlaces::~CBarPlaces() { m_bars.Observers().Remove(*this); }

void CBarPlaces::Keep(const std::vector<BarChange>& changes) {
    // An entry already there stays: after moves from 1 to 3 and from 3 to 5, 1 is remembered.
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

void CBarPlaces::PutBack(const std::function<bool(const CItemBar&)>& isMeant) {
    std::vector<NewBarDates> dates;
    for (const BarChange& change : GetMoved()) {
        if (isMeant(*change.bar)) dates.push_back({change.bar, change.before});
    }
    m_bars.Changes().PutDates(dates);
}

void CBarPlaces::BarAdded(CItemBar& bar) {
    if (const auto known = m_gone.extract(bar.GetNumber())) m_dates.try_emplace(&bar, known.mapped());
}

void CBarPlaces::ForgetBar(CItemBar& bar) {
    if (const auto known = m_dates.extract(&bar)) m_gone.insert_or_assign(bar.GetNumber(), known.mapped());
}

void CBarPlaces::ForgetAllBars() {
    m_dates.clear();
    m_gone.clear();
}
