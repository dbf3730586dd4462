// How the strip above list and chart looks that shows the whole plan, and what the user may do there.
#pragma once

#include <olectl.h>

#include <string>

#include "platform/drawing/system_colour.h"
#include "typelib/ovtrovel.h"

// Sizes are pixels at 96 DPI.
struct OverviewSettings {
    long shown = ovOverviewHidden;  // OverviewVisibleEnum
    bool IsShown() const { return shown & 0xFF && height > 0; }
    bool ScrollsRows() const { return IsShown() && shown & ovOverviewAllowVerticalScroll; }
    bool CoversAllRows() const { return shown == ovOverviewShowAll || (shown & 0xFF) == ovOverviewShowAllVisible; }

    long height = 24;
    OLE_COLOR backColor = SystemColour(COLOR_WINDOW);
    OLE_COLOR selBackColor = 0xFFCC00;  // of the dates that the chart shows, and of the unit that it has
    long selTransparent = 0;            // in percent
    long unitTransparent = 0;
    long levelLines = -1;  // the level of the time scale whose lines it has; -1 is none
    bool showsMarkedZones = false;
    bool showsSelectedDates = false;
    std::wstring toolTip = L"  <%ddd%> <%m%>/<%d%>/<%yyyy%>  ";  // a caption with dates

    OverviewZoomEnum allowZoom = ovZoomOnRClick;
    long zoomUnitWidth = 42;  // of each unit that can be picked
};
