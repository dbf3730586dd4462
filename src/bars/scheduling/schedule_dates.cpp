#include "bars/scheduling/schedule_dates.h"

#include <algorithm>
#include <cmath>

#include "bars/item/item_bar.h"
#include "platform/com/date.h"

BarDates CScheduleDates::Range::Apply(BarDates dates) const {
    if (isFixed) return {*minStart, *maxEnd};
    const double days = dates.Length();
    if (minStart && *minStart > dates.start) {
        dates = {*minStart, *minStart + days};
        if (maxEnd) dates.end = std::min(dates.end, *maxEnd);
    } else if (maxEnd && *maxEnd < dates.end) {
        dates = {*maxEnd - days, *maxEnd};
        if (minStart) dates.start = std::max(dates.start, *minStart);
    }
    return dates;
}

CScheduleDates::CScheduleDates(ScheduleNet& net, IWorkingTime& time, double shownSpan)
    : m_net(net), m_time(time), m_records(net.bars.size()), m_bound(net.bars.size()) {
    for (size_t at = 0; at < net.bars.size(); at++) {
        const CItemBar& bar = *net.bars[at].bar;
        const BarDates& dates = bar.GetDates();
        m_records[at].duration = Distance(static_cast<int>(at), dates.start, dates.end + shownSpan);
        for (const ScheduleRelation& follower : net.bars[at].followers) {
            if (follower.lag.IsNegative()) m_bound[follower.bar].push_back(static_cast<int>(at));
        }
    }
}

ScheduleResult CScheduleDates::Find(int start, const ScheduleAnchor& anchor) {
    // First as if nothing held the bars, to learn how far apart they are.
    ScheduleResult result = FindFromRoots();
    if (result != ScheduleResult::Done) return result;
    const int first = m_net.roots.front();
    if (!m_records[first].isPlaced) return ScheduleResult::NoDatesOfFirst;
    if (!m_records[start].isPlaced) return ScheduleResult::NoDatesOfStart;

    const bool isLimited = ReadRanges();
    Record& base = m_records[first];
    if (anchor.kind == ScheduleAnchor::KeepBar && isLimited) {
        const BarDates& dates = m_net.bars[start].bar->GetDates();
        m_records[start].range = {true, dates.start, dates.end};
        m_base = base.dates;
    } else {
        const DATE date = FindBaseStart(start, anchor);
        m_base = base.range.Apply({date, Add(first, date, base.duration)});
    }
    result = FindFromRoots();
    if (result != ScheduleResult::Done) return result;
    for (size_t at = 0; at < m_records.size(); at++) {
        if (m_records[at].isPlaced) continue;
        m_net.errors.push_back(m_net.bars[at].bar);
        result = ScheduleResult::NoDates;
    }
    return result;
}

// Whether any bar is limited in where it may go.
bool CScheduleDates::ReadRanges() {
    bool isLimited = false;
    for (size_t at = 0; at < m_records.size(); at++) {
        const CItemBar& bar = *m_net.bars[at].bar;
        Range& range = m_records[at].range;
        const BarLimits limits = bar.GetLimits();
        if (!bar.CanMove()) {
            range = {true, bar.GetDates().start, bar.GetDates().end};
        } else {
            if (limits.minStart) range.minStart = limits.minStart;
            if (limits.maxEnd) range.maxEnd = limits.maxEnd;
        }
        isLimited = isLimited || range.minStart || range.maxEnd;
    }
    return isLimited;
}

DATE CScheduleDates::FindBaseStart(int start, const ScheduleAnchor& anchor) {
    const int first = m_net.roots.front();
    const DATE base = m_records[first].dates.start;
    const double pulled = Distance(first, m_net.bars[first].bar->GetDates().start, base);
    if (anchor.kind == ScheduleAnchor::KeepBar) {
        const double ahead = Distance(first, base, m_records[start].dates.start);
        return Add(first, m_net.bars[start].bar->GetDates().start, -(pulled + ahead));
    }
    DATE earliest = base, latest = base;
    for (const Record& record : m_records) {
        if (!record.isPlaced) continue;
        earliest = std::min(earliest, record.dates.start);
        latest = std::max(latest, record.dates.end);
    }
    return anchor.kind == ScheduleAnchor::StartOn
               ? Add(first, anchor.date, Distance(first, earliest, base) - pulled)
               : Add(first, anchor.date, -(Distance(first, base, latest) + pulled));
}

ScheduleResult CScheduleDates::FindFromRoots() {
    for (Record& record : m_records) {
        record.isPlaced = false;
        record.mover = -1;
        record.moves = 0;
    }
    m_awake.clear();
    const int first = m_net.roots.front();
    if (m_base) {
        m_records[first].dates = *m_base;
        m_records[first].isPlaced = true;
    } else {
        Place(first, m_net.bars[first].bar->GetDates());
    }
    if (!PlaceGroup(first)) return ScheduleResult::RootDoesNotFit;

    // All that nothing leads ends with the first bar, until its followers ask for more.
    const DATE end = m_records[first].dates.end;
    for (int root : m_net.roots) {
        if (m_records[root].isPlaced) continue;
        Place(root, {Add(root, end, -m_records[root].duration), end});
        if (!PlaceGroup(root)) return ScheduleResult::RootDoesNotFit;
    }
    for (int root : m_net.fixedRoots) {
        if (m_records[root].isPlaced) continue;
        Place(root, m_net.bars[root].bar->GetDates());
        if (!PlaceGroup(root)) return ScheduleResult::RootDoesNotFit;
    }
    const ScheduleResult result = Settle();
    return result == ScheduleResult::Done && m_isTimeLost ? ScheduleResult::NoDates : result;
}

