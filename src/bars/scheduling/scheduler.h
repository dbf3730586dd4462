// Schedules linked bars: moves them so that each link holds, and marks the critical path or what stands in the way.
#pragma once

#include <olectl.h>

#include <array>
#include <map>
#include <memory>
#include <unordered_map>

#include "bars/links/links_bars.h"
#include "bars/scheduling/schedule_net.h"

// Of bars and links by their numbers: they remain the same to undo, though they go and come again.
struct ScheduleMarks {
    // Links are drawn over those with a lower one.
    enum Emphasis { Plain = 0, Scheduled = 164, Critical = 196 };

    struct Bar {
        OLE_COLOR colour = 0;
        bool isCritical = false;
        bool operator==(const Bar&) const = default;
    };
    struct Link {
        OLE_COLOR colour = 0;
        Emphasis emphasis = Plain;
        bool operator==(const Link&) const = default;
    };
    std::unordered_map<unsigned, Bar> bars;
    std::unordered_map<unsigned, Link> links;
    bool operator==(const ScheduleMarks&) const = default;
};

class CScheduler {
public:
    CScheduler(CChartBars& bars, CLinksBars& links);

    // DefSchedulePDMEnum; whatever else a host stores is kept too.
    CVariant GetOption(long option) const;
    void SetOption(long option, const VARIANT& value);

    // All bars that links lead to from this one. A host that asks again from a handler is refused. While it
    // hears of an undone step nothing moves, and the marks are those of then.
    ScheduleResult Schedule(CItemBar& bar);

    // What the last run marked; 0 for none.
    OLE_COLOR ColourOf(const CItemBar& bar) const;
    OLE_COLOR ColourOf(const CLinkBars& link) const;
    ScheduleMarks::Emphasis EmphasisOf(const CLinkBars& link) const;
    bool IsOnCriticalPath(const CItemBar& bar) const;
    // All of them. They don't change any more: each run makes new ones.
    const std::shared_ptr<ScheduleMarks>& GetMarks() const { return m_marks; }
    void PutMarks(std::shared_ptr<ScheduleMarks> marks);
    // How the critical path is marked, by the options. Marks of a time when it was another way say nothing any more.
    std::array<OLE_COLOR, 5> GetPathLook() const;

private:
    class CRun;

    struct FailedBars {  // in the net
        int start = -1;  // from which the plan was scheduled
        int inRing = -1;
    };
    void MarkFailure(const ScheduleNet& net, ScheduleResult result, const FailedBars& failed);
    void MarkCriticalPath(const ScheduleNet& net);
    OLE_COLOR GetColour(long option) const;

    CChartBars& m_bars;
    CLinksBars& m_links;
    std::map<long, CVariant> m_options;
    std::shared_ptr<ScheduleMarks> m_marks = std::make_shared<ScheduleMarks>();
    bool m_isRunning = false;
};
