// The chart as hosts know it: `Chart` of the control.
#pragma once

#include "chartpane/automation/chart_look.h"

namespace COM {

class CChart final : public CChartLook {
public:
    using CChartLook::CChartLook;
};

}  // namespace COM
