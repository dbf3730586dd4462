// The chart as hosts know it: `Chart` of the control.
#pragma once

#include "chartpane/automation/chart_links.h"

namespace COM {

class CChart final : public CChartLinks {
public:
    using CChartLinks::CChartLinks;
};

}  // namespace COM
