// When the panel that magnifies the chart around the mouse is there, and what it says.
#pragma once

#include <olectl.h>

#include <optional>
#include <string>

#include "platform/window/input.h"
#include "typelib/ovtrovel.h"

struct ZoomOnFlySettings {
    long allowed = ovNoZoomOnFly;  // ZoomOnFlyEnum
    bool ShowsInfo() const { return allowed & ovAllowInfoOnFly; }
    bool RefinesDrags() const { return allowed & ovAllowRefineOnFly; }
    bool IsForBarsOnly() const { return allowed & ovZoomOnFlyBarsOnly; }
    bool HasNeighbours() const { return allowed & ovZoomOnFlyIncludeNeighborItems; }
    bool HasSelectedNeighbours() const {
        return (allowed & ovZoomOnFlyIncludeSelectedItems) == ovZoomOnFlyIncludeSelectedItems;
    }
    // Shift, Ctrl, or both.
    bool AreKeysHeld(const HeldKeys& held) const;

    // For the bar under the mouse: a caption with its properties and the cells of its item.
    std::wstring caption =
        L"<br><c><b><%=%C0%></b><br><solidline><upline><b>Start</b>:<%=%1%><r><b>End</b>:<%=%2%><br>"
        L"<b>Duration</b>:<%=round(%2-%1) + ' days'%><br><b><fgcolor=FF0000>Working</b>:<%=%258%> days";
    std::optional<OLE_COLOR> backColor;  // none is that of the chart
};
