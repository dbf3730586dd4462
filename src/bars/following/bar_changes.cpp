#include "bars/following/bar_changes.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "bars/chart_bars.h"
#include "bars/following/bar_operation.h"
#include "bars/item/bound_cells.h"
#include "platform/com/date.h"
#include "platform/deferred_deletion.h"

namespace {

bool HasPlaceFor(const CItemBar& bar, const CWindowListItem& item) {
    return &bar.GetItem() != &item && !CChartBars::FindBar(item, bar.GetKey());
}

// What moves when the bar does and these are to move as well: the bars that are tied to it, and all that the summaries
// among them span.
BarSet CollectMovers(CItemBar& bar, const BarSet& toMove) {
    BarSet reached{&bar};
    std::vector<CItemBar*> movers{&bar};
    const auto add = [&](CItemBar* one) {
        if (reached.insert(one).second) movers.push_back(one);
    };
    for (size_t next = 0; next < movers.size(); next++) {
        CItemBar& mover = *movers[next];
        for (CItemBar* parent : mover.SummaryParents()) {
            if (toMove.contains(parent)) add(parent);
        }
        for (CItemBar* child : mover.SummaryChildren()) add(child);
        if (mover.IsSummary()) continue;
        for (const auto& [partner, tie] : mover.Ties()) {
            if (!partner->IsSummary()) add(partner);
        }
    }
    return reached;
}

std::vector<BarChange> DoneSince(const CBarPlaces* begun) {
    return begun ? begun->GetMoved() : std::vector<BarChange>();
}

}  // namespace

bool CBarChanges::SetDates(CItemBar& bar, const BarDates& given, CBarPlaces* begun) {
    const BarDates dates = bar.GetLimits().Clamp(given);
    if (dates == bar.GetDates()) return true;
    CBarPlan plan(m_chart.GetOwner().WorkingTime(), DoneSince(begun));
    plan.Lead(bar, dates);
    return Make(plan, {&bar}, begun);
}

bool CBarChanges::SetDates(const std::vector<NewBarDates>& bars) {
    CBarPlan plan(m_chart.GetOwner().WorkingTime());
    std::vector<CItemBar*> operated;
    for (const auto& [bar, dates] : bars) {
        plan.Lead(*bar, bar->GetLimits().Clamp(dates));
        operated.push_back(bar);
    }
    return Make(plan, operated);
}

bool CBarChanges::FollowTie(CItemBar& leader, CItemBar& partner) {
    CBarPlan plan(m_chart.GetOwner().WorkingTime());
    return plan.FollowTie(leader, partner) && Make(plan, {});
}

void CBarChanges::UpdateSummaries(const std::vector<CItemBar*>& summaries) {
    if (summaries.empty()) return;
    CBarPlan plan(m_chart.GetOwner().WorkingTime());
    for (CItemBar* summary : summaries) plan.Recompute(*summary);
    Make(plan, {});
}

double CBarChanges::GetWorkingCount(const CItemBar& bar) { return GetWorkingCount(bar.GetItem(), bar.GetDates()); }

double CBarChanges::GetWorkingCount(const CWindowListItem& item, const BarDates& dates) {
    constexpr double SecondsOfDay = 86400;
    const double days = m_chart.GetOwner().WorkingTime().Between(item, m_chart.GetShownDates(dates));
    return std::round(days * SecondsOfDay) / SecondsOfDay;
}

std::optional<BarDates> CBarChanges::FindWorkingDates(const CWindowListItem& item, DATE start, double count) {
    const auto end = m_chart.GetOwner().WorkingTime().Add(item, start, std::max(count, 0.0));
    if (!end) return {};
    return BarDates{start, InOrder(start, AddDays(*end, -m_chart.GetEmptyBarSpan())).end};
}

std::optional<BarDates> CBarChanges::FindDatesFrom(const CItemBar& bar, const BarDates& dates, DATE start) {
    if (start == dates.start) return dates;
    const double count = bar.KeepsWorkingCount() ? GetWorkingCount(bar.GetItem(), dates) : 0;
    return count > 0 ? FindWorkingDates(bar.GetItem(), start, count) : dates.MovedBy(DaysBetween(dates.start, start));
}

