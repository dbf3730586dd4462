// What the host has set up of the chart: its time scale, the types of its bars, and what marks dates and rows. Whoever
// changes it asks the chart's host for the refresh that it needs.
#pragma once

#include "chartpane/bar_types_of_pane.h"
#include "chartpane/chart_settings.h"
#include "chartpane/days_off_of_items.h"
#include "chartpane/marked_zones.h"
#include "chartpane/row_colours.h"
#include "chartpane/selected_dates.h"
#include "chartpane/time_axis.h"

struct ChartSetup {
    explicit ChartSetup(IChartHost& host) : time(host), barTypes(host) {}

    ChartSettings settings;
    CTimeAxis time;
    CBarTypesOfPane barTypes;
    CSelectedDates selectedDates{time.scale};
    MarkedZones markedZones;
    CDaysOffOfItems daysOff{time, settings};
    CRowColours rowColours;
};
