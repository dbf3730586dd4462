/*
 * Turns the bars and links around one bar into a net of numbered bars and relations that the
 * scheduling works on. A walk over links and summary relations collects the bars, which are sorted
 * by date and numbered; summaries get no number of their own, and their links are passed on to
 * their leaves. Bars tied by their starts or ends then form groups, linked summaries get extra
 * relations that hold their leaves together, and the groups are put in order with leaders first.
 * At the end the roots are found, from which a plan is laid out. The steps build on each other, so
 * their order in Build matters.
 */
#include "bars/scheduling/schedule_net.h"

#include <algorithm>
#include <cmath>
#include <queue>
#include <ranges>
#include <unordered_set>

#include "bars/following/summary_bars.h"
#include "bars/scheduling/schedule_rings.h"
#include "platform/com/date.h"

namespace {

// The value goes into the two lowest bits of the key in Find. Start-to-finish links need no value,
// as they are turned round into FinishToStart.
enum Relation { FinishToStart, StartToStart, FinishToFinish };

// Of bars that start together the one that ends later comes first: days 3 to 9 stand before days 3
// to 5. The numbers of the bars follow this order, and much below relies on a lower number meaning
// no later start.
bool StartsBefore(const CItemBar* one, const CItemBar* other) {
    const BarDates &a = one->GetDates(), &b = other->GetDates();
    if (!DatesNear(a.start, b.start)) return ComesFirst()(a.start, b.start);
    if (!DatesNear(a.end, b.end)) return ComesFirst()(b.end, a.end);
    return BarOrder()(one, other);
}

// A working delay wins over a calendar one: 2 working days and a delay of 5 give 2 working days,
// while 0 and 5 give 5 calendar days.
ScheduleLag LagOf(const CLinkBars& link) {
    const ScheduleLag working{link.GetWorkingDelay(), true};
    return working.IsZero() ? ScheduleLag{link.GetDelay(), false} : working;
}

bool IsOfSummary(const CLinkBars& link) { return link.GetStartBar()->IsSummary() || link.GetEndBar()->IsSummary(); }

class CNetBuilder {
public:
    CNetBuilder(const CLinksBars& links, IWorkingTime& time, ScheduleNet& net)
        : m_links(links), m_time(time), m_net(net) {}

    ScheduleResult Build(const CItemBar& from) {
        Walk(from);
        std::sort(m_found.begin(), m_found.end(), StartsBefore);
        for (CItemBar* bar : m_found) {
            if (bar->IsSummary()) continue;
            m_net.indexes.emplace(bar, static_cast<int>(m_net.bars.size()));
            m_net.bars.push_back({.bar = bar});
        }
        // Asked before the links are added, because those may append joints to the bars.
        const bool isSingle = m_net.bars.size() == 1;
        for (CLinkBars* link : m_foundLinks) AddLink(*link);
        // The bars in question stand in `errors`; groups and roots are not made then.
        if (!m_net.errors.empty()) return ScheduleResult::LinkedToItself;
        if (isSingle) return ScheduleResult::SingleBar;
        if (std::ranges::all_of(m_net.bars, &ScheduledBar::IsAlone)) return ScheduleResult::NothingToDo;
        // KeepLeavesTogether needs the groups to number the rings. It adds only finish-to-start
        // relations, so the groups stay as they are, but their order and the roots depend on what
        // it adds and have to come later.
        MakeGroups();
        KeepLeavesTogether();
        OrderGroups();
        FindRoots(from);
        return ScheduleResult::Done;
    }

private:
    void Walk(const CItemBar& from) {
        std::unordered_set<const CItemBar*> seen;
        std::unordered_set<const CLinkBars*> seenLinks;
        const auto add = [&](CItemBar* bar) {
            if (seen.insert(bar).second) m_found.push_back(bar);
        };
        add(const_cast<CItemBar*>(&from));
        // By index, as `add` appends to the list while it is read.
        for (size_t at = 0; at < m_found.size(); at++) {
            const CItemBar& bar = *m_found[at];
            for (CLinkBars* link : m_links.LinksOf(bar)) {
                if (!link->HasBars()) continue;
                if (seenLinks.insert(link).second) m_foundLinks.push_back(link);
                add(link->GetOther(bar));
                // Each bar is visited once, so a summary that is already listed can only be the
                // last one.
                if (bar.IsSummary() && (m_linkedSummaries.empty() || m_linkedSummaries.back() != &bar)) {
                    m_linkedSummaries.push_back(&bar);
                }
            }
            // Followed from each bar, linked or not, so whole families of summaries get into the
            // net.
            for (CItemBar* child : bar.SummaryChildren()) add(child);
            for (CItemBar* parent : bar.SummaryParents()) add(parent);
        }
        // Of several links between two bars the last one counts; those of summaries add to them.
        std::ranges::sort(m_foundLinks, {}, [](const CLinkBars* link) {
            // Links between plain bars sort first, as false is less than true; within each kind
            // the key decides. Relate depends on this order.
            return std::pair<bool, std::wstring_view>(IsOfSummary(*link), link->GetKey());
        });
    }

