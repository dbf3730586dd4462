#include "bars/scheduling/critical_path.h"

#include <algorithm>

#include "bars/item/item_bar.h"
#include "platform/com/date.h"

namespace {

// A stretch of time that the bars of a chain cover without a gap.
struct Stretch {
    BarDates dates;
    const CItemBar* working = nullptr;  // a bar that counts in working time, when there is one

    double Measure(IWorkingTime& time) const {
        return working ? time.Between(working->GetItem(), dates) : dates.Length();
    }
    void Include(const CItemBar& bar) {
        dates = dates.Including(bar.GetDates());
        if (bar.KeepsWorkingCount()) working = &bar;
    }
};

// The longest chain that ends with a bar.
struct Chain {
    int before = -1;  // the bar before it; -1 where the chain starts
    CLinkBars* link = nullptr;
    int links = 0;
    double passed = 0;  // the length of the stretches before the last one
    Stretch last;
    double length = -1;  // none yet

    bool IsBetterThan(const Chain& other) const {
        return DatesNear(length, other.length) ? links < other.links : length > other.length;
    }
};

class CPathSearch {
public:
    CPathSearch(const ScheduleNet& net, PathLength method, IWorkingTime& time)
        : m_net(net), m_method(method), m_time(time), m_chains(net.bars.size()) {}

    CriticalPath Find() {
        std::vector<bool> isLed(m_net.bars.size());
        for (size_t bar = 0; bar < m_net.bars.size(); bar++) {
            for (const ScheduleRelation& next : m_net.bars[bar].followers) {
                if (!m_net.IsArrangement(static_cast<int>(bar), next)) isLed[next.bar] = true;
            }
        }
        for (size_t bar = 0; bar < m_net.bars.size(); bar++) {
            if (!isLed[bar]) Offer(static_cast<int>(bar), Begin(static_cast<int>(bar)));
        }
        for (const std::vector<int>& group : m_net.groups) {
            FollowTies(group);
            for (int bar : group) {
                for (const ScheduleRelation& next : m_net.bars[bar].followers) {
                    if (!m_net.IsArrangement(bar, next) && GroupOf(next.bar) > GroupOf(bar)) Extend(bar, next);
                }
            }
        }
        return Collect(FindEnd());
    }

private:
    int GroupOf(int bar) const { return m_net.bars[bar].group; }

    bool Leads(int bar) const {
        return std::ranges::any_of(m_net.bars[bar].followers, [&](const ScheduleRelation& relation) {
            return !m_net.IsArrangement(bar, relation);
        });
    }

    Chain Begin(int bar) const {
        Chain chain;
        chain.last = {m_net.bars[bar].bar->GetDates()};
        chain.last.Include(*m_net.bars[bar].bar);
        chain.length = LengthOf(chain, 1);
        return chain;
    }

    double LengthOf(const Chain& chain, int bars) const {
        return chain.passed + chain.last.Measure(m_time) + (m_method == PathLength::Span ? bars : 0);
    }

    bool Offer(int bar, const Chain& chain) {
        if (!chain.IsBetterThan(m_chains[bar])) return false;
        m_chains[bar] = chain;
        return true;
    }

    bool Extend(int from, const ScheduleRelation& next) {
        if (m_chains[from].length < 0) return false;
        Chain chain = m_chains[from];
        chain.before = from;
        chain.link = next.link;
        if (next.link) chain.links++;
        if (!m_net.bars[next.bar].isJoint) Include(chain, *m_net.bars[next.bar].bar);
        chain.length = LengthOf(chain, chain.links + 1);
        return Offer(next.bar, chain);
    }

    void Include(Chain& chain, const CItemBar& bar) const {
        const BarDates &last = chain.last.dates, &dates = bar.GetDates();
        if (m_method == PathLength::BusyTime && (DateLess(last.end, dates.start) || DateLess(dates.end, last.start))) {
            chain.passed += chain.last.Measure(m_time);
            chain.last = {dates};
        }
        chain.last.Include(bar);
    }

    // A chain may lead through bars that are tied to each other, each once.
    void FollowTies(const std::vector<int>& group) {
        bool hasChanged = group.size() > 1;
        for (size_t round = 0; hasChanged && round < group.size(); round++) {
            hasChanged = false;
            for (int bar : group) {
                for (const auto* ties : {&m_net.bars[bar].sameStart, &m_net.bars[bar].sameEnd}) {
                    for (const ScheduleRelation& tie : *ties) {
                        if (!IsOnChain(tie.bar, bar) && Extend(bar, tie)) hasChanged = true;
                    }
                }
            }
        }
    }
    bool IsOnChain(int bar, int end) const {
        for (int at = end; at != -1 && GroupOf(at) == GroupOf(end); at = m_chains[at].before) {
            if (at == bar) return true;
        }
        return false;
    }

    int FindEnd() const {
        int best = -1;
        for (size_t bar = 0; bar < m_chains.size(); bar++) {
            if (m_chains[bar].length < 0 || Leads(static_cast<int>(bar))) continue;
            if (best == -1 || m_chains[bar].IsBetterThan(m_chains[best])) best = static_cast<int>(bar);
        }
        return best;
    }

    CriticalPath Collect(int end) const {
        CriticalPath path;
        for (int at = end; at != -1; at = m_chains[at].before) {
            if (!m_net.bars[at].isJoint) path.bars.push_back(m_net.bars[at].bar);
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
};

}  // namespace

CriticalPath FindCriticalPath(const ScheduleNet& net, PathLength method, IWorkingTime& time) {
    return CPathSearch(net, method, time).Find();
}
