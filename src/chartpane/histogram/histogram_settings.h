// How the histogram below the rows is set up. What it shows of the bars of a type is a matter of that type.
#pragma once

#include <olectl.h>

#include "platform/drawing/system_colour.h"
#include "typelib/ovtrovel.h"

struct HistogramSettings {
    bool isVisible = false;
    long height = 0;  // in pixels of the screen, with the bar above it that is pulled
    OLE_COLOR backColor = SystemColour(COLOR_WINDOW);
    long view = ovHistogramVisibleItems;  // HistogramViewEnum; the high word is the column whose check boxes count
    bool hasHeader = false;               // a copy of the time scale below the loads

    bool Has(long flags) const { return (view & flags) == flags; }
};
