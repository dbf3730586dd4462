/*
 * Finds places for bars while a plan is scheduled, counting working time for bars that keep it and
 * plain days for the others. Move asks for a start, AllowedDates corrects it by the bar's limits,
 * and MeetTies then sends on the bars whose starts or ends are tied to it; if that fails, the
 * whole group goes back to where it was. Trials by FitsBefore take the same path but leave the
 * dates as they were. Clear has to come before a new run, and limits once read or held stay in
 * force through it.
 */
#include "bars/scheduling/tied_bars.h"

#include <algorithm>
#include <set>

#include "bars/item/item_bar.h"
#include "platform/com/date.h"
#include "timescale/scale/unit_step.h"

namespace {

// Bounds each search in StartThatAsksFor to 14 single steps, and gives MeetTies 14 more turns for
// each bar of the group.
constexpr int MostDaysOff = 14;  // that follow each other, as far as bars look beyond them

}  // namespace

// An index means the same bar in m_bars and in net.bars. Durations are measured once, from the
// dates the bars have now, so later moves don't wear them down.
CTiedBars::CTiedBars(ScheduleNet& net, IWorkingTime& time, double shownSpan)
    : m_net(net), m_time(time), m_shownSpan(shownSpan), m_bars(net.bars.size()) {
    for (size_t at = 0; at < net.bars.size(); at++) {
        // Joints keep the defaults: no duration, no working time and no limits.
        if (net.bars[at].isJoint) continue;
        const CItemBar& real = *net.bars[at].bar;
        const auto [start, end] = PresentDates(static_cast<int>(at));
        Bar& bar = m_bars[at];
        bar.duration = WorkBetween(static_cast<int>(at), start, end);
        // With weekends off, a bar from Saturday to the end of Sunday has 0 days of work though 2
        // days lie between its dates. Moved by work alone it would shrink to a point, so its
        // duration becomes those 2 plain days.
        bar.isInTimeOff = real.KeepsWorkingCount() && DatesNear(bar.duration, 0) && !DatesNear(start, end);
        bar.keepsWork = real.KeepsWorkingCount() && !bar.isInTimeOff;
        if (bar.isInTimeOff) bar.duration = end - start;
    }
}

// Held dates, minStart, maxEnd, wait and the durations stay as they are.
void CTiedBars::Clear() {
    for (Bar& bar : m_bars) bar.isPlaced = false;
    m_isTimeLost = false;
    excess = 0;
}

std::vector<BarDates> CTiedBars::AllDates() const {
    std::vector<BarDates> dates;
    dates.reserve(m_bars.size());
    for (const Bar& bar : m_bars) dates.push_back(bar.dates);
    return dates;
}

BarDates CTiedBars::PresentDates(int bar) const {
    const BarDates& dates = m_net.bars[bar].bar->GetDates();
    return {DaysOf(dates.start), DaysOf(dates.end) + m_shownSpan};
}

// A working lag is enough, even if no bar keeps its work, because AddLag then has to ask m_time.
bool CTiedBars::CountAnyWork() const {
    const auto isOfWork = [](const ScheduleRelation& relation) { return relation.lag.isWorking; };
    return std::ranges::any_of(m_bars, &Bar::keepsWork) ||
           std::ranges::any_of(m_net.bars, [&](const ScheduledBar& bar) {
               return std::ranges::any_of(bar.followers, isOfWork) || std::ranges::any_of(bar.sameStart, isOfWork) ||
                      std::ranges::any_of(bar.sameEnd, isOfWork);
           });
}

bool CTiedBars::ReadLimits() {
    bool isLimited = false;
    for (size_t at = 0; at < m_bars.size(); at++) {
        if (m_net.bars[at].isJoint) continue;
        const CItemBar& real = *m_net.bars[at].bar;
        const BarLimits limits = real.GetLimits();
        Bar& bar = m_bars[at];
        // Holding fixes both dates, so minStart and maxEnd of such a bar would add nothing and
        // aren't read.
        if (!real.CanMove()) {
            Hold(static_cast<int>(at));
        } else {
            if (limits.minStart) bar.minStart = DaysOf(limits.minStart);
            // PresentDates adds the same span to ends. Without it here, a bar that ends right on
            // its limit would seem to be late.
            if (limits.maxEnd) bar.maxEnd = DaysOf(limits.maxEnd) + m_shownSpan;
        }
        isLimited = isLimited || bar.held || bar.minStart || bar.maxEnd;
    }
    return isLimited;
}

