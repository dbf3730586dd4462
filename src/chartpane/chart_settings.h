// How the chart looks and behaves, as its host set it.
#pragma once

#include <olectl.h>

#include <algorithm>
#include <optional>
#include <string>

#include "chartpane/columns/columns_settings.h"
#include "chartpane/histogram/histogram_settings.h"
#include "chartpane/overview/overview_settings.h"
#include "chartpane/zoomer/zoom_on_fly.h"
#include "platform/drawing/system_colour.h"
#include "timescale/calendar/date_condition.h"
#include "typelib/ovtrovel.h"

struct ChartSettings {
    // In pixels of the screen, with the splitter. Below 0 is what the list lacks while there is no room for it.
    long width = 128;
    long ShownWidth() const { return std::max(width, 0L); }
    OLE_COLOR backColor = SystemColour(COLOR_WINDOW);
    OLE_COLOR foreColor = SystemColour(COLOR_WINDOWTEXT);
    std::optional<OLE_COLOR> selBackColor;  // of selected rows; none is the chart's own
    std::optional<OLE_COLOR> selForeColor;
    OLE_COLOR selBarColor = 0;  // of selected bars, or the skin element that marks them; 0 is none
    OLE_COLOR markTodayColor = SystemColour(COLOR_HIGHLIGHT);
    OLE_COLOR markSelectDateColor = SystemColour(COLOR_HIGHLIGHT);
    GridLinesEnum drawGridLines = ovNoLines;
    bool HasHLines() const {
        return drawGridLines == ovAllLines || drawGridLines == ovRowLines || drawGridLines == ovHLines;
    }
    bool HasVLines() const {
        return drawGridLines == ovAllLines || drawGridLines == ovRowLines || drawGridLines == ovVLines;
    }

    bool hasScrollBar = true;
    bool showCollapsedBars = false;  // of the children that a row hides

    // What the user may do with the mouse
    long onResizeControl = ovResizeList;  // OnResizeControlEnum: which part grows with the window, and the splitter
    ResizeChartEnum allowResizeChart = ovDisableResizeChart;
    long maxUnitWidth = 36;       // of what zooming gives
    bool scrollsByHeader = true;  // pulled along
    CreateBarEnum allowCreateBar = ovCreateBarManual;
    bool allowLinkBars = true;
    bool barsAllowSizing = true;
    bool selectOnClick = true;   // the item of the row
    bool updateOnMoving = true;  // bars that follow do so while the other one moves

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
    bool MayMagnify(DATE date) const { return !condInsideZoom.IsValid() || condInsideZoom.IsTrue(date); }

    OverviewSettings overview;
    HistogramSettings histogram;
    ColumnsSettings columns;
    ZoomOnFlySettings zoomOnFly;

    // What is printed; none is what the bars need.
    std::optional<DATE> startPrintDate;
    std::optional<DATE> endPrintDate;
};
