/*
 * Sorts the bars of a row into classes by length, and within a class by start, so that a search by
 * dates reads one short stretch of each class. Bars that show something beside their dates or have
 * relations are also kept in sets of their own. LookAgainAt only marks a bar; the next search
 * sorts the marked ones anew before it answers.
 */
#include "bars/item/bars_by_dates.h"

#include <algorithm>
#include <cmath>

#include "bars/chart_model.h"
#include "timescale/scale/unit_step.h"

namespace {

constexpr double Second = 1.0 / 86400;

// The power of two above the length: 3 days give 4, and 4 days give 8. Zero is raised to a second
// first, as it has no exponent.
double LengthAbove(const BarDates& dates) { return std::exp2(std::ilogb(std::max(dates.Length(), Second)) + 1); }

void Keep(std::set<CItemBar*>& bars, CItemBar& bar, bool isOneOfThem) {
    if (isOneOfThem) {
        bars.insert(&bar);
    } else {
        bars.erase(&bar);
    }
}

CBarsByDates::Found InOrder(std::vector<CItemBar*> bars) {
    // FindAt can collect a bar twice, from m_beside and by its dates; sorting brings the two
    // together for unique.
    std::ranges::sort(bars, {}, &CItemBar::GetKey);
    bars.erase(std::unique(bars.begin(), bars.end()), bars.end());
    return bars;
}

}  // namespace

bool ShowsBeside(const CItemBar& bar) {
    return bar.Values().Has(ovBarShowRange) || bar.Values().Has(ovBarBackgroundExt);
}

bool IsRelated(const CItemBar& bar) {
    return bar.IsSummary() || !bar.SummaryParents().empty() || bar.GetChart().GetModel().links.HasLinks(bar);
}

void CBarsByDates::Add(CItemBar& bar) {
    m_byLength[LengthAbove(bar.GetDates())].emplace(DaysOf(bar.GetDates().start), &bar);
    LookAt(bar);
    m_count++;
}

void CBarsByDates::Remove(CItemBar& bar) {
    m_byLength[LengthAbove(bar.GetDates())].erase({DaysOf(bar.GetDates().start), &bar});
    // Also taken from m_changed, or the next search would follow a pointer to a bar that may be
    // gone.
    for (std::set<CItemBar*>* bars : {&m_beside, &m_related, &m_changed}) bars->erase(&bar);
    m_count--;
}

void CBarsByDates::LookAt(CItemBar& bar) {
    Keep(m_beside, bar, ShowsBeside(bar));
    Keep(m_related, bar, IsRelated(bar));
}

void CBarsByDates::LookAtChanged() {
    for (CItemBar* bar : std::exchange(m_changed, {})) LookAt(*bar);
}

CBarsByDates::Found CBarsByDates::FindAt(const BarDates& dates) {
    LookAtChanged();
    // With 320 bars the limit is 10; below 32 bars it is 0.
    if (m_beside.size() > Most()) return {};
    std::vector<CItemBar*> found(m_beside.begin(), m_beside.end());
    // Bars of a class are shorter than its length: in class 4, one that reaches day 10 starts
    // after day 6.
    for (const auto& [length, bars] : m_byLength) {
        // Dates that are less than a second apart count as the same.
        const auto first = bars.lower_bound({DaysOf(dates.start) - length - Second, nullptr});
        for (auto at = first; at != bars.end() && at->first <= DaysOf(dates.end) + Second; ++at) {
            if (found.size() == Most()) return {};
            found.push_back(at->second);
        }
    }
    return InOrder(std::move(found));
}

CBarsByDates::Found CBarsByDates::FindRelated() {
    LookAtChanged();
    if (m_related.size() > Most()) return {};
    return InOrder({m_related.begin(), m_related.end()});
}
