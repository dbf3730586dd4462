// How the chart looks and behaves, as its host set it.
#pragma once

#include <olectl.h>

#include <optional>
#include <string>

#include "timescale/calendar/date_condition.h"
#include "typelib/ovtrovel.h"

struct ChartSettings {
    long width = 128;  // in pixels of the screen, with the splitter
    OLE_COLOR backColor = 0x80000005;
    OLE_COLOR foreColor = 0x80000008;
    GridLinesEnum drawGridLines = ovNoLines;
    bool HasVLines() const {
        return drawGridLines == ovAllLines || drawGridLines == ovRowLines || drawGridLines == ovVLines;
    }

    // Time in which nobody works
    PatternEnum nonworkingDaysPattern = ovPatternDot;
    OLE_COLOR nonworkingDaysColor = 0xC0C0C0;
    PatternEnum nonworkingHoursPattern = ovPatternDot;
    OLE_COLOR nonworkingHoursColor = 0xC0C0C0;
    bool allowNonworkingBars = false;  // bars that are treated as such are time off for their item

    // Dates under the mouse
    std::wstring toolTip = L"  <%ddd%> <%m%>/<%d%>/<%yyyy%>  ";  // while the user scrolls; a caption with dates
    bool drawDateTicker = false;
    std::wstring dateTickerLabel;  // of a bar that is pulled; a caption with dates
    SelectDateEnum allowSelectDate = ovSelectDefault;
    bool insideZoomOnDblClick = true;
    bool allowResizeInsideZoom = true;
    CDateCondition condInsideZoom;  // which dates the user may magnify; none: all of them

    // What is printed; none is what the bars need.
    std::optional<DATE> startPrintDate;
    std::optional<DATE> endPrintDate;
};