std::optional<BarDates> CBarChanges::FindDatesAfter(const BarMove& move) {
    if (move.keepsLength) return move.from.MovedBy(move.days);
    return FindDatesFrom(*move.bar, move.from, AddDays(move.from.start, move.days));
}

bool CBarChanges::SetWorkingCount(CItemBar& bar, double count) {
    const auto dates = FindWorkingDates(bar.GetItem(), bar.GetDates().start, count);
    return dates && SetDates(bar, *dates);
}

bool CBarChanges::Move(const std::vector<BarMove>& moves, CBarPlaces* begun) {
    BarSet taken;  // along by a summary that moves
    for (const BarMove& move : moves) {
        if (taken.contains(move.bar)) continue;
        const std::vector<CItemBar*> members = CSummaryBars::CollectMembers(*move.bar);
        taken.insert(members.begin(), members.end());
    }
    CBarPlan plan(m_chart.GetOwner().WorkingTime(), DoneSince(begun));
    std::vector<CItemBar*> operated;
    BarSet moved;
    for (const BarMove& move : moves) {
        if (!taken.contains(move.bar) && !PlanMove(plan, move, moved)) return false;
        operated.push_back(move.bar);
    }
    return Make(plan, operated, begun);
}

bool CBarChanges::PlanMove(CBarPlan& plan, const BarMove& move, BarSet& moved) {
    if (move.days == 0) return true;
    if (move.bar->IsSummary()) return PlanSummaryMove(plan, *move.bar, move.days, moved);
    const auto dates = FindDatesAfter(move);
    if (!dates || !move.bar->GetLimits().AllowDates(*dates)) return false;
    plan.Lead(*move.bar, *dates);
    return true;
}

// Those that keep their working time move by as much of it as the first of them does. Another summary that spans them
// too may have moved them.
bool CBarChanges::PlanSummaryMove(CBarPlan& plan, CItemBar& summary, double days, BarSet& moved) {
    IWorkingTime& time = m_chart.GetOwner().WorkingTime();
    std::vector<CItemBar*> members = CSummaryBars::CollectMembers(summary);
    if (!std::ranges::all_of(members, &CItemBar::CanMove)) return false;
    std::erase_if(members, [&](CItemBar* member) {
        return member->IsSummary() || !moved.insert(member).second;  // summaries follow
    });

    CItemBar* first = nullptr;
    for (CItemBar* member : members) {
        if (!member->KeepsWorkingCount()) continue;
        if (!first || ComesFirst()(plan.GetDates(*member).start, plan.GetDates(*first).start)) first = member;
    }
    double working = 0;
    if (first) {
        const DATE start = plan.GetDates(*first).start;
        working = time.Between(first->GetItem(), InOrder(start, AddDays(start, days))) * (days < 0 ? -1 : 1);
    }

    for (CItemBar* member : members) {
        const BarDates dates = plan.GetDates(*member);
        if (!member->KeepsWorkingCount()) {
            plan.Move(*member, dates.MovedBy(days));
            continue;
        }
        const auto start = time.Add(member->GetItem(), dates.start, working);
        if (!start || !plan.MoveStart(*member, *start)) return false;
    }
    return true;
}

void CBarChanges::MoveEach(const std::vector<CItemBar*>& bars, double days) {
    PROTECTDELETEDOBJECT protect;
    BarSet open;
    std::ranges::copy_if(bars, std::inserter(open, open.end()), &CItemBar::CanMove);
    for (CItemBar* bar : bars) {
        if (bar->IsRemoved() || !open.contains(bar)) continue;
        const BarSet reached = CollectMovers(*bar, open);
        std::vector<BarMove> moves;
        for (CItemBar* one : reached) {
            if (open.contains(one)) moves.push_back({one, one->GetDates(), days});
        }
        if (Move(moves) || Move(*bar, days)) {
            for (CItemBar* one : reached) open.erase(one);
        } else {
            open.erase(bar);
        }
    }
}

