#include "bars/scheduling/schedule_dates.h"

#include <algorithm>
#include <bit>
#include <cmath>

#include "bars/item/item_bar.h"
#include "platform/com/date.h"

CScheduleDates::CScheduleDates(ScheduleNet& net, IWorkingTime& time, double shownSpan)
    : m_net(net), m_time(time), m_shownSpan(shownSpan), m_records(net.bars.size()), m_bound(net.bars.size()) {
    for (size_t at = 0; at < net.bars.size(); at++) {
        const ScheduledBar& bar = net.bars[at];
        for (const ScheduleRelation& follower : bar.followers) {
            if (follower.lag.IsNegative()) m_bound[follower.bar].push_back(static_cast<int>(at));
        }
        if (bar.isJoint) continue;
        Record& record = m_records[at];
        const DATE start = bar.bar->GetDates().start, end = bar.bar->GetDates().end + shownSpan;
        record.duration = DistanceInTimeOf(*bar.bar, start, end, time);
        record.keepsWork = bar.bar->KeepsWorkingCount() && (!DatesNear(record.duration, 0) || DatesNear(start, end));
        if (!record.keepsWork) record.duration = end - start;  // so does one that lies where nobody works
    }
}

ScheduleResult CScheduleDates::Find(int start, const ScheduleAnchor& anchor) {
    // First as if nothing held the bars, to learn how far apart they are.
    ScheduleResult result = FindFromRoots();
    if (result != ScheduleResult::Done) return result;
    const int first = m_net.roots.front();
    const bool isLimited = ReadLimits();
    m_base = m_net.bars[first].bar->GetDates().start;
    if (anchor.kind == ScheduleAnchor::KeepBar && isLimited) {
        const BarDates& dates = m_net.bars[start].bar->GetDates();
        m_records[start].held = {dates.start, dates.end + m_shownSpan};
        return FindFromRoots();
    }
    if (anchor.kind == ScheduleAnchor::KeepBar) return MoveAround(start);
    // Days off may lie otherwise where the plan goes: then it takes more than one step.
    const int mostSteps = isLimited ? 1 : 4;
    for (int step = 0; step < mostSteps && result == ScheduleResult::Done; step++) {
        const double days = MissesBy(anchor);
        if (!isLimited && DatesNear(days, 0)) break;
        m_base = Add(first, *m_base, days);
        result = FindFromRoots();
    }
    return result;
}

// The whole plan moves until the bar is where it was. Over days off it may only come near: then it waits for its date.
ScheduleResult CScheduleDates::MoveAround(int start) {
    constexpr int MostSteps = 12;
    const int first = m_net.roots.front();
    const DATE wanted = DatesFrom(start, m_net.bars[start].bar->GetDates().start).start;
    ScheduleResult result = ScheduleResult::Done;
    for (int step = 0; step < MostSteps && result == ScheduleResult::Done; step++) {
        const DATE now = m_records[start].dates.start;
        if (DatesNear(now, wanted)) break;
        if (step > 0 && now < wanted) {
            m_records[start].minStart = wanted;
            m_waiting = start;
            return FindFromRoots();
        }
        m_base = step > 0 ? *m_base + wanted - now : Add(first, *m_base, Distance(first, now, wanted));
        result = FindFromRoots();
    }
    return result;
}

// Whether any bar is limited in where it may go.
bool CScheduleDates::ReadLimits() {
    bool isLimited = false;
    for (size_t at = 0; at < m_records.size(); at++) {
        const ScheduledBar& bar = m_net.bars[at];
        if (bar.isJoint) continue;
        Record& record = m_records[at];
        const BarLimits limits = bar.bar->GetLimits();
        if (!bar.bar->CanMove()) {
            record.held = {bar.bar->GetDates().start, bar.bar->GetDates().end + m_shownSpan};
        } else {
            if (limits.minStart) record.minStart = limits.minStart;
            if (limits.maxEnd) record.maxEnd = limits.maxEnd + m_shownSpan;
        }
        isLimited = isLimited || record.held || record.minStart || record.maxEnd;
    }
    return isLimited;
}

// How far the plan has to move, in the time of its first bar.
double CScheduleDates::MissesBy(const ScheduleAnchor& anchor) const {
    const int first = m_net.roots.front();
    DATE earliest = m_records[first].dates.start, latest = earliest;
    for (const Record& record : m_records) {
        earliest = std::min(earliest, record.dates.start);
        latest = std::max(latest, record.dates.end);
    }
    return Distance(first, anchor.kind == ScheduleAnchor::StartOn ? earliest : latest, anchor.date);
}

