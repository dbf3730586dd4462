// The chart as hosts know it: `Chart` of the control.
#pragma once

#include "chartpane/automation/chart_undo.h"

namespace COM {

class CChart final : public CChartUndo {
public:
    using CChartUndo::CChartUndo;
};

}  // namespace COM
