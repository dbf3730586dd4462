// Schedules linked bars: moves them so that each link holds, and marks the critical path or what stands in the way.
#pragma once

#include <olectl.h>

#include <map>
#include <unordered_map>

#include "bars/links/links_bars.h"
#include "bars/scheduling/schedule_net.h"

class CScheduler final : private IBarObserver, private ILinkObserver {
public:
    CScheduler(CChartBars& bars, CLinksBars& links);
    ~CScheduler() override;

    // DefSchedulePDMEnum; whatever else a host stores is kept too.
    CVariant GetOption(long option) const;
    void SetOption(long option, const VARIANT& value);

    // All bars that links lead to from this one. A host that asks again from a handler is refused.
    ScheduleResult Schedule(CItemBar& bar);

    // What the last run marked; 0 for none.
    OLE_COLOR ColourOf(const CItemBar& bar) const;
    OLE_COLOR ColourOf(const CLinkBars& link) const;
    // Links are drawn over those with a lower one.
    enum Emphasis { Plain = 0, Scheduled = 164, Critical = 196 };
    Emphasis EmphasisOf(const CLinkBars& link) const;
    bool IsOnCriticalPath(const CItemBar& bar) const;

private:
    class CRun;
    struct BarMark {
        OLE_COLOR colour = 0;
        bool isCritical = false;
    };
    struct LinkMark {
        OLE_COLOR colour;
        Emphasis emphasis;
    };

    struct FailedBars {  // in the net
        int start = -1;  // from which the plan was scheduled
        int inRing = -1;
    };
    void MarkFailure(const ScheduleNet& net, ScheduleResult result, const FailedBars& failed);
    void MarkCriticalPath(const ScheduleNet& net);
    OLE_COLOR GetColour(long option) const;

    void ForgetBar(CItemBar& bar) override { m_barMarks.erase(&bar); }
    void ForgetAllBars() override { m_barMarks.clear(); }
    void ForgetLink(CLinkBars& link) override { m_linkMarks.erase(&link); }

    CChartBars& m_bars;
    CLinksBars& m_links;
    std::map<long, CVariant> m_options;
    std::unordered_map<const CItemBar*, BarMark> m_barMarks;
    std::unordered_map<const CLinkBars*, LinkMark> m_linkMarks;
    bool m_isRunning = false;
};