bool CBarChanges::MoveToItem(CItemBar& bar, CWindowListItem& item, bool keepsLength) {
    if (!HasPlaceFor(bar, item)) return false;
    const double count = bar.KeepsWorkingCount() && !keepsLength ? GetWorkingCount(bar) : 0;
    if (count > 0 && !FindWorkingDates(item, bar.GetDates().start, count)) return false;

    PROTECTDELETEDOBJECT protect;
    if (!m_chart.GetOwner().AllowsParentChange(bar, item)) return false;
    if (bar.IsRemoved() || !item.GetHandle()) return false;
    const CChange step(m_chart.Steps());
    if (!PutItem(bar, item)) return false;
    if (count > 0 && GetWorkingCount(bar) != count) SetWorkingCount(bar, count);
    m_chart.Cells().Tell();
    return true;
}

bool CBarChanges::PutItem(CItemBar& bar, CWindowListItem& item) {
    if (!HasPlaceFor(bar, item)) return false;
    CWindowListItem& before = bar.GetItem();
    m_chart.BarsOf(item).TakeBar(bar);
    m_chart.Observers().Tell(&IBarObserver::ItemChanged, bar, before);
    m_chart.RefreshItem(before);
    m_chart.RefreshItem(item);
    return true;
}

bool CBarChanges::Make(CBarPlan& plan, const std::vector<CItemBar*>& operated, CBarPlaces* begun) {
    if (!plan.Follow()) return false;
    std::vector<BarChange> changes;
    for (const PlannedBar* planned : plan.GetChanges()) {
        planned->bar->KeepPreviousDates();
        planned->bar->PutDates(planned->after);
        changes.push_back({planned->bar, planned->before});
    }
    if (changes.empty()) return true;
    PROTECTDELETEDOBJECT protect;
    Changed(changes, begun);
    m_chart.Cells().Tell();
    for (CItemBar* bar : operated) {
        if (!bar->IsRemoved() && plan.IsChanged(*bar)) m_chart.GetOwner().BarResizing(*bar);
    }
    std::vector<CItemBar*> resized;
    std::ranges::transform(changes, std::back_inserter(resized), &BarChange::bar);
    TellResized(resized);
    return true;
}

void CBarChanges::Changed(const std::vector<BarChange>& changes, CBarPlaces* begun) {
    if (begun) begun->Keep(changes);
    for (const BarChange& change : changes) m_chart.RefreshItem(change.bar->GetItem());
    m_chart.Observers().Tell(&IBarObserver::BarsChanged, changes);
}

// Handlers may remove any of them.
void CBarChanges::TellResized(const std::vector<CItemBar*>& bars) {
    if (m_chart.IsOperating()) return;
    for (CItemBar* bar : bars) {
        if (!bar->IsRemoved()) m_chart.GetOwner().BarResize(*bar);
    }
}

bool CBarChanges::PutDates(const std::vector<NewBarDates>& bars, CBarPlaces* begun) {
    if (!std::ranges::all_of(bars, [](const NewBarDates& put) { return AreValid(put.dates); })) return false;
    std::vector<BarChange> changes;
    CBarPlan plan(m_chart.GetOwner().WorkingTime());
    BarSet reached;
    std::vector<CItemBar*> summaries;
    const auto addParents = [&](const CItemBar& bar) {
        std::ranges::copy_if(bar.SummaryParents(), std::back_inserter(summaries),
                             [&](CItemBar* parent) { return reached.insert(parent).second; });
    };
    for (const auto& [bar, dates] : bars) {
        if (bar->GetLimits().HoldDates()) reached.insert(bar);  // a summary may be elsewhere than all that it spans
        const BarDates before = bar->GetDates();
        if (AreNear(before, dates)) continue;
        bar->KeepPreviousDates();
        bar->PutDates(dates);
        changes.push_back({bar, before});
        addParents(*bar);
    }
    if (changes.empty()) return true;
    CBarOperation operation(m_chart);
    Changed(changes, begun);
    for (size_t next = 0; next < summaries.size(); next++) addParents(*summaries[next]);
    for (CItemBar* summary : summaries) {
        plan.Lead(*summary, summary->GetDates());  // which asks for no limits
        plan.Recompute(*summary);
    }
    Make(plan, {}, begun);
    operation.Tell();
    return true;
}
