/*
 * Plans a change as a queue of steps: leaders are entered, steps pull the partners tied to them,
 * and a partner that moves becomes a step itself. When the queue runs dry, FollowSummaries takes
 * the moved dates upwards. All of this works on the PlannedBar entries in m_planned, while the
 * bars keep their dates. Refusals and marks pile up in the plan, so it serves one change: enter
 * what changes, call Follow or FollowTies, then read GetChanges.
 */
#include "bars/following/bar_plan.h"

#include <algorithm>
#include <bit>
#include <utility>

#include "bars/chart_bars.h"
#include "platform/com/date.h"

namespace {

// Where a tie puts the end of the follower; none when working time can't tell.
std::optional<DATE> TargetOf(const SGroupBar& tie, const BarDates& leader, const BarDates& follower,
                             const CWindowListItem& item, IWorkingTime& time) {
    const DATE anchor = tie.startA ? leader.start : leader.end;
    const auto at = [&](double beyond) -> std::optional<DATE> {
        const double days = tie.distance + tie.interval + beyond;
        return tie.treatAsWorking ? time.Add(item, anchor, days) : AddDays(anchor, days);
    };
    if (!tie.HasLimits()) return at(0);

    // Within its limits the follower stays, outside them it goes to the nearer one. With the
    // anchor at 10, no distance or interval, and limits of 1 and 3, an end at 12 stays, one at 15
    // goes to 13 and one at 9 to 11.
    std::optional<DATE> target = tie.startB ? follower.start : follower.end;
    if (tie.limitMin) {
        const auto lowest = at(tie.limitLow);
        if (!lowest) return {};
        target = InOrder(*target, *lowest).end;
    }
    if (tie.limitMax) {
        const auto highest = at(tie.limitHigh);
        if (!highest) return {};
        target = InOrder(*target, *highest).start;
    }
    return target;
}

// Work starts with the next working time and has ended with the one before.
DATE AtWork(DATE date, bool isStart, const CWindowListItem& item, IWorkingTime& time) {
    const double aDay = isStart ? 1 : -1;
    const auto beyond = time.Add(item, date, aDay);
    return beyond ? time.Add(item, *beyond, -aDay).value_or(date) : date;
}

// The other end follows where the bar keeps its working time, if it has any, or its length.
std::optional<BarDates> PutEnd(const CItemBar& bar, const BarDates& dates, bool isStart, DATE target,
                               IWorkingTime& time) {
    const CChartBars& chart = bar.GetChart();
    const double count = bar.KeepsWorkingCount() ? time.Between(bar.GetItem(), chart.GetShownDates(dates)) : 0;
    if (!DatesNear(count, 0)) {
        // The working time counts until the end that is shown, which lies the span of an empty bar
        // after the stored one. With a span of 1 and the end pulled to 9, the count is taken back
        // from 10, and 9 is stored.
        const double span = chart.GetEmptyBarSpan();
        const auto end = isStart ? time.Add(bar.GetItem(), target, count) : AddDays(target, span);
        if (!end) return {};
        // Counted back from the end, so that it starts with working time.
        const auto start = time.Add(bar.GetItem(), *end, -count);
        return start ? std::optional(BarDates{*start, InOrder(*start, AddDays(*end, -span)).end}) : std::nullopt;
    }
    if (bar.KeepsLength() || bar.KeepsWorkingCount())
        return dates.MovedBy(DaysBetween(isStart ? dates.start : dates.end, target));
    // Only the tied end moves, and the other gives way just where it would be passed: 3 to 6 with
    // its start put to 8 becomes 8 to 8.
    return isStart ? BarDates{target, InOrder(dates.end, target).end}
                   : BarDates{InOrder(dates.start, target).start, target};
}

// The ends of the follower are tied to those of the leader, without any distance.
bool LieAlike(const CItemBar& leader, CItemBar& follower) {
    bool hasStart = false, hasEnd = false;
    for (auto [at, last] = leader.Ties().equal_range(&follower); at != last; ++at) {
        const SGroupBar& tie = at->second;
        if (tie.startA != tie.startB || tie.HasLimits() || tie.treatAsWorking) return false;
        if (tie.distance + tie.interval != 0) return false;
        (tie.startA ? hasStart : hasEnd) = true;
    }
    return hasStart && hasEnd;
}

}  // namespace