    const std::vector<int>& LeavesOf(const CItemBar& bar) {
        // Both lists in RelateAll are held by address, which works because an unordered_map
        // doesn't move its elements when it grows.
        const auto [at, isNew] = m_leaves.try_emplace(&bar);
        if (!isNew) return at->second;
        if (!bar.IsSummary()) {
            at->second.push_back(m_net.Find(bar));
        } else {
            for (const CItemBar* member : CSummaryBars::CollectMembers(bar)) {
                if (!member->IsSummary()) at->second.push_back(m_net.Find(*member));
            }
            // Numbers follow the start dates, so the first leaf is the earliest. The search in
            // RelateAll needs the order as well.
            std::sort(at->second.begin(), at->second.end());
        }
        return at->second;
    }
    const BarDates& DatesOf(int index) const { return m_net.bars[index].bar->GetDates(); }
    int FirstOf(const CItemBar& bar) { return LeavesOf(bar).front(); }  // they are sorted by their starts
    int LastOf(const CItemBar& bar) {
        const std::vector<int>& leaves = LeavesOf(bar);
        return *std::max_element(leaves.begin(), leaves.end(), [&](int one, int other) {
            return ComesFirst()(DatesOf(one).end, DatesOf(other).end);
        });
    }

    // What is linked to a summary is linked to all that it spans.
    void AddLink(CLinkBars& link) {
        CItemBar &start = *link.GetStartBar(), &end = *link.GetEndBar();
        const ScheduleLag lag = LagOf(link);
        switch (link.GetKind()) {
            case LinkKind::StartToStart:
                return Relate(StartToStart, FirstOf(start), FirstOf(end), lag, &link);
            case LinkKind::FinishToFinish:
                return Relate(FinishToFinish, LastOf(start), LastOf(end), lag, &link);
            case LinkKind::FinishToStart:
                return RelateAll(start, end, lag, link);
            case LinkKind::StartToFinish:  // the second bar must have ended before the first starts
                // Seen from the other bar, the distance has the opposite sign, hence the reversed
                // lag.
                return RelateAll(end, start, lag.Reversed(), link);
        }
    }

    // One start and one end stand for all that a summary spans, so that not each of it is joined with each of another.
    void RelateAll(CItemBar& leader, CItemBar& follower, const ScheduleLag& lag, CLinkBars& link) {
        const std::vector<int>*few = &LeavesOf(leader), *many = &LeavesOf(follower);
        if (few->size() > many->size()) std::swap(few, many);
        for (int leaf : *few) {
            // A leaf on both sides, such as a summary linked to its own child, would have to
            // follow itself.
            if (std::ranges::binary_search(*many, leaf)) m_net.errors.push_back(m_net.bars[leaf].bar);
        }
        if (m_net.errors.empty()) Relate(FinishToStart, EndOf(leader), StartOf(follower), lag, &link);
    }

    // Gives the number of a bar that ends when all leaves have ended. A single leaf does for
    // itself; otherwise a joint is made once and used by all links that leave the summary. Between
    // 3 and 4 leaves, two joints need 3 + 1 + 4 = 8 relations instead of 12.
    int EndOf(CItemBar& bar) {
        if (LeavesOf(bar).size() == 1) return LeavesOf(bar).front();
        const auto [at, isNew] = m_ends.try_emplace(&bar, static_cast<int>(m_net.bars.size()));
        if (!isNew) return at->second;
        m_net.bars.push_back({.bar = &bar, .isJoint = true});
        for (int leaf : LeavesOf(bar)) Relate(FinishToStart, leaf, at->second, {}, nullptr);
        return at->second;
    }
    // The counterpart of EndOf: here the joint leads the leaves.
    int StartOf(CItemBar& bar) {
        if (LeavesOf(bar).size() == 1) return LeavesOf(bar).front();
        const auto [at, isNew] = m_starts.try_emplace(&bar, static_cast<int>(m_net.bars.size()));
        if (!isNew) return at->second;
        m_net.bars.push_back({.bar = &bar, .isJoint = true});
        for (int leaf : LeavesOf(bar)) Relate(FinishToStart, at->second, leaf, {}, nullptr);
        return at->second;
    }