// A bar is pulled along by its follower only where that doesn't send both on for ever.
ScheduleResult CScheduleDates::FindFromRoots() {
    constexpr size_t MostReleased = 20;
    for (;;) {
        const ScheduleResult result = PlaceRoots();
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

ScheduleResult CScheduleDates::PlaceRoots() {
    for (Record& record : m_records) record.isPlaced = false;
    m_movers.assign(m_net.groups.size(), {});
    m_awake.clear();
    m_isTimeLost = false;
    const auto place = [&](int root, DATE start) {
        return m_records[root].isPlaced || Send(root, start, {}) != Move::Contradicts;
    };
    const int first = m_net.roots.front();
    if (!place(first, m_base.value_or(m_net.bars[first].bar->GetDates().start))) return ScheduleResult::RootDoesNotFit;
    // All that nothing leads ends with the first bar, until its followers ask for more.
    if (m_waiting == -1) m_end = m_records[first].dates.end;
    for (int root : m_net.roots) {
        if (!place(root, Add(root, m_end, -m_records[root].duration))) return ScheduleResult::RootDoesNotFit;
    }
    for (int root : m_net.fixedRoots) {
        if (!place(root, m_net.bars[root].bar->GetDates().start)) return ScheduleResult::RootDoesNotFit;
    }
    return Settle();
}

// Each round looks at the groups in their order. However they are linked, dates that fit are found in fewer rounds than
// there are groups; most plans take one or two.
ScheduleResult CScheduleDates::Settle() {
    constexpr size_t FewRounds = 16;
    size_t round = 0;
    for (int from = 0; !m_awake.empty() && !m_isTimeLost;) {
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
                if (!m_records[leader].isPlaced || Relax(leader, relation)) continue;
                m_net.errors = {Named(leader), Named(relation.bar)};
                return ScheduleResult::BarDoesNotFit;
            }
        }
    }
    if (!m_isTimeLost) return ScheduleResult::Done;
    return FindRing().empty() ? ScheduleResult::NoDates : ScheduleResult::NeverSettles;
}