// Each end is judged by itself: once moved from 5 to 8, a next date of 6 is a way back, 9 is not.
// An end that hasn't moved yet has no way back.
bool PlannedBar::IsWayBack(const BarDates& dates) const {
    const auto isBack = [](DATE from, DATE after, DATE next) {
        return (DateLess(from, after) && DateLess(next, after)) || (DateLess(after, from) && DateLess(after, next));
    };
    return isBack(from.start, after.start, dates.start) || isBack(from.end, after.end, dates.end);
}

// A bar that ends where it went out from passes even if its limits would refuse those dates. An
// unaltered length, or a kept working count, makes it a move, anything else a resizing.
bool PlannedBar::IsAllowed() const {
    if (after == from) return true;
    if (!AreValid(after)) return false;
    if (isLeader) return true;
    const bool isMove = keepsWorkingCount || DatesNear(from.Length(), after.Length());
    return (isMove ? canMove : canResize) && limits.AllowDates(after);
}

CBarPlan::CBarPlan(IWorkingTime& time, const std::vector<BarChange>& begun) : m_time(time) {
    for (const BarChange& change : begun) {
        PlannedBar& planned = PlanOf(*change.bar);
        // Only `before` keeps the present dates. A bar now at 8 that began at 5 is planned from 5,
        // so if nothing pulls it again it returns there, and that counts as a change.
        planned.from = planned.after = change.before;
    }
}

// References into the map stay good while it grows, which m_order, m_steps and the puller pointers
// rely on.
PlannedBar& CBarPlan::PlanOf(CItemBar& bar) {
    const auto [at, isNew] = m_planned.try_emplace(&bar);
    PlannedBar& planned = at->second;
    if (!isNew) return planned;
    planned.bar = &bar;
    planned.before = planned.from = planned.after = bar.GetDates();
    planned.limits = bar.GetLimits();
    planned.canMove = bar.CanMove();
    planned.canResize = bar.Values().GetBool(ovBarCanResize);
    planned.keepsWorkingCount = bar.KeepsWorkingCount();
    m_order.push_back(&planned);
    return planned;
}

void CBarPlan::Put(PlannedBar& planned, const BarDates& dates, const PlannedBar* puller) {
    if (dates == planned.after || IsPulledForEver(planned)) return;
    // IsAllowed judges `after`, so the new dates go in on trial. A refused bar gets no step, and
    // its partners aren't pulled on its account.
    const BarDates stays = std::exchange(planned.after, dates);
    if (!planned.IsAllowed()) {
        planned.after = stays;
        m_isRefused = true;
        return;
    }
    planned.puller = puller;
    planned.pulls++;
    m_steps.push_back({&planned, puller});
}

// Ties in a ring that can't meet pull their bars again and again.
bool CBarPlan::IsPulledForEver(const PlannedBar& planned) const {
    // Three pulls are free. At 4, 8, 16 and so on the chain of pullers is walked, and a bar that
    // finds itself there is in a ring; in between only the number of pulls counts. The walk is
    // bounded because the chain may run into a ring that this bar isn't part of.
    constexpr size_t Few = 4;
    if (planned.pulls < Few || !std::has_single_bit(planned.pulls)) return planned.pulls > m_order.size() + Few;
    const PlannedBar* at = planned.puller;
    for (size_t turn = 0; at && at != &planned && turn < m_order.size(); turn++) at = at->puller;
    return at == &planned;
}

void CBarPlan::Lead(CItemBar& bar, const BarDates& dates) {
    PlannedBar& planned = PlanOf(bar);
    planned.isLeader = true;
    planned.after = dates;
    m_steps.push_back({&planned, nullptr});  // its partners may have to follow even if it stays
}