    void Relate(Relation relation, int from, int to, const ScheduleLag& lag, CLinkBars* link) {
        if (from == to) {
            m_net.errors.push_back(m_net.bars[from].bar);
            return;
        }
        const auto [known, isNew] = Find(relation, from, to);
        const bool isOfSummary = !link || IsOfSummary(*link);
        // Links of summaries only ever raise a known lag, while a plain link replaces it unless
        // its own lag is zero. After a lag of 3, a plain link with 1 gives 1 and one with 0 leaves
        // 3; a summary's link with 1 leaves 3 and one with 5 gives 5.
        if (!isNew && (isOfSummary ? known.lag.days >= lag.days : lag.IsZero())) return;
        // A summary's link that raises the lag leaves the relation with the link it had.
        const ScheduleRelation related = {to, lag, isNew || !isOfSummary ? link : known.link};
        known = related;
        if (relation != FinishToStart) {
            // Ties are stored at both bars, so that they can be followed from either side.
            // MakeGroups would split groups without this.
            Find(relation, to, from).first = {from, lag.Reversed(), related.link, true};
        } else if (isNew) {
            // Entered once per pair, like the follower on the other side: OrderGroups counts the
            // one and counts down by the other.
            m_net.bars[to].leaders.push_back(from);
        }
    }

    // True for one that there wasn't yet.
    std::pair<ScheduleRelation&, bool> Find(Relation relation, int from, int to) {
        ScheduledBar& bar = m_net.bars[from];
        std::vector<ScheduleRelation>& all = relation == FinishToStart  ? bar.followers
                                             : relation == StartToStart ? bar.sameStart
                                                                        : bar.sameEnd;
        // `to` fills bits 2 to 32 and `from` those above, so different relations can't share a
        // key. From 1 to 2 with StartToStart gives 2^33 + 8 + 1.
        const uint64_t key = (static_cast<uint64_t>(from) << 33) | (static_cast<uint64_t>(to) << 2) | relation;
        // Keeps a position and not an address, because the list moves when it grows.
        const auto [at, isNew] = m_places.try_emplace(key, all.size());
        if (isNew) all.emplace_back();
        return {all[at->second], isNew};
    }

    // The leaves of a linked summary move with the first of them, as far as nothing else leads from it to them. Those
    // that lead to it can't follow it.
    void KeepLeavesTogether() {
        // The numbers already take in the relations that may be added below, so they stay valid
        // while the loop adds them.
        const std::vector<int> rings = NumberRings(CollectNextGroups());
        const auto ringOf = [&](int bar) { return rings[m_net.bars[bar].group]; };
        // Holds the summary that reached a bar last, which saves clearing it for each summary.
        std::vector<const CItemBar*> heldBy(m_net.bars.size());
        std::vector<int> open;
        for (const CItemBar* summary : m_linkedSummaries) {
            const std::vector<int>& leaves = LeavesOf(*summary);
            const int first = leaves.front();
            const int furthest = std::ranges::min(leaves | std::views::transform(ringOf));
            const auto hold = [&](int from) {
                open.push_back(from);
                while (!open.empty()) {
                    const int at = open.back();
                    open.pop_back();
                    // Relies on ring numbers that don't rise along the relations: from a bar below
                    // the lowest leaf, no leaf can be reached any more.
                    if (heldBy[at] == summary || ringOf(at) < furthest) continue;
                    heldBy[at] = summary;
                    m_net.bars[at].ForEachNext([&](int next) { open.push_back(next); });
                }
            };
            hold(first);
            for (int leaf : leaves) {
                // A leaf in the ring of the first one leads back to it, and a relation would only
                // close that ring once more.
                if (heldBy[leaf] == summary || ringOf(leaf) == ringOf(first)) continue;
                const CItemBar &leader = *m_net.bars[first].bar, &bar = *m_net.bars[leaf].bar;
                // Keeps the present distance, which is negative where they overlap: if the first
                // ends on day 5 and the leaf starts on day 3, the lag is -2 calendar days.
                const double days = DistanceInTimeOf(leader, leader.GetDates().end, bar.GetDates().start, m_time);
                Relate(FinishToStart, first, leaf, {days, leader.KeepsWorkingCount()}, nullptr);
                // Whatever this leaf leads to is held by it now and needs no relation of its own.
                hold(leaf);
            }
        }
    }

