// The chart as hosts know it: `Chart` of the control.
#pragma once

#include "chartpane/automation/chart_bars.h"

namespace COM {

class CChart final : public CChartOfBars {
public:
    using CChartOfBars::CChartOfBars;
};

}  // namespace COM