void CBarPlan::Move(CItemBar& bar, const BarDates& dates) { Put(PlanOf(bar), dates, nullptr); }

bool CBarPlan::MoveStart(CItemBar& bar, DATE start) {
    PlannedBar& planned = PlanOf(bar);
    const auto moved = PutEnd(bar, planned.after, true, start, m_time);
    if (moved) Put(planned, *moved, nullptr);
    return moved.has_value();
}

void CBarPlan::Recompute(CItemBar& summary) { m_summaries.push_back(&summary); }

bool CBarPlan::FollowTies() {
    // A refusal doesn't end the loop, so bars that can follow still get their places; only a place
    // that can't be told ends it.
    for (size_t next = 0; next < m_steps.size(); next++) {
        const Step step = m_steps[next];  // a copy, since more are added
        if (!PullPartners(step)) return false;
    }
    return !m_isRefused;
}

bool CBarPlan::Follow() {
    if (!FollowTies()) return false;
    FollowSummaries();
    // Lead sets dates unchecked and PutSpan may leave forbidden ones, so the whole plan is asked
    // here.
    return std::ranges::all_of(m_order, &PlannedBar::IsAllowed);
}

// Summaries go where their children go, so they neither pull nor are pulled.
bool CBarPlan::PullPartners(const Step& step) {
    const CItemBar& leader = *step.leader->bar;
    if (leader.IsSummary()) return true;
    const BarTies& ties = leader.Ties();
    for (auto at = ties.begin(), next = at; at != ties.end(); at = next) {
        CItemBar& partner = *at->first;
        // Several ties may join the same two bars. FindDatesFor weighs them together, so the loop
        // skips to the next partner.
        next = ties.upper_bound(&partner);
        const bool isPuller = step.puller && step.puller->bar == &partner;
        if (!isPuller && !Pull(*step.leader, partner)) return false;
    }
    return true;
}

bool CBarPlan::FollowTie(CItemBar& leader, CItemBar& partner) {
    if (leader.IsSummary()) return true;
    PlannedBar& planned = PlanOf(leader);
    planned.isLeader = true;
    return Pull(planned, partner);
}

// A partner that others have sent on doesn't come back: then the leader goes on as well.
bool CBarPlan::Pull(PlannedBar& leader, CItemBar& partner) {
    if (partner.IsSummary()) return true;
    PlannedBar& follower = PlanOf(partner);
    if (follower.isLeader) return true;
    const auto dates = FindDatesFor(follower, leader);
    if (!dates) return false;
    // Say the follower went from 5 to 8 and this leader asks for 6. The leader is then sent to
    // where 8 suits it, unless it is there already or that would be a way back for it too; in that
    // case the follower does return.
    if (!leader.isLeader && follower.IsWayBack(*dates)) {
        const auto onward = FindDatesFor(leader, follower);
        if (!onward) return false;
        if (*onward != leader.after && !leader.IsWayBack(*onward)) {
            Put(leader, *onward, &follower);
            return true;
        }
    }
    Put(follower, *dates, &leader);
    return true;
}

// Where its ties to the leader ask it to go; none when that can't be told.
std::optional<BarDates> CBarPlan::FindDatesFor(const PlannedBar& follower, const PlannedBar& leader) {
    // Whoever shares a task works as long as the others do.
    const bool mayGiveUpItsCount = follower.keepsWorkingCount && follower.canResize && !follower.bar->KeepsLength();
    if (mayGiveUpItsCount && LieAlike(*leader.bar, *follower.bar)) {
        return follower.limits.ClampDuration(leader.after);
    }
    const CWindowListItem& item = follower.bar->GetItem();
    BarDates dates = follower.after;
    for (auto [at, last] = leader.bar->Ties().equal_range(follower.bar); at != last; ++at) {
        const SGroupBar& tie = at->second;
        // Each tie starts from what the ones before it left, so the last has the final word where
        // they disagree.
        const DATE now = tie.startB ? dates.start : dates.end;
        auto target = TargetOf(tie, leader.after, dates, item, m_time);
        if (!target) return {};
        if (DatesNear(*target, now)) continue;
        if (tie.treatAsWorking) {
            // Days off between the two dates don't count: a bar with no working time between its
            // end and the target isn't moved.
            if (DatesNear(m_time.Between(item, InOrder(*target, now)), 0)) continue;
            target = AtWork(*target, tie.startB, item, m_time);
        }
        const auto moved = PutEnd(*follower.bar, dates, tie.startB, *target, m_time);
        if (!moved) return {};
        dates = *moved;
    }
    return follower.limits.ClampDuration(dates);
}

