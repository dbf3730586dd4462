#include "bars/following/group_bars.h"

#include "bars/chart_bars.h"

void CGroupBars::GroupBars(CItemBar& a, bool startA, CItemBar& b, bool startB, long flags, const VARIANT& numbers) {
    if (flags == ovGroupBarsNone) return UngroupBars(a, b);
    if (&a == &b) return;

    const SGroupBarOption options = SGroupBarOption::Parse(flags, numbers);
    const DATE from = startA ? a.GetDates().start : a.GetDates().end;
    const DATE to = startB ? b.GetDates().start : b.GetDates().end;
    double distance = to - from;
    if (options.treatAsWorking) {
        const double working = m_chart.GetOwner().WorkingTime().Between(b.GetItem(), InOrder(from, to));
        distance = to < from ? -working : working;
    }
    const SGroupBar tie(startA, startB, distance, options);
    a.Need().ties.emplace(&b, tie);
    b.Need().ties.emplace(&a, tie.Reversed());
    if (flags & ovPreserveBarLengthA) a.Need().keepsLength = true;
    if (flags & ovPreserveBarLengthB) b.Need().keepsLength = true;

    m_chart.Observers().Tell(&IBarObserver::BarsGrouped, a, b, tie);
    m_chart.Changes().FollowTie(a, b);
}

void CGroupBars::UngroupBars(CItemBar& a, CItemBar& b) {
    for (auto [tie, last] = a.Ties().equal_range(&b); tie != last; ++tie) {
        m_chart.Observers().Tell(&IBarObserver::BarsUngrouping, a, b, tie->second);
    }
    for (CItemBar* bar : {&a, &b}) {
        if (bar->KeepsLength()) bar->Need().keepsLength = false;
    }
    if (a.Ties().empty()) return;
    a.Need().ties.erase(&b);
    b.Need().ties.erase(&a);
}

void CGroupBars::UngroupAll(CItemBar& bar) {
    for (const auto& [partner, tie] : bar.Ties()) {
        m_chart.Observers().Tell(&IBarObserver::BarsUngrouping, bar, *partner, tie);
    }
    ForgetBar(bar);
}

void CGroupBars::ForgetBar(CItemBar& bar) {
    if (bar.KeepsLength()) bar.Need().keepsLength = false;
    if (bar.Ties().empty()) return;
    for (const auto& [partner, tie] : std::exchange(bar.Need().ties, {})) partner->Need().ties.erase(&bar);
}

void CGroupBars::Clear() {
    m_chart.ForEachBar([this](CItemBar& bar) { UngroupAll(bar); });
}

long CGroupBars::GetFlags(const CItemBar& a, const CItemBar& b, const SGroupBar& tie) {
    return tie.GetFlags() | (a.KeepsLength() ? ovPreserveBarLengthA : 0) | (b.KeepsLength() ? ovPreserveBarLengthB : 0);
}

std::vector<CItemBar*> CGroupBars::CollectGroupMembers(CItemBar& bar) {
    if (bar.Ties().empty()) return {};
    BarSet seen{&bar};
    std::vector<CItemBar*> members{&bar};
    for (size_t next = 0; next < members.size(); next++) {
        for (const auto& [partner, tie] : members[next]->Ties()) {
            if (seen.insert(partner).second) members.push_back(partner);
        }
    }
    return members;
}