// Takes dates in the order of AllDates. A date right on its limit is still allowed.
bool CTiedBars::AreLimitsKept(const std::vector<BarDates>& dates) const {
    for (size_t at = 0; at < m_bars.size(); at++) {
        const Bar& bar = m_bars[at];
        const auto& [start, end] = dates[at];
        if (bar.held && !(DatesNear(bar.held->start, start) && DatesNear(bar.held->end, end))) return false;
        if (bar.minStart && DateLess(start, *bar.minStart)) return false;
        if (bar.maxEnd && DateLess(*bar.maxEnd, end)) return false;
    }
    return true;
}

// The limit goes through DatesFrom because it may lie in time off: with a limit on Saturday and
// weekends off, a working bar that starts on Monday is already as early as it can be.
bool CTiedBars::IsAtItsLimit(int bar) {
    const std::optional<DATE>& limit = m_bars[bar].minStart;
    return IsHeld(bar) || (limit && !DateLess(DatesFrom(bar, *limit).start, DatesOf(bar).start));
}

DATE CTiedBars::Add(int bar, DATE date, double days) {
    if (DatesNear(days, 0)) return date;
    return m_bars[bar].keepsWork ? AddLag(bar, date, {days, true}) : date + days;
}

DATE CTiedBars::StartFor(int bar, DATE end) {
    const double duration = m_bars[bar].duration;
    // Plain days before the end are probed first, to see whether a bar from time off would meet
    // work there. For a bar with keepsWork the probe makes no difference.
    return AddLag(bar, end, {-duration, CountsWork(bar, end - duration, end)});
}

// Working days are counted for the leader's item. If they can't be told, the date comes back
// unmoved and m_isTimeLost stays set until Clear, so the run can go on and IsTimeLost tells of it
// afterwards.
DATE CTiedBars::AddLag(int leader, DATE date, const ScheduleLag& lag) {
    if (lag.IsZero()) return date;
    if (!lag.isWorking) return date + lag.days;
    const auto found = m_time.Add(m_net.bars[leader].bar->GetItem(), DateOfDays(date), lag.days);
    m_isTimeLost = m_isTimeLost || !found;
    return found ? DaysOf(*found) : date;
}

double CTiedBars::Distance(int bar, DATE from, DATE to) const {
    return m_bars[bar].keepsWork ? WorkBetween(bar, from, to) : to - from;
}

double CTiedBars::WorkBetween(int bar, DATE from, DATE to) const {
    return DistanceInTimeOf(*m_net.bars[bar].bar, DateOfDays(from), DateOfDays(to), m_time);
}

bool CTiedBars::StartsBefore(int bar, DATE date) const {
    const DATE start = DatesOf(bar).start;
    const std::optional<DATE>& limit = m_bars[bar].maxEnd;
    const bool isTooLate = limit && DateLess(*limit, date);  // though only days off may lie between
    // A working bar at the end of Friday doesn't count as starting before Monday morning if the
    // weekend is off, for no work lies between.
    return DateLess(start, date) && (isTooLate || !DatesNear(Distance(bar, start, date), 0));
}

// One that lies in time off may do so elsewhere. Where it can't, it gets as many days of work.
bool CTiedBars::CountsWork(int bar, DATE from, DATE to) const {
    return m_bars[bar].keepsWork || (m_bars[bar].isInTimeOff && !DatesNear(WorkBetween(bar, from, to), 0));
}

// What is worked on doesn't start in time off.
BarDates CTiedBars::DatesFrom(int bar, DATE start) {
    const double duration = m_bars[bar].duration;
    if (!CountsWork(bar, start, start + duration)) return {start, start + duration};
    // A milestone has no work to step over, so it borrows one day to find where work begins and
    // then gives it back.
    const bool isEmpty = DatesNear(duration, 0);
    const double days = isEmpty ? 1 : duration;
    const DATE end = AddLag(bar, start, {days, true});
    // Going forward and then back by the same work brings the start out of time off: 2 days from a
    // free Saturday end with Tuesday, and 2 days back from there is the start of Monday.
    start = AddLag(bar, end, {-days, true});
    return {start, isEmpty ? start : end};
}