    // The groups that each group leads, or would if the first leaf of every linked summary led the others.
    std::vector<std::vector<int>> CollectNextGroups() {
        std::vector<std::vector<int>> next(m_net.groups.size());
        const auto add = [&](int from, int to) { next[m_net.bars[from].group].push_back(m_net.bars[to].group); };
        for (int bar = 0; bar < static_cast<int>(m_net.bars.size()); bar++) {
            for (const ScheduleRelation& follower : m_net.bars[bar].followers) add(bar, follower.bar);
        }
        for (const CItemBar* summary : m_linkedSummaries) {
            for (int leaf : LeavesOf(*summary)) add(LeavesOf(*summary).front(), leaf);
        }
        return next;
    }

    // `isHeld` is kept between calls, so a bar reached from an earlier root is not walked again.
    void HoldAllAfter(int from, std::vector<bool>& isHeld) const {
        std::vector<int> open{from};
        while (!open.empty()) {
            const int at = open.back();
            open.pop_back();
            if (isHeld[at]) continue;
            isHeld[at] = true;
            m_net.bars[at].ForEachNext([&](int next) { open.push_back(next); });
        }
    }

    void MakeGroups() {
        // Bars are taken by rising number, so the front of a group is its lowest one, and groups
        // are numbered by their fronts. Joints have no ties and form groups of their own.
        for (size_t first = 0; first < m_net.bars.size(); first++) {
            if (m_net.bars[first].group != -1) continue;
            const int group = static_cast<int>(m_net.groups.size());
            std::vector<int> members{static_cast<int>(first)};
            m_net.bars[first].group = group;
            for (size_t at = 0; at < members.size(); at++) {
                for (const auto* ties : {&m_net.bars[members[at]].sameStart, &m_net.bars[members[at]].sameEnd}) {
                    for (const ScheduleRelation& tie : *ties) {
                        if (m_net.bars[tie.bar].group != -1) continue;
                        m_net.bars[tie.bar].group = group;
                        members.push_back(tie.bar);
                    }
                }
            }
            m_net.groups.push_back(std::move(members));
        }
    }

    // Leaders first. What only rings lead to comes in the order of its dates.
    void OrderGroups() {
        const size_t count = m_net.groups.size();
        std::vector<int> waits(count);
        for (const ScheduledBar& bar : m_net.bars) {
            // Leaders inside the group don't hold it up.
            for (int leader : bar.leaders) waits[bar.group] += m_net.bars[leader].group != bar.group;
        }
        // Of the groups that are ready, the lowest number goes first, which keeps close to the
        // order of the dates.
        std::priority_queue<int, std::vector<int>, std::greater<int>> ready;
        for (size_t group = 0; group < count; group++) {
            if (!waits[group]) ready.push(static_cast<int>(group));
        }
        std::vector<int> order;
        std::vector<bool> isOrdered(count);
        const auto take = [&](int group) {
            isOrdered[group] = true;
            order.push_back(group);
            for (int member : m_net.groups[group]) {
                for (const ScheduleRelation& follower : m_net.bars[member].followers) {
                    const int next = m_net.bars[follower.bar].group;
                    // A group taken out of a ring early can still count down to zero here and must
                    // not be queued again.
                    if (next != group && --waits[next] == 0 && !isOrdered[next]) ready.push(next);
                }
            }
        };
        // When none is ready, the first group left over is taken to break the ring. With 0 leading
        // 1, and 1 and 2 leading each other, 0 goes first, then 1 is taken while it still waits
        // for 2; that frees 2, and the order is 0, 1, 2.
        for (size_t rest = 0; order.size() < count;) {
            while (!ready.empty()) {
                const int group = ready.top();
                ready.pop();
                take(group);
            }
            while (rest < count && isOrdered[rest]) rest++;
            if (rest < count) take(static_cast<int>(rest));
        }

        std::vector<std::vector<int>> ordered;
        for (int group : order) {
            // From here on a group's number is its place in the order, so a follower with a lower
            // number than its leader lies on a ring.
            for (int member : m_net.groups[group]) m_net.bars[member].group = static_cast<int>(ordered.size());
            ordered.push_back(std::move(m_net.groups[group]));
        }
        m_net.groups = std::move(ordered);
    }

