// Places the linked bars of a plan from where the first of them starts: each as early as its relations allow.
#pragma once

#include <set>
#include <vector>

#include "bars/scheduling/tied_bars.h"

class CSchedulePlaces {
public:
    CSchedulePlaces(ScheduleNet& net, IWorkingTime& time, double shownSpan);

    CTiedBars bars;

    // The first root starts at `base`, and the others end when it would there. Each then keeps to its limits.
    ScheduleResult Place(DATE base);

    // The errors name the bar, and the one that it can't lie earlier for.
    void BlameLimitOf(int bar);

    // A bar that may overlap its follower is pulled along by it, until one of these releases it.
    bool AreLeadersReleased() const { return m_isAllReleased; }
    void ReleaseLeaders() { m_isAllReleased = true; }

    int FailedBar() const { return m_failedBar; }  // that never settled; -1 for none

private:
    // Who last sent a group where it is.
    struct Mover {
        int bar = -1;
        const ScheduleRelation* pull = nullptr;  // that binds the group to one that follows it
    };

    ScheduleResult PlaceRoots(DATE base);
    ScheduleResult Settle();
    bool Send(int bar, DATE start, const Mover& mover);
    bool Relax(int leader, const ScheduleRelation& relation);
    bool Binds(int leader, const ScheduleRelation& relation) const;
    std::vector<int> FindRing() const;

    int GroupOf(int bar) const { return m_net.bars[bar].group; }
    CItemBar* Named(int bar) const;

    ScheduleNet& m_net;
    std::vector<std::vector<int>> m_bound;         // leaders that a bar's move takes along
    std::vector<Mover> m_movers;                   // of the groups
    std::set<int> m_awake;                         // groups whose followers have to be looked at
    std::set<const ScheduleRelation*> m_released;  // that no longer pull their leaders
    bool m_isAllReleased = false;
    int m_failedBar = -1;
};
