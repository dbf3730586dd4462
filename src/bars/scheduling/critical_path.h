// The chain of linked bars that makes a plan as long as it is.
#pragma once

#include <vector>

#include "bars/scheduling/schedule_net.h"

struct CriticalPath {
    std::vector<CItemBar*> bars;
    std::vector<CLinkBars*> links;
};

// How long a chain is.
enum class PathLength {
    BusyTime,  // in which any of its bars is under way
    Span,      // from its first start to its last end, and a day more for each bar
};

// Of the chains that are equally long, it has the fewest links.
CriticalPath FindCriticalPath(const ScheduleNet& net, PathLength method, IWorkingTime& time);