    void FindRoots(const CItemBar& from) {
        std::vector<int> roots;
        std::vector<bool> isReached(m_net.bars.size());
        const auto add = [&](int bar) {
            roots.push_back(bar);
            HoldAllAfter(bar, isReached);
        };
        for (size_t bar = 0; bar < m_net.bars.size(); bar++) {
            // Only leaders count: a bar that is merely tied to others is a root too, even if one
            // of those is led.
            if (m_net.bars[bar].leaders.empty()) add(static_cast<int>(bar));
        }
        // Rings have no first bar: the one that comes first by its date starts them.
        for (const std::vector<int>& group : m_net.groups) {
            // The groups are in their final order here, so a ring is entered at the group that was
            // taken first.
            if (!isReached[group.front()]) add(group.front());
        }

        const std::vector<int> parts = FindParts();
        const int anchor = *FindStartBar(m_net, from);
        const auto base =
            std::find_if(roots.begin(), roots.end(), [&](int root) { return parts[root] == parts[anchor]; });
        std::rotate(roots.begin(), base, base + 1);
        for (size_t bar = 0; bar < parts.size(); bar++) m_net.bars[bar].isApart = parts[bar] != parts[anchor];
        // `roots` gets those connected with the start bar and is never empty, since each part has
        // at least one root. The other parts go to `fixedRoots`.
        for (int root : roots) (m_net.bars[root].isApart ? m_net.fixedRoots : m_net.roots).push_back(root);
    }

    // A number for each bar, the same for all that relations connect.
    std::vector<int> FindParts() const {
        std::vector<int> parts(m_net.bars.size(), -1);
        for (size_t first = 0; first < parts.size(); first++) {
            std::vector<int> open{static_cast<int>(first)};
            while (!open.empty()) {
                const int at = open.back();
                open.pop_back();
                if (parts[at] != -1) continue;
                parts[at] = static_cast<int>(first);
                const ScheduledBar& bar = m_net.bars[at];
                // Goes against the relations as well as along them, as the direction doesn't
                // matter for being connected.
                open.insert(open.end(), bar.leaders.begin(), bar.leaders.end());
                bar.ForEachNext([&](int next) { open.push_back(next); });
            }
        }
        return parts;
    }

    const CLinksBars& m_links;
    IWorkingTime& m_time;
    ScheduleNet& m_net;
    std::vector<CItemBar*> m_found;
    std::vector<CLinkBars*> m_foundLinks;
    // Only summaries with a link of their own; the leaves of others are not held together.
    std::vector<const CItemBar*> m_linkedSummaries;
    std::unordered_map<const CItemBar*, std::vector<int>> m_leaves;
    std::unordered_map<const CItemBar*, int> m_starts, m_ends;  // the joints of summaries
    std::unordered_map<uint64_t, size_t> m_places;              // of a relation in the list that holds it
};

}  // namespace

bool ScheduleLag::IsZero() const { return DatesNear(days, 0); }

// Fills the net without clearing it, so it has to be empty when it comes in.
ScheduleResult BuildScheduleNet(const CItemBar& from, const CLinksBars& links, IWorkingTime& time, ScheduleNet& net) {
    return CNetBuilder(links, time, net).Build(from);
}

// For a summary this is the first member with relations, or else the first that is in the net at
// all. Nothing is returned when neither exists.
std::optional<int> FindStartBar(const ScheduleNet& net, const CItemBar& bar) {
    if (const int index = net.Find(bar); index != -1) return index;
    std::optional<int> found;
    for (const CItemBar* member : CSummaryBars::CollectMembers(bar)) {
        const int index = net.Find(*member);
        if (index == -1) continue;
        if (!net.bars[index].IsAlone()) return index;
        if (!found) found = index;
    }
    return found;
}

double DistanceInTimeOf(const CItemBar& bar, DATE from, DATE to, IWorkingTime& time) {
    if (!bar.KeepsWorkingCount()) return DaysBetween(from, to);
    // Measured forwards and given its sign afterwards: going back over a stretch with 2 working
    // days gives -2.
    const double days = time.Between(bar.GetItem(), InOrder(from, to));
    return DaysBetween(from, to) < 0 ? -days : days;
}
