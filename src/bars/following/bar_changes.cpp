#include "bars/following/bar_changes.h"

#include <algorithm>
#include <cmath>

#include "bars/chart_bars.h"
#include "bars/item/bound_cells.h"
#include "platform/com/date.h"
#include "platform/deferred_deletion.h"

namespace {

bool HasPlaceFor(const CItemBar& bar, const CWindowListItem& item) {
    return &bar.GetItem() != &item && !CChartBars::FindBar(item, bar.GetKey());
}

}  // namespace

bool CBarChanges::SetDates(CItemBar& bar, const BarDates& dates) { return Lead(bar, bar.GetLimits().Clamp(dates)); }

bool CBarChanges::Lead(CItemBar& bar, const BarDates& dates) {
    if (dates == bar.GetDates()) return false;
    CBarPlan plan(m_chart.GetOwner().WorkingTime());
    plan.Lead(bar, dates);
    return Make(plan, &bar);
}

bool CBarChanges::FollowTie(CItemBar& leader, CItemBar& partner) {
    CBarPlan plan(m_chart.GetOwner().WorkingTime());
    return plan.FollowTie(leader, partner) && Make(plan, nullptr);
}

void CBarChanges::UpdateSummaries(const std::vector<CItemBar*>& summaries, Report report) {
    if (summaries.empty()) return;
    CBarPlan plan(m_chart.GetOwner().WorkingTime());
    for (CItemBar* summary : summaries) plan.Recompute(*summary);
    Make(plan, nullptr, report);
}

double CBarChanges::GetWorkingCount(const CItemBar& bar) {
    constexpr double SecondsOfDay = 86400;
    const double days = m_chart.GetOwner().WorkingTime().Between(bar.GetItem(), m_chart.GetShownDates(bar.GetDates()));
    return std::round(days * SecondsOfDay) / SecondsOfDay;
}

std::optional<BarDates> CBarChanges::FindWorkingDates(const CWindowListItem& item, DATE start, double count) {
    const auto end = m_chart.GetOwner().WorkingTime().Add(item, start, std::max(count, 0.0));
    if (!end) return {};
    return BarDates{start, std::max(start, *end - m_chart.GetEmptyBarSpan())};
}

bool CBarChanges::SetWorkingCount(CItemBar& bar, double count) {
    const auto dates = FindWorkingDates(bar.GetItem(), bar.GetDates().start, count);
    return dates && SetDates(bar, *dates);
}

bool CBarChanges::Move(CItemBar& bar, double days) {
    if (days == 0) return false;
    if (bar.IsSummary()) return MoveSummary(bar, days);
    std::optional<BarDates> dates = bar.GetDates().MovedBy(days);
    if (bar.KeepsWorkingCount()) dates = FindWorkingDates(bar.GetItem(), dates->start, GetWorkingCount(bar));
    if (!dates || !bar.GetLimits().AllowDates(*dates)) return false;
    return Lead(bar, *dates);
}

// Those that keep their working time move by as much of it as the first of them does.
bool CBarChanges::MoveSummary(CItemBar& summary, double days) {
    IWorkingTime& time = m_chart.GetOwner().WorkingTime();
    std::vector<CItemBar*> members = CSummaryBars::CollectMembers(summary);
    if (!std::ranges::all_of(members, &CItemBar::CanMove)) return false;
    std::erase_if(members, &CItemBar::IsSummary);  // they follow

    const CItemBar* first = nullptr;
    for (const CItemBar* member : members) {
        if (!member->KeepsWorkingCount()) continue;
        if (!first || member->GetDates().start < first->GetDates().start) first = member;
    }
    double working = 0;
    if (first) {
        const DATE start = first->GetDates().start;
        working = time.Between(first->GetItem(), InOrder(start, start + days)) * (days < 0 ? -1 : 1);
    }

    CBarPlan plan(time);
    for (CItemBar* member : members) {
        const BarDates& dates = member->GetDates();
        if (!member->KeepsWorkingCount()) {
            plan.Move(*member, dates.MovedBy(days));
            continue;
        }
        const auto start = time.Add(member->GetItem(), dates.start, working);
        const auto moved = start ? FindWorkingDates(member->GetItem(), *start, GetWorkingCount(*member)) : std::nullopt;
        if (!moved) return false;
        plan.Move(*member, *moved);
    }
    return Make(plan, &summary);
}

bool CBarChanges::MoveToItem(CItemBar& bar, CWindowListItem& item) {
    if (!HasPlaceFor(bar, item)) return false;
    const bool keepsCount = bar.KeepsWorkingCount();
    const double count = keepsCount ? GetWorkingCount(bar) : 0;
    if (keepsCount && !FindWorkingDates(item, bar.GetDates().start, count)) return false;

    PROTECTDELETEDOBJECT protect;
    if (!m_chart.GetOwner().AllowsParentChange(bar, item)) return false;
    if (bar.IsRemoved() || !item.GetHandle()) return false;
    const CChange step(m_chart.Steps());
    if (!PutItem(bar, item)) return false;
    if (keepsCount) SetWorkingCount(bar, count);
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

bool CBarChanges::Make(CBarPlan& plan, CItemBar* operated, Report report) {
    if (!plan.Follow()) return false;
    PROTECTDELETEDOBJECT protect;
    std::vector<BarChange> changes;
    for (const PlannedBar* planned : plan.GetChanges()) {
        planned->bar->KeepPreviousDates();
        planned->bar->PutDates(planned->after);
        changes.push_back({planned->bar, planned->before});
    }
    if (changes.empty()) return false;
    for (const BarChange& change : changes) m_chart.RefreshItem(change.bar->GetItem());
    m_chart.Observers().Tell(&IBarObserver::BarsChanged, changes);
    if (report == Report::WithoutEvents) return true;

    // Handlers may remove any of the bars.
    for (const BarChange& change : changes) {
        if (!change.bar->IsRemoved()) m_chart.Cells().DatesChanged(*change.bar, change.before);
    }
    if (operated && !operated->IsRemoved()) m_chart.GetOwner().BarResizing(*operated);
    for (const BarChange& change : changes) {
        if (!change.bar->IsRemoved()) m_chart.GetOwner().BarResize(*change.bar);
    }
    return true;
}

bool CBarChanges::PutDates(const std::vector<NewBarDates>& bars) {
    if (!std::ranges::all_of(bars, [](const NewBarDates& put) { return AreValid(put.dates); })) return false;
    std::vector<BarChange> changes;
    BarSet summaries;
    for (const auto& [bar, dates] : bars) {
        const BarDates before = bar->GetDates();
        if (DatesNear(before.start, dates.start) && DatesNear(before.end, dates.end)) continue;
        bar->KeepPreviousDates();
        bar->PutDates(dates);
        changes.push_back({bar, before});
        summaries.insert(bar->SummaryParents().begin(), bar->SummaryParents().end());
        m_chart.RefreshItem(bar->GetItem());
    }
    if (changes.empty()) return true;
    PROTECTDELETEDOBJECT protect;
    m_chart.Observers().Tell(&IBarObserver::BarsChanged, changes);
    for (const BarChange& change : changes) {
        if (!change.bar->IsRemoved()) m_chart.Cells().DatesChanged(*change.bar, change.before);
    }
    std::vector<CItemBar*> left;
    for (CItemBar* summary : summaries) {
        if (!summary->IsRemoved()) left.push_back(summary);
    }
    UpdateSummaries(left, Report::WithoutEvents);
    return true;
}