// The order of the steps decides which limit wins. Held dates beat everything, maxEnd may undo a
// wait, and minStart comes last, so it holds even where the end then passes maxEnd.
BarDates CTiedBars::AllowedDates(int bar, DATE start) {
    const Bar& limits = m_bars[bar];
    if (limits.held) return *limits.held;
    BarDates dates = DatesFrom(bar, start);
    const auto startFrom = [&](DATE earliest) {
        if (DateLess(dates.start, earliest)) dates = DatesFrom(bar, earliest);
    };
    if (wait && wait->bar.value_or(bar) == bar && !m_net.bars[bar].isApart) startFrom(wait->until);
    if (limits.maxEnd && DateLess(*limits.maxEnd, dates.end)) {
        dates = DatesFrom(bar, StartFor(bar, *limits.maxEnd));
        // A milestone may stand at the end of the work, before days off.
        if (DateLess(*limits.maxEnd, dates.end)) dates = {*limits.maxEnd - limits.duration, *limits.maxEnd};
    }
    if (limits.minStart) startFrom(*limits.minStart);
    return dates;
}

// There is one m_before, in the order of the group, so a second KeepDates before PutBack would
// lose the first dates.
void CTiedBars::KeepDates(const std::vector<int>& group) {
    m_before.clear();
    for (int member : group) m_before.push_back(DatesOf(member));
}

void CTiedBars::PutBack(const std::vector<int>& group) {
    for (size_t at = 0; at < group.size(); at++) m_bars[group[at]].dates = m_before[at];
}

bool CTiedBars::Move(int bar, DATE start) {
    const std::vector<int>& group = GroupOf(bar);
    // Has to be read before the group is marked as placed. A new group counts as moved in full,
    // even where its dates happen to equal the old ones.
    const bool isNew = !IsPlaced(bar);
    m_moved.clear();
    KeepDates(group);
    if (!MoveGroup(bar, start)) {
        PutBack(group);
        return false;
    }
    for (size_t at = 0; at < group.size(); at++) {
        if (isNew || DatesOf(group[at]) != m_before[at]) m_moved.push_back(group[at]);
        m_bars[group[at]].isPlaced = true;
    }
    return true;
}

// A trial: places aren't marked and Moved still tells of the last Move.
bool CTiedBars::FitsBefore(int bar, DATE start, const ScheduleRelation& follower) {
    const std::vector<int>& group = GroupOf(bar);
    KeepDates(group);
    const bool fits = MoveGroup(bar, start) && !StartsBefore(follower.bar, EarliestFor(bar, follower));
    PutBack(group);
    return fits;
}

bool CTiedBars::MoveGroup(int bar, DATE start) {
    const std::vector<int>& group = GroupOf(bar);
    m_bars[bar].dates = AllowedDates(bar, start);
    if (group.size() == 1) return true;
    // In a placed group the ties already hold, so only those around the moved bar need a look at
    // first. A new group has no valid dates yet: PlaceNew gives each a first place, then all ties
    // are checked.
    return IsPlaced(bar) ? MeetTies({bar}) : PlaceNew(bar) && MeetTies(group);
}

// A bar that may not go where its ties ask leads the others.
bool CTiedBars::PlaceNew(int bar) {
    size_t turns = 0;
    for (std::optional<int> leader = bar; leader; turns++) {
        // Each turn starts again from the bar that its limits kept elsewhere. Two bars with limits
        // that contradict their tie would take turns without end, so a group of 3 gets 4 passes
        // and then fails, naming the two bars.
        if (turns > GroupOf(bar).size()) {
            m_net.errors = {m_net.bars[bar].bar, m_net.bars[*leader].bar};
            return false;
        }
        leader = PlaceTied(*leader);
    }
    return true;
}

// The first that its limits keep elsewhere; none when all have come to their places.
std::optional<int> CTiedBars::PlaceTied(int leader) {
    std::set<int> placed{leader};
    std::vector<int> open{leader};
    std::optional<int> kept;
    // Goes outwards from the leader and places each bar by the first tie that reaches it. Further
    // ties between placed bars are left to MeetTies.
    for (size_t at = 0; at < open.size() && !kept; at++) {
        ForEachTie(open[at], [&](const Tie& tie) {
            const bool isFollower = tie.leader == open[at];
            const int bar = isFollower ? tie.follower : tie.leader;
            if (kept || !placed.insert(bar).second) return;
            const DATE start = isFollower ? StartAskedBy(tie, DatesOf(tie.leader)) : StartThatAsksFor(tie);
            m_bars[bar].dates = AllowedDates(bar, start);
            // A shift over time off alone is no conflict, so only work between the asked and the
            // actual start counts.
            if (!DatesNear(WorkBetween(bar, start, DatesOf(bar).start), 0)) kept = bar;
            open.push_back(bar);
        });
    }
    return kept;
}

