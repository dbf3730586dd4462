// Works out where the bars that follow a change end up, before any of them is touched.
#pragma once

#include <unordered_map>
#include <vector>

#include "bars/item/bars_owner.h"
#include "bars/item/item_bar.h"

// What is known of a bar while a change is planned.
struct PlannedBar {
    CItemBar* bar;
    BarDates before;  // as it is
    BarDates from;    // where the change goes out from
    BarDates after;
    BarLimits limits;
    bool canMove;
    bool canResize;
    bool keepsWorkingCount;              // its length follows the days off, which is no resizing
    bool isLeader = false;               // it changes by itself: what it may do is known, and nobody moves it further
    const PlannedBar* puller = nullptr;  // who moved it last
    size_t pulls = 0;

    bool IsChanged() const { return after != before; }
    bool IsWayBack(const BarDates& dates) const;  // after it has been moved the other way
    bool IsAllowed() const;
};

class CBarPlan {
public:
    // `begun` is what earlier steps of the same change have done: it goes out from where it was before them.
    explicit CBarPlan(IWorkingTime& time, const std::vector<BarChange>& begun = {});

    const BarDates& GetDates(CItemBar& bar) { return PlanOf(bar).after; }
    bool IsChanged(CItemBar& bar) { return PlanOf(bar).IsChanged(); }

    // What changes by itself.
    void Lead(CItemBar& bar, const BarDates& dates);
    void Move(CItemBar& bar, const BarDates& dates);      // as a follower does, which must be allowed to
    bool MoveStart(CItemBar& bar, DATE start);            // the same, keeping its work; false when it can't be told
    void Recompute(CItemBar& summary);                    // its children changed; summaries that may not follow stay
    bool FollowTie(CItemBar& leader, CItemBar& partner);  // which are newly tied; false when it can't be told where

    // First the tied bars, then the summaries, each after those that it spans. False when one of them can't follow.
    bool Follow();
    bool FollowTies();  // only these; one that can't follow stays, and so does what it would pull

    // Those whose dates are others now, in the order in which they were reached.
    std::vector<const PlannedBar*> GetChanges() const;

private:
    struct Step {
        PlannedBar* leader;
        const PlannedBar* puller;
    };
    struct Summary {
        long waitsFor = 0;                   // children that may change yet
        std::vector<BarDates> before;        // of those that have
        std::optional<BarDates> after = {};  // the span of these
    };

    PlannedBar& PlanOf(CItemBar& bar);
    void Put(PlannedBar& planned, const BarDates& dates, const PlannedBar* puller);
    bool IsPulledForEver(const PlannedBar& planned) const;
    bool PullPartners(const Step& step);
    bool Pull(PlannedBar& leader, CItemBar& partner);
    std::optional<BarDates> FindDatesFor(const PlannedBar& follower, const PlannedBar& leader);
    void FollowSummaries();
    bool FollowChain(CItemBar& changed);  // false where it branches
    void PutSpan(PlannedBar& summary, const BarDates& span);

    IWorkingTime& m_time;
    std::unordered_map<const CItemBar*, PlannedBar> m_planned;
    std::vector<PlannedBar*> m_order;
    std::vector<Step> m_steps;
    std::vector<CItemBar*> m_summaries;
    bool m_isRefused = false;
};
