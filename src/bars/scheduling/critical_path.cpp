/*
 * Searches the net for the longest chain of bars. Chains begin at bars that nothing leads to and
 * are extended group by group, in the order of the net, which puts leaders first; ties inside a
 * group are followed before the chains leave it. Each chain is stored once and points back to the
 * one it extends, so that many can share a beginning. The best chain among the bars that lead
 * nowhere is then walked backwards to collect its bars and links.
 */
#include "bars/scheduling/critical_path.h"

#include <algorithm>

#include "bars/item/item_bar.h"
#include "platform/com/date.h"

namespace {

// A stretch of time that the bars of a chain cover without a gap.
struct Stretch {
    BarDates dates;
    const CItemBar* working = nullptr;  // a bar that counts in working time, when there is one

    // One bar that counts in working time is enough to measure the whole stretch in the working
    // time of its item.
    double Measure(IWorkingTime& time) const {
        return working ? time.Between(working->GetItem(), dates) : dates.Length();
    }
    void Include(const CItemBar& bar) {
        dates = dates.Including(bar.GetDates());
        if (bar.KeepsWorkingCount()) working = &bar;
    }
};

// From a bar that nothing leads to another one.
struct Chain {
    int bar;
    int before = -1;  // the chain without its last bar; -1 where it has no other
    CLinkBars* link = nullptr;
    int links = 0;
    double passed = 0;  // the length of the stretches before the last one
    Stretch last;
    double length = 0;

    // Of two chains of 10 days, one with 2 links beats one with 3.
    bool IsBetterThan(const Chain& other) const {
        return DatesNear(length, other.length) ? links < other.links : length > other.length;
    }
    // Whatever follows them, the better one stays the better.
    bool GoesOnAs(const Chain& other) const {
        return last.dates == other.last.dates && !last.working == !other.last.working;
    }
};

class CPathSearch {
public:
    CPathSearch(const ScheduleNet& net, PathLength method, IWorkingTime& time)
        : m_net(net), m_method(method), m_time(time), m_endingWith(net.bars.size()) {}

    CriticalPath Find() {
        // A bar on a ring is led as well, so no chain begins there. If that holds for all bars,
        // the path comes out empty.
        std::vector<bool> isLed(m_net.bars.size());
        for (size_t bar = 0; bar < m_net.bars.size(); bar++) {
            for (const ScheduleRelation& next : m_net.bars[bar].followers) {
                if (!m_net.IsArrangement(static_cast<int>(bar), next)) isLed[next.bar] = true;
            }
        }
        for (size_t bar = 0; bar < m_net.bars.size(); bar++) {
            if (!isLed[bar]) Offer(Begin(static_cast<int>(bar)));
        }
        for (const std::vector<int>& group : m_net.groups) {
            FollowTies(group);
            for (int bar : group) {
                for (const ScheduleRelation& next : m_net.bars[bar].followers) {
                    // Followers in the same group were dealt with by FollowTies, and those in an
                    // earlier one would lead back around a ring. What is left belongs to another
                    // bar, so Extend doesn't change the list that the loop runs over.
                    if (m_net.IsArrangement(bar, next) || GroupOf(next.bar) <= GroupOf(bar)) continue;
                    for (int chain : m_endingWith[bar]) Extend(chain, next);
                }
            }
        }
        return Collect(FindBest());
    }

private:
    int GroupOf(int bar) const { return m_net.bars[bar].group; }

    bool Leads(int bar) const {
        return std::ranges::any_of(m_net.bars[bar].followers, [&](const ScheduleRelation& relation) {
            return !m_net.IsArrangement(bar, relation);
        });
    }

    Chain Begin(int bar) const {
        Chain chain{.bar = bar};
        chain.last = {m_net.bars[bar].bar->GetDates()};
        chain.last.Include(*m_net.bars[bar].bar);
        chain.length = LengthOf(chain);
        return chain;
    }

    // Take two linked bars of 2 and 3 days with 2 free days between them, in calendar time.
    // BusyTime gives 2 + 3 = 5; Span gives 7 days and one for each of the two bars, 9.
    double LengthOf(const Chain& chain) const {
        return chain.passed + chain.last.Measure(m_time) + (m_method == PathLength::Span ? chain.links + 1 : 0);
    }