ScheduleResult CScheduleDates::Settle() {
    while (!m_awake.empty() && !m_isTimeLost) {
        const int group = *m_awake.begin();
        m_awake.erase(m_awake.begin());
        for (int leader : m_net.groups[group]) {
            if (!m_records[leader].isPlaced) continue;
            for (const ScheduleRelation& relation : m_net.bars[leader].followers) {
                const Step step = Relax(leader, relation);
                if (step == Step::Fails) {
                    m_net.errors = {m_net.bars[leader].bar, m_net.bars[relation.bar].bar};
                    return ScheduleResult::BarDoesNotFit;
                }
                if (step == Step::Circles) {
                    m_failedBar = leader;
                    return ScheduleResult::NeverSettles;
                }
            }
        }
    }
    return ScheduleResult::Done;
}

CScheduleDates::Step CScheduleDates::Relax(int leader, const ScheduleRelation& relation) {
    const int follower = relation.bar;
    Record &from = m_records[leader], &to = m_records[follower];
    const DATE earliest = AddLag(leader, from.dates.end, relation.lag);
    if (to.isPlaced && !DateLess(to.dates.start, earliest)) {
        if (!relation.lag.IsNegative() || DatesNear(to.dates.start, earliest)) return Step::Fits;
        // The leader is bound to its follower, which others hold back.
        const double days = Distance(leader, earliest, to.dates.start);
        if (DatesNear(days, 0)) return Step::Fits;
        const BarDates before = from.dates;
        const DATE start = Add(leader, before.start, days);
        Place(leader, {start, Add(leader, start, from.duration)});
        if (!PlaceGroup(leader)) return Step::Fails;
        from.mover = follower;
        return !DateLess(before.start, from.dates.start) || IsInRing(leader) ? Step::Circles : Step::Moved;
    }
    Place(follower, {earliest, Add(follower, earliest, to.duration)});
    if (!PlaceGroup(follower) || DateLess(to.dates.start, earliest)) return Step::Fails;
    to.mover = leader;
    return IsInRing(follower) ? Step::Circles : Step::Moved;
}

// A bar that is sent on by its own move will never come to rest. Looking for that costs, so it is done ever more rarely.
bool CScheduleDates::IsInRing(int bar) {
    const int moves = ++m_records[bar].moves;
    if (moves < 4 || (moves & (moves - 1))) return false;
    size_t steps = 0;
    for (int at = m_records[bar].mover; at != -1 && steps <= m_records.size(); at = m_records[at].mover, steps++) {
        if (at == bar) return true;
    }
    return steps > m_records.size();
}

DATE CScheduleDates::Add(int bar, DATE date, double days) {
    if (DatesNear(days, 0)) return date;
    const CItemBar& of = *m_net.bars[bar].bar;
    if (!of.KeepsWorkingCount()) return date + days;
    const auto found = m_time.Add(of.GetItem(), date, days);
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
    return DistanceInTimeOf(*m_net.bars[bar].bar, from, to, m_time);
}

// The end follows from the start and the duration; that of bars in working time doesn't stand in time off.
void CScheduleDates::Place(int bar, BarDates dates) {
    Record& record = m_records[bar];
    dates = record.range.Apply(dates);
    if (m_net.bars[bar].bar->KeepsWorkingCount() && !record.range.isFixed) {
        const bool isEmpty = DatesNear(record.duration, 0);
        const double days = isEmpty ? 1 : record.duration;
        dates.start = Add(bar, Add(bar, dates.start, days), -days);
        dates.end = isEmpty ? dates.start : Add(bar, dates.start, days);
    } else {
        dates.end = Add(bar, dates.start, record.duration);
    }
    record.dates = dates;
    record.isPlaced = true;
}

// The bars that are tied to the leader's start or end go with it. False when their ties contradict each other.
bool CScheduleDates::PlaceGroup(int leader) {
    const std::vector<int>& members = m_net.groups[m_net.bars[leader].group];
    const bool isNew = std::ranges::any_of(members, [&](int member) { return !m_records[member].isPlaced; });
    for (int member : members) {
        if (member == leader || !m_records[member].range.isFixed) continue;
        Place(member, m_records[member].dates);
        leader = member;
        break;
    }

    std::set<int> placed{leader};
    std::vector<int> open{leader};
    for (size_t at = 0; at < open.size() && members.size() > 1; at++) {
        const int from = open[at];
        const auto follow = [&](const std::vector<ScheduleRelation>& ties, bool byStart) {
            for (const ScheduleRelation& tie : ties) {
                const BarDates leading = m_records[from].dates;
                const DATE date = AddLag(from, byStart ? leading.start : leading.end, tie.lag);
                Record& record = m_records[tie.bar];
                if (placed.insert(tie.bar).second) {
                    const DATE start = byStart ? date : Add(tie.bar, date, -record.duration);
                    Place(tie.bar, {start, Add(tie.bar, start, record.duration)});
                    open.push_back(tie.bar);
                }
                // Later moves keep what once fitted, though working time may stretch it.
                const DATE placedAt = byStart ? record.dates.start : record.dates.end;
                if (!isNew || DatesNear(Distance(from, date, placedAt), 0)) continue;
                m_net.errors = {m_net.bars[from].bar, m_net.bars[tie.bar].bar};
                return false;
            }
            return true;
        };
        if (!follow(m_net.bars[from].sameStart, true) || !follow(m_net.bars[from].sameEnd, false)) return false;
    }
    for (int member : members) Wake(member);
    return true;
}

void CScheduleDates::Wake(int bar) {
    m_awake.insert(m_net.bars[bar].group);
    for (int leader : m_bound[bar]) {
        if (m_records[leader].isPlaced) m_awake.insert(m_net.bars[leader].group);
    }
}