void CBarPlan::PutSpan(PlannedBar& summary, const BarDates& span) {
    summary.after = span;
    // With summaries to recompute, one that may not follow keeps its dates; otherwise the span
    // stays in the plan and Follow refuses the change.
    if (!m_summaries.empty() && !summary.IsAllowed()) summary.after = summary.before;
}

// Most changes are of one bar, within summaries that each lie in one other. Nothing changes above the first that stays.
bool CBarPlan::FollowChain(CItemBar& changed) {
    PlannedBar* planned = &PlanOf(changed);
    if (changed.IsSummary()) PutSpan(*planned, changed.ChildDates().GetSpan());
    while (planned->IsChanged() && !planned->bar->SummaryParents().empty()) {
        const BarSet& parents = planned->bar->SummaryParents();
        if (parents.size() > 1) return false;
        CItemBar& parent = **parents.begin();
        // `before` and not `from`, since the child dates hold where the bars are now.
        const BarDates span = parent.ChildDates().GetSpanAfter({planned->before}, planned->after);
        planned = &PlanOf(parent);
        PutSpan(*planned, span);
    }
    return true;
}

// Everything above a change is computed once, after those of its children that may change.
void CBarPlan::FollowSummaries() {
    std::vector<CItemBar*> changed = m_summaries;
    for (const PlannedBar* planned : m_order) {
        const bool isInSummary = planned->bar->IsSummary() || !planned->bar->SummaryParents().empty();
        if (isInSummary && planned->IsChanged()) changed.push_back(planned->bar);
    }
    if (changed.size() == 1 && FollowChain(*changed.front())) return;

    std::unordered_map<const CItemBar*, Summary> plans;
    std::vector<CItemBar*> reached;
    const auto reach = [&](CItemBar& bar) -> Summary& {
        const auto [at, isNew] = plans.try_emplace(&bar);
        if (isNew) reached.push_back(&bar);
        return at->second;
    };
    for (CItemBar* bar : changed) reach(*bar);
    for (size_t next = 0; next < reached.size(); next++) {
        // If a task lies in A and B, and both in C, then C waits for two and is computed once,
        // after them.
        for (CItemBar* parent : reached[next]->SummaryParents()) reach(*parent).waitsFor++;
    }

    std::vector<CItemBar*> ready;
    for (CItemBar* bar : reached) {
        if (!plans[bar].waitsFor) ready.push_back(bar);
    }
    for (size_t next = 0; next < ready.size(); next++) {
        CItemBar& bar = *ready[next];
        PlannedBar& planned = PlanOf(bar);
        if (bar.IsSummary()) {
            const Summary& plan = plans[&bar];
            PutSpan(planned,
                    plan.after ? bar.ChildDates().GetSpanAfter(plan.before, *plan.after) : bar.ChildDates().GetSpan());
        }
        for (CItemBar* parent : bar.SummaryParents()) {
            Summary& plan = plans[parent];
            if (planned.IsChanged()) {
                plan.before.push_back(planned.before);
                plan.after = plan.after ? plan.after->Including(planned.after) : planned.after;
            }
            // Children that stay are counted off too, or their parent would never become ready.
            if (--plan.waitsFor == 0) ready.push_back(parent);
        }
    }
}

std::vector<const PlannedBar*> CBarPlan::GetChanges() const {
    std::vector<const PlannedBar*> changes;
    std::ranges::copy_if(m_order, std::back_inserter(changes), &PlannedBar::IsChanged);
    return changes;
}