    // A shorter chain may become the longer one further on, so a bar has several.
    bool Offer(const Chain& chain) {
        // Bounds the work where many ways lead to the same bar.
        constexpr size_t Most = 16;
        std::vector<int>& known = m_endingWith[chain.bar];
        const auto isSame = [&](int other) { return chain.GoesOnAs(m_chains[other]); };
        const auto isWorse = [&](int one, int other) { return m_chains[other].IsBetterThan(m_chains[one]); };
        auto place = std::ranges::find_if(known, isSame);
        // A full list gives up its worst chain, and only for a better one.
        if (place == known.end() && known.size() == Most) place = std::ranges::min_element(known, isWorse);
        if (place == known.end()) {
            place = known.insert(place, -1);
        } else if (!chain.IsBetterThan(m_chains[*place])) {
            return false;
        }
        *place = static_cast<int>(m_chains.size());
        // A chain that was displaced stays in here, since others may point back to it. FollowTies
        // relies on an accepted chain being the last element.
        m_chains.push_back(chain);
        return true;
    }

    bool Extend(int from, const ScheduleRelation& next) {
        // A copy, because Offer appends to m_chains and may move its elements.
        Chain chain = m_chains[from];
        chain.bar = next.bar;
        chain.before = from;
        chain.link = next.link;
        if (next.link) chain.links++;
        // A joint only stands for the start or end of a summary and adds no time of its own.
        if (!m_net.bars[next.bar].isJoint) Include(chain, *m_net.bars[next.bar].bar);
        chain.length = LengthOf(chain);
        return Offer(chain);
    }

    void Include(Chain& chain, const CItemBar& bar) const {
        const BarDates &last = chain.last.dates, &dates = bar.GetDates();
        // Only a real gap, before or after the stretch, closes it; bars that touch or overlap
        // lengthen it. With Span there is one stretch over all gaps, and `passed` stays 0.
        if (m_method == PathLength::BusyTime && (DateLess(last.end, dates.start) || DateLess(dates.end, last.start))) {
            chain.passed += chain.last.Measure(m_time);
            chain.last = {dates};
        }
        chain.last.Include(bar);
    }

    // A chain may lead through bars that are tied to each other, each once.
    void FollowTies(const std::vector<int>& group) {
        if (group.size() == 1) return;
        std::vector<int> open;
        for (int bar : group) open.insert(open.end(), m_endingWith[bar].begin(), m_endingWith[bar].end());
        // The list grows while it is read. It ends because a chain takes no bar of the group twice
        // and rejected chains are not followed further.
        for (size_t at = 0; at < open.size(); at++) {
            const int chain = open[at], bar = m_chains[chain].bar;
            const ScheduledBar& end = m_net.bars[bar];
            for (const auto* relations : {&end.sameStart, &end.sameEnd, &end.followers}) {
                for (const ScheduleRelation& next : *relations) {
                    const bool isTied = GroupOf(next.bar) == GroupOf(bar);
                    if (!isTied || IsOnChain(next.bar, chain) || !Extend(chain, next)) continue;
                    open.push_back(static_cast<int>(m_chains.size()) - 1);
                }
            }
        }
    }
    bool IsOnChain(int bar, int chain) const {
        // Chains move on to later groups only, so the bars of this group stand together at the end
        // and the walk can stop at the first other one.
        for (int at = chain; at != -1 && GroupOf(m_chains[at].bar) == GroupOf(bar); at = m_chains[at].before) {
            if (m_chains[at].bar == bar) return true;
        }
        return false;
    }

    int FindBest() const {
        int best = -1;
        for (size_t bar = 0; bar < m_net.bars.size(); bar++) {
            // A chain that ends at a bar with followers is not complete yet.
            if (Leads(static_cast<int>(bar))) continue;
            for (int chain : m_endingWith[bar]) {
                if (best == -1 || m_chains[chain].IsBetterThan(m_chains[best])) best = chain;
            }
        }
        return best;
    }

    CriticalPath Collect(int chain) const {
        CriticalPath path;
        for (int at = chain; at != -1; at = m_chains[at].before) {
            const ScheduledBar& bar = m_net.bars[m_chains[at].bar];
            // Joints are left out, so the path holds real bars only; relations without a link add
            // nothing to its links.
            if (!bar.isJoint) path.bars.push_back(bar.bar);
            if (m_chains[at].link) path.links.push_back(m_chains[at].link);
        }
        std::ranges::reverse(path.bars);
        std::ranges::reverse(path.links);
        return path;
    }

    const ScheduleNet& m_net;
    PathLength m_method;
    IWorkingTime& m_time;
    std::vector<Chain> m_chains;
    std::vector<std::vector<int>> m_endingWith;  // the chains of each bar
};

}  // namespace

CriticalPath FindCriticalPath(const ScheduleNet& net, PathLength method, IWorkingTime& time) {
    return CPathSearch(net, method, time).Find();
}
