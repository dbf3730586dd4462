/*
 * Ties ends of bars and unties them. Each tie is stored twice, once with either bar and the second
 * time reversed, so that either can lead; whatever adds or removes a tie has to do so on both
 * sides. GroupBars and the Ungroup methods also tell the observers within a step, and GroupBars at
 * last lets the second bar follow.
 */
#include "bars/following/group_bars.h"

#include <iterator>
#include <utility>

#include "bars/chart_bars.h"

double CGroupBars::DistanceBetween(const CItemBar& a, bool startA, const CItemBar& b, bool startB,
                                   bool inWorkingTime) const {
    const DATE from = startA ? a.GetDates().start : a.GetDates().end;
    const DATE to = startB ? b.GetDates().start : b.GetDates().end;
    const double days = DaysBetween(from, to);
    if (!inWorkingTime) return days;
    // Working time is taken over the dates in their order and gets its sign back after: an end
    // that lies 2 working days before the other gives -2.
    const double working = m_chart.GetOwner().WorkingTime().Between(b.GetItem(), InOrder(from, to));
    return days < 0 ? -working : working;
}

void CGroupBars::GroupBars(CItemBar& a, bool startA, CItemBar& b, bool startB, long flags, const VARIANT& numbers) {
    if (flags == ovGroupBarsNone) return UngroupBars(a, b);
    if (&a == &b) return;

    const SGroupBarOption options = SGroupBarOption::Parse(flags, numbers);
    const SGroupBar tie(startA, startB, DistanceBetween(a, startA, b, startB, options.treatAsWorking), options);
    // Read before PutKept changes it, as the observers get what held before the tie.
    const long kept = GetKept(a, b);
    PutTie(a, b, tie, Place::Last);
    PutKept(a, b, kept | flags);

    const CChange step(m_chart.Steps());
    m_chart.Observers().Tell(&IBarObserver::BarsGrouped, a, b, tie, kept);
    m_chart.GetOwner().Repaint();
    m_chart.Changes().FollowTie(a, b);
}

void CGroupBars::PutTie(CItemBar& a, CItemBar& b, const SGroupBar& tie, Place place) {
    const auto put = [&](CItemBar& bar, CItemBar& partner, const SGroupBar& seen) {
        BarTies& ties = bar.Need().ties;
        // Ties to the same partner have equal keys, and the hint decides on which side of these
        // the new one goes.
        ties.emplace_hint(place == Place::First ? ties.lower_bound(&partner) : ties.upper_bound(&partner), &partner,
                          seen);
    };
    put(a, b, tie);
    put(b, a, tie.Reversed());
}

void CGroupBars::TakeTie(CItemBar& a, CItemBar& b, Place place) {
    if (!a.Ties().contains(&b)) return;
    for (const auto& [bar, partner] : {std::pair(&a, &b), {&b, &a}}) {
        BarTies& ties = bar->Need().ties;
        // The test above makes sure that there is a tie to find. Both bars hold their common ties
        // in one order, so the same place is the same tie on either side.
        ties.erase(place == Place::First ? ties.lower_bound(partner) : std::prev(ties.upper_bound(partner)));
    }
}

long CGroupBars::GetKept(const CItemBar& a, const CItemBar& b) {
    return (a.KeepsLength() ? ovPreserveBarLengthA : 0) | (b.KeepsLength() ? ovPreserveBarLengthB : 0);
}

void CGroupBars::PutKept(CItemBar& a, CItemBar& b, long flags) {
    const auto put = [](CItemBar& bar, bool keeps) {
        if (bar.KeepsLength() != keeps) bar.Need().keepsLength = keeps;
    };
    put(a, flags & ovPreserveBarLengthA);
    put(b, flags & ovPreserveBarLengthB);
}

void CGroupBars::UngroupBars(CItemBar& a, CItemBar& b) {
    const CChange step(m_chart.Steps());
    // Observers hear of each tie while it still exists; the erasing comes after the loop.
    for (auto [tie, last] = a.Ties().equal_range(&b); tie != last; ++tie) {
        m_chart.Observers().Tell(&IBarObserver::BarsUngrouping, a, b, tie->second, 0L);
    }
    PutKept(a, b, 0);
    if (a.Ties().empty()) return;
    a.Need().ties.erase(&b);
    b.Need().ties.erase(&a);
    m_chart.GetOwner().Repaint();
}

void CGroupBars::UngroupAll(CItemBar& bar) {
    const CChange step(m_chart.Steps());
    for (const auto& [partner, tie] : bar.Ties()) {
        // Only the bar that leaves its ties stops keeping its length; the partner's flag is what
        // is left.
        const long left = GetKept(bar, *partner) & ovPreserveBarLengthB;
        m_chart.Observers().Tell(&IBarObserver::BarsUngrouping, bar, *partner, tie, left);
    }
    ForgetBar(bar);
}

void CGroupBars::ForgetBar(CItemBar& bar) {
    if (bar.KeepsLength()) bar.Need().keepsLength = false;
    if (bar.Ties().empty()) return;
    // Erasing by key takes all of the partner's ties to this bar at once; a partner that comes up
    // again for a second tie has none left to lose.
    for (const auto& [partner, tie] : std::exchange(bar.Need().ties, {})) partner->Need().ties.erase(&bar);
    m_chart.GetOwner().Repaint();
}

void CGroupBars::Clear() {
    const CChange step(m_chart.Steps());
    m_chart.ForEachBar([this](CItemBar& bar) { UngroupAll(bar); });
}

long CGroupBars::GetFlags(const CItemBar& a, const CItemBar& b, const SGroupBar& tie) {
    return tie.GetFlags() | GetKept(a, b);
}
