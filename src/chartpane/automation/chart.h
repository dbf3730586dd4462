// The chart as hosts know it: `Chart` of the control.
#pragma once

#include "chartpane/automation/chart_bars.h"
#include "chartpane/automation/chart_columns.h"
#include "chartpane/automation/chart_histogram.h"
#include "chartpane/automation/chart_levels.h"
#include "chartpane/automation/chart_links.h"
#include "chartpane/automation/chart_look.h"
#include "chartpane/automation/chart_notes.h"
#include "chartpane/automation/chart_overview.h"
#include "chartpane/automation/chart_time.h"
#include "chartpane/automation/chart_undo.h"

namespace COM {

// One object answers the whole interface, with each base adding the members of its topic. The
// bases share a single CChartBase through virtual inheritance, so they all work on the same link
// and pane.
class CChart final : public CChartHistogram,
                     public CChartLevels,
                     public CChartLinks,
                     public CChartLook,
                     public CChartNotes,
                     public CChartOfBars,
                     public CChartOfColumns,
                     public CChartOverview,
                     public CChartTime,
                     public CChartUndo {
public:
    CChart() = default;
    // The most derived class constructs a virtual base. Without this call CChartBase would be made
    // by its default constructor and the object would have no pane.
    CChart(std::shared_ptr<CListLink> link, CWindowPane& pane) : CChartBase(std::move(link), pane) {}
};

}  // namespace COM