template <class Action>
void CTiedBars::ForEachTie(int bar, Action action) const {
    for (const bool byStart : {true, false}) {
        for (const ScheduleRelation& tie : byStart ? m_net.bars[bar].sameStart : m_net.bars[bar].sameEnd) {
            // A relation with isBack is seen from the follower, so the bars change sides and the
            // lag is reversed. Actions thus get the tie as its link leads, whichever bar they come
            // from.
            action(tie.isBack ? Tie{tie.bar, bar, tie.lag.Reversed(), byStart} : Tie{bar, tie.bar, tie.lag, byStart});
        }
    }
}

// Where the leader asks for time off, its follower starts after it or ends before it.
DATE CTiedBars::StartAskedBy(const Tie& tie, const BarDates& leader) {
    const DATE date = AddLag(tie.leader, tie.byStart ? leader.start : leader.end, tie.lag);
    const DATE start = tie.byStart ? date : StartFor(tie.follower, date);
    return DatesFrom(tie.follower, start).start;
}

// The other way round: the start of the leader that asks for the place of its follower, or else for one soon after it.
DATE CTiedBars::StartThatAsksFor(const Tie& tie) {
    const BarDates& follower = DatesOf(tie.follower);
    const DATE date = AddLag(tie.leader, tie.byStart ? follower.start : follower.end, tie.lag.Reversed());
    DATE start = DatesFrom(tie.leader, tie.byStart ? date : StartFor(tie.leader, date)).start;
    const auto missesFrom = [&](DATE start) { return MissesBy(tie, DatesFrom(tie.leader, start)); };
    // Reversing the lag may miss over time off, so the leader goes on day by day while the
    // follower would still be late.
    for (int day = 0; day < MostDaysOff && DateLess(0, missesFrom(start)); day++) start = Add(tie.leader, start, 1);
    for (int day = 0; day < MostDaysOff && DateLess(missesFrom(start), 0); day++) {
        const DATE before = Add(tie.leader, start, -1);
        // One step more would make the follower late again. Asking for slightly too late a place
        // is better, as MeetTies can then send the follower on.
        if (DateLess(0, missesFrom(before))) break;
        start = before;
    }
    return start;
}

// How late the follower is for the tie, in its own time.
double CTiedBars::MissesBy(const Tie& tie, const BarDates& leader) {
    const BarDates& follower = DatesOf(tie.follower);
    const DATE asked = AddLag(tie.leader, tie.byStart ? leader.start : leader.end, tie.lag);
    return WorkBetween(tie.follower, asked, tie.byStart ? follower.start : follower.end);
}

// Sends bars on until each starts where its ties ask: over days off that may take more than one step.
bool CTiedBars::MeetTies(std::vector<int> open) {
    // A placed bar in a group of 3 may open 1 + 14 * 3 = 43 entries at most. This ends ties in a
    // ring that keep pushing each other.
    const size_t most = open.size() + MostDaysOff * GroupOf(open.front()).size();
    bool isMet = true;
    for (size_t at = 0; at < open.size() && isMet; at++) {
        ForEachTie(open[at], [&](const Tie& tie) {
            const double days = isMet ? MissesBy(tie, DatesOf(tie.leader)) : 0;
            if (DatesNear(days, 0)) return;
            const bool isEarly = days < 0;
            // Whichever bar lags behind is sent on. In plain days, if the leader ends on day 10
            // with a lag of 2 and the follower on day 15, the follower is 15 - 12 = 3 late, so the
            // leader moves to end on day 13.
            const DATE start = isEarly ? StartAskedBy(tie, DatesOf(tie.leader)) : StartThatAsksFor(tie);
            isMet = open.size() < most && Push(tie, isEarly, start);
            if (!isMet) m_net.errors = {m_net.bars[tie.leader].bar, m_net.bars[tie.follower].bar};
            // The pushed bar may have broken its other ties, so it is looked at again.
            open.push_back(isEarly ? tie.follower : tie.leader);
        });
    }
    return isMet;
}

// False when the limits of the bar are in the way.
bool CTiedBars::Push(const Tie& tie, bool isFollower, DATE start) {
    const int bar = isFollower ? tie.follower : tie.leader;
    m_bars[bar].dates = AllowedDates(bar, start);
    if (!StartsBefore(bar, start)) return true;
    // In plain days: asked for day 20 but kept at day 17, a bar leaves an excess of 3.
    excess = start - DatesOf(bar).start;
    return false;
}
