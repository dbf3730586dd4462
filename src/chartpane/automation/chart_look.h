// The members of Chart for its place beside the list, its colours and its lines.
#pragma once

#include "chartpane/automation/chart_levels.h"

namespace COM {

class CChartLook : public CChartLevels {
public:
    using CChartLevels::CChartLevels;

    // Of the chart, or of the list.
    INDEXED_PROPERTY(VARIANT_BOOL, long, PaneWidth, GetPaneWidth(index), SetPaneWidth(index, value), Layout)
    PROPERTY(OLE_COLOR, BackColor, Settings().backColor, Settings().backColor = value, Paint)
    PROPERTY(OLE_COLOR, ForeColor, Settings().foreColor, Settings().foreColor = value, Paint)

    // The header of the time scale
    PROPERTY(OLE_COLOR, BackColorLevelHeader, Header().headerBackColor, Header().headerBackColor = value, Paint)
    PROPERTY(OLE_COLOR, ForeColorLevelHeader, Header().headerForeColor, Header().headerForeColor = value, Paint)
    PROPERTY(LevelLineEnum, DrawLevelSeparator, Header().levelSeparator, Header().levelSeparator = value, Paint)
    PROPERTY(GridLinesEnum, DrawGridLines, Settings().drawGridLines, Settings().drawGridLines = value, Paint)
    PROPERTY(GridLinesStyleEnum, GridLineStyle, Header().gridLineStyle, Header().gridLineStyle = value, Paint)
    PROPERTY(long, MinUnitWidth, Header().minUnitWidth, Header().minUnitWidth = value, Nothing)

private:
    TimeScaleSettings& Header() const { return Time().scale.settings; }
    long GetPaneWidth(bool ofChart) const {
        return ofChart ? Settings().width : std::max(Pane().Host().GetWidthOfBoth() - Settings().width, 0L);
    }
    void SetPaneWidth(bool ofChart, long width) {
        Settings().width = std::max(ofChart ? width : Pane().Host().GetWidthOfBoth() - width, 0L);
    }
};

}  // namespace COM