// Groups that sent each other on in a ring will do so for ever.
std::vector<int> CScheduleDates::FindRing() const {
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

// A leader is bound to a follower that may overlap it.
bool CScheduleDates::Binds(int leader, const ScheduleRelation& relation) const {
    const bool isWaiting = m_waiting != -1 && GroupOf(leader) == GroupOf(m_waiting);
    return relation.lag.IsNegative() && !isWaiting && GroupOf(leader) != GroupOf(relation.bar) &&
           !m_net.bars[leader].isJoint && !m_net.bars[relation.bar].isJoint && !m_isAllReleased &&
           !m_released.contains(&relation);
}

// False when the follower can't go where it has to.
bool CScheduleDates::Relax(int leader, const ScheduleRelation& relation) {
    const int follower = relation.bar;
    const auto earliest = [&] { return AddLag(leader, m_records[leader].dates.end, relation.lag); };
    // One that is tied to its leader takes it along, which helps only over days off.
    constexpr int MostTries = 14;
    int tries = GroupOf(leader) == GroupOf(follower) ? MostTries : 1;
    for (; !m_records[follower].isPlaced || StartsBefore(follower, earliest()); tries--) {
        if (tries == 0) return m_net.IsArrangement(leader, relation);
        if (Send(follower, earliest(), {leader}) == Move::Contradicts) return false;
    }
    if (!Binds(leader, relation)) return true;
    double days = Distance(leader, earliest(), m_records[follower].dates.start);
    const auto pulled = [&] { return Add(leader, m_records[leader].dates.start, days); };
    // Over days off it may only go too far, and would send on the bar that waits for its date.
    const auto goesTooFar = [&] {
        return StartsBefore(follower, AddLag(leader, DatesFrom(leader, pulled()).end, relation.lag));
    };
    while (m_waiting != -1 && days > 0 && goesTooFar()) days--;
    if (days <= 0 || DatesNear(days, 0)) return true;
    return Send(leader, pulled(), {follower, &relation}) != Move::Contradicts;
}

DATE CScheduleDates::Add(int bar, DATE date, double days) {
    if (DatesNear(days, 0)) return date;
    if (!m_records[bar].keepsWork) return date + days;
    const auto found = m_time.Add(m_net.bars[bar].bar->GetItem(), date, days);
    m_isTimeLost = m_isTimeLost || !found;
    return found.value_or(date);
}

DATE CScheduleDates::AddLag(int bar, DATE date, const ScheduleLag& lag) {
    if (lag.IsZero()) return date;
    if (!lag.isWorking) return date + lag.days;
    const auto found = m_time.Add(m_net.bars[bar].bar->GetItem(), date, lag.days);
    m_isTimeLost = m_isTimeLost || !found;
    return found.value_or(date);
}

double CScheduleDates::Distance(int bar, DATE from, DATE to) const {
    return m_records[bar].keepsWork ? DistanceInTimeOf(*m_net.bars[bar].bar, from, to, m_time) : to - from;
}

bool CScheduleDates::StartsBefore(int bar, DATE date) const {
    const DATE start = m_records[bar].dates.start;
    return DateLess(start, date) && !DatesNear(Distance(bar, start, date), 0);
}

// What is worked on doesn't start in time off.
BarDates CScheduleDates::DatesFrom(int bar, DATE start) {
    const Record& record = m_records[bar];
    if (!record.keepsWork) return {start, start + record.duration};
    const bool isEmpty = DatesNear(record.duration, 0);
    const double days = isEmpty ? 1 : record.duration;
    const DATE end = Add(bar, start, days);
    start = Add(bar, end, -days);
    return {start, isEmpty ? start : end};
}

BarDates CScheduleDates::AllowedDates(int bar, DATE start) {
    const Record& record = m_records[bar];
    if (record.held) return *record.held;
    BarDates dates = DatesFrom(bar, start);
    if (record.maxEnd && DateLess(*record.maxEnd, dates.end)) {
        dates = DatesFrom(bar, Add(bar, *record.maxEnd, -record.duration));
    }
    if (record.minStart && DateLess(dates.start, *record.minStart)) dates = DatesFrom(bar, *record.minStart);
    return dates;
}

// With all that is tied to the bar's start or end.
CScheduleDates::Move CScheduleDates::Send(int bar, DATE start, const Mover& mover) {
    const std::vector<int>& members = m_net.groups[GroupOf(bar)];
    const bool isNew = !m_records[bar].isPlaced;
    std::vector<BarDates> before;
    for (int member : members) before.push_back(m_records[member].dates);

    m_records[bar].dates = AllowedDates(bar, start);
    // A bar that may not go where its ties ask leads the others.
    size_t turns = 0;
    for (std::optional<int> leader = bar; leader; turns++) {
        if (turns > members.size()) {
            m_net.errors = {Named(bar), Named(*leader)};
            return Move::Contradicts;
        }
        leader = PlaceTied(*leader);
    }
    // Later moves keep what once fitted, though working time may stretch it.
    if (isNew && !DoTiesHold(members)) return Move::Contradicts;

    bool isMoved = isNew;
    for (size_t at = 0; at < members.size(); at++) {
        m_records[members[at]].isPlaced = true;
        if (!isNew && before[at] == m_records[members[at]].dates) continue;
        isMoved = true;
        for (int leader : m_bound[members[at]]) m_awake.insert(GroupOf(leader));
    }
    if (!isMoved) return Move::None;
    m_awake.insert(GroupOf(bar));
    if (mover.bar == -1 || GroupOf(mover.bar) != GroupOf(bar)) m_movers[GroupOf(bar)] = mover;
    return Move::Done;
}

// The first that its limits keep elsewhere; none when all have come to their places.
std::optional<int> CScheduleDates::PlaceTied(int leader) {
    if (m_net.groups[GroupOf(leader)].size() == 1) return {};
    std::set<int> placed{leader};
    std::vector<int> open{leader};
    for (size_t at = 0; at < open.size(); at++) {
        const int from = open[at];
        for (const bool byStart : {true, false}) {
            for (const ScheduleRelation& tie : byStart ? m_net.bars[from].sameStart : m_net.bars[from].sameEnd) {
                if (!placed.insert(tie.bar).second) continue;
                const BarDates& leading = m_records[from].dates;
                const DATE date = AddLag(from, byStart ? leading.start : leading.end, tie.lag);
                const DATE start = byStart ? date : Add(tie.bar, date, -m_records[tie.bar].duration);
                BarDates& dates = m_records[tie.bar].dates;
                dates = AllowedDates(tie.bar, start);
                if (!DatesNear(Distance(tie.bar, start, dates.start), 0)) return tie.bar;
                open.push_back(tie.bar);
            }
        }
    }
    return {};
}

bool CScheduleDates::DoTiesHold(const std::vector<int>& members) {
    for (int from : members) {
        for (const bool byStart : {true, false}) {
            for (const ScheduleRelation& tie : byStart ? m_net.bars[from].sameStart : m_net.bars[from].sameEnd) {
                if (DoesTieHold(from, tie, byStart)) continue;
                m_net.errors = {m_net.bars[from].bar, m_net.bars[tie.bar].bar};
                return false;
            }
        }
    }
    return true;
}

// Where the one asks for time off, the other starts after it or ends before it. So it may hold from one side alone.
bool CScheduleDates::DoesTieHold(int from, const ScheduleRelation& tie, bool byStart) {
    const auto dateOf = [&](int bar) { return byStart ? m_records[bar].dates.start : m_records[bar].dates.end; };
    const auto holds = [&](int one, int other, const ScheduleLag& lag) {
        const DATE asked = AddLag(one, dateOf(one), lag);
        return DatesNear(Distance(one, asked, dateOf(other)), 0) || DatesNear(Distance(other, asked, dateOf(other)), 0);
    };
    return holds(from, tie.bar, tie.lag) || holds(tie.bar, from, tie.lag.Reversed());
}

// Hosts know no joints: the bar that sent it where it is stands for one.
CItemBar* CScheduleDates::Named(int bar) const {
    for (int joints = 0; m_net.bars[bar].isJoint && joints < 2 && m_movers[GroupOf(bar)].bar != -1; joints++) {
        bar = m_movers[GroupOf(bar)].bar;
    }
    return m_net.bars[bar].bar;
}
