#include "bars/scheduling/schedule_places.h"

#include <algorithm>
#include <bit>

#include "bars/item/item_bar.h"
#include "platform/com/date.h"

CSchedulePlaces::CSchedulePlaces(ScheduleNet& net, IWorkingTime& time, double shownSpan)
    : bars(net, time, shownSpan), m_net(net), m_bound(net.bars.size()) {
    for (size_t at = 0; at < net.bars.size(); at++) {
        for (const ScheduleRelation& follower : net.bars[at].followers) {
            if (follower.lag.IsNegative()) m_bound[follower.bar].push_back(static_cast<int>(at));
        }
    }
}

// A bar is pulled along by its follower only where that doesn't send both on for ever.
ScheduleResult CSchedulePlaces::Place(DATE base) {
    constexpr size_t MostReleased = 20;
    for (;;) {
        const ScheduleResult result = PlaceRoots(base);
        if (result != ScheduleResult::NeverSettles || m_isAllReleased) return result;
        const std::vector<int> ring = FindRing();
        const size_t before = m_released.size();
        for (int group : ring) {
            if (m_movers[group].pull) m_released.insert(m_movers[group].pull);
        }
        m_isAllReleased = ring.empty() || m_released.size() > MostReleased;
        if (m_isAllReleased || m_released.size() > before) continue;
        m_failedBar = m_movers[ring.front()].bar;
        return result;
    }
}

ScheduleResult CSchedulePlaces::PlaceRoots(DATE base) {
    bars.Clear();
    m_movers.assign(m_net.groups.size(), {});
    m_awake.clear();
    m_net.errors.clear();
    const auto place = [&](int root, DATE start) { return bars.IsPlaced(root) || Send(root, start, {}); };
    const int first = m_net.roots.front();
    if (!place(first, base)) return ScheduleResult::RootDoesNotFit;
    // All that nothing leads ends with the first bar, until its followers ask for more.
    const DATE end = bars.DatesFrom(first, base).end;
    for (int root : m_net.roots) {
        if (!place(root, bars.StartFor(root, end))) return ScheduleResult::RootDoesNotFit;
    }
    for (int root : m_net.fixedRoots) {
        if (!place(root, bars.PresentDates(root).start)) return ScheduleResult::RootDoesNotFit;
    }
    return Settle();
}

// Each round looks at the groups in their order. However they are linked, dates that fit are found in fewer rounds than
// there are groups; most plans take one or two.
ScheduleResult CSchedulePlaces::Settle() {
    constexpr size_t FewRounds = 16;
    size_t round = 0;
    for (int from = 0; !m_awake.empty() && !bars.IsTimeLost();) {
        const auto at = m_awake.lower_bound(from);
        if (at == m_awake.end()) {
            from = 0;
            round++;
            const bool isLate = round >= FewRounds && std::has_single_bit(round);
            if ((isLate && !FindRing().empty()) || round > m_net.groups.size() + FewRounds)
                return ScheduleResult::NeverSettles;
            continue;
        }
        const int group = *at;
        from = group + 1;
        m_awake.erase(at);
        for (int leader : m_net.groups[group]) {
            for (const ScheduleRelation& relation : m_net.bars[leader].followers) {
                if (!bars.IsPlaced(leader) || Relax(leader, relation)) continue;
                m_net.errors = {Named(leader), Named(relation.bar)};
                return ScheduleResult::BarDoesNotFit;
            }
        }
    }
    if (!bars.IsTimeLost()) return ScheduleResult::Done;
    return FindRing().empty() ? ScheduleResult::NoDates : ScheduleResult::NeverSettles;
}

// Groups that sent each other on in a ring will do so for ever.
std::vector<int> CSchedulePlaces::FindRing() const {
    std::vector<int> seenFrom(m_movers.size(), -1);
    for (int first = 0; first < static_cast<int>(m_movers.size()); first++) {
        std::vector<int> path;
        int at = first;
        while (seenFrom[at] == -1 && m_movers[at].bar != -1) {
            seenFrom[at] = first;
            path.push_back(at);
            at = GroupOf(m_movers[at].bar);
        }
        if (seenFrom[at] == first) return {std::ranges::find(path, at), path.end()};
    }
    return {};
}

// False when a bar that had no place yet can't have one.
bool CSchedulePlaces::Send(int bar, DATE start, const Mover& mover) {
    const bool isNew = !bars.IsPlaced(bar);
    if (!bars.Move(bar, start)) return !isNew;
    if (bars.Moved().empty()) return true;
    for (int member : bars.Moved()) {
        for (int leader : m_bound[member]) m_awake.insert(GroupOf(leader));
    }
    m_awake.insert(GroupOf(bar));
    if (mover.bar == -1 || GroupOf(mover.bar) != GroupOf(bar)) m_movers[GroupOf(bar)] = mover;
    return true;
}

// A leader is bound to a follower that may overlap it.
bool CSchedulePlaces::Binds(int leader, const ScheduleRelation& relation) const {
    const bool isWaiting = bars.wait && bars.wait->bar && GroupOf(leader) == GroupOf(*bars.wait->bar);
    return relation.lag.IsNegative() && !isWaiting && GroupOf(leader) != GroupOf(relation.bar) &&
           !m_net.bars[leader].isJoint && !m_net.bars[relation.bar].isJoint && !m_isAllReleased &&
           !m_released.contains(&relation);
}

// False when the follower can't go where it has to.
bool CSchedulePlaces::Relax(int leader, const ScheduleRelation& relation) {
    const int follower = relation.bar;
    const auto earliest = [&] { return bars.EarliestFor(leader, relation); };
    // One that is tied to its leader takes it along, which helps only over days off.
    constexpr int MostTries = 14;
    int tries = GroupOf(leader) == GroupOf(follower) ? MostTries : 1;
    for (; !bars.IsPlaced(follower) || bars.StartsBefore(follower, earliest()); tries--) {
        if (tries == 0) {
            if (m_net.IsArrangement(leader, relation)) return true;
            bars.excess = earliest() - bars.DatesOf(follower).start;
            return false;
        }
        if (!Send(follower, earliest(), {leader})) return false;
    }
    if (!Binds(leader, relation)) return true;
    // Over days off it may only go too far, and would send its follower on.
    double days = bars.Distance(leader, earliest(), bars.DatesOf(follower).start);
    for (tries = 0; tries < MostTries && days > 0 && !DatesNear(days, 0); tries++, days--) {
        const DATE start = bars.Add(leader, bars.DatesOf(leader).start, days);
        if (bars.FitsBefore(leader, start, relation)) return Send(leader, start, {follower, &relation});
    }
    return true;
}

void CSchedulePlaces::BlameLimitOf(int bar) {
    int limited = bar;
    for (size_t turn = 0; turn < m_net.groups.size() && !bars.IsAtItsLimit(limited); turn++) {
        const int mover = m_movers[GroupOf(limited)].bar;
        if (mover != -1) limited = mover;
    }
    m_net.errors = {Named(limited), Named(bar)};
}

// Hosts know no joints: the bar that sent it where it is stands for one.
CItemBar* CSchedulePlaces::Named(int bar) const {
    for (int joints = 0; m_net.bars[bar].isJoint && joints < 2 && m_movers[GroupOf(bar)].bar != -1; joints++) {
        bar = m_movers[GroupOf(bar)].bar;
    }
    return m_net.bars[bar].bar;
}
