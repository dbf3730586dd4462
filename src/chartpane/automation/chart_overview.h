// The members of Chart for the strip that shows the whole plan, and for the panel that magnifies the chart.
#pragma once

#include "chartpane/automation/chart_base.h"
#include "chartpane/chart_settings.h"
#include "chartpane/time_axis.h"

// Declares a property for one field of the overview's settings, which are a part of the chart's
// settings.
#define OVERVIEW_SETTING(type, name, setting, refresh) \
    PROPERTY(type, name, Settings().overview.setting, Accept(Settings().overview.setting, value), refresh)

namespace COM {

// Most values are kept in the chart's settings, but the unit names for OverviewZoomCaption belong
// to the calendar of the time scale, so a change reaches whatever else takes names from that
// calendar. The back colour for zooming on the fly is optional: until it differs from the chart's
// back colour it follows that one, and setting it to the same colour makes it follow again.
class CChartOverview : public virtual CChartBase {
public:
    // Visibility and height refresh the rows, as the strip takes room from them. Heights and unit
    // widths below zero are stored as 0.
    PROPERTY(OverviewVisibleEnum, OverviewVisible, Settings().overview.shown, Settings().overview.shown = value, Rows)
    PROPERTY(long, OverviewHeight, Settings().overview.height, Settings().overview.height = std::max(value, 0L), Rows)
    OVERVIEW_SETTING(OLE_COLOR, OverviewBackColor, backColor, Paint)
    OVERVIEW_SETTING(OLE_COLOR, OverviewSelBackColor, selBackColor, Paint)
    INDEXED_PROPERTY(VARIANT_BOOL, long, OverviewSelTransparent, SelTransparent(index), SelTransparent(index) = value,
                     Paint)
    OVERVIEW_SETTING(BSTR, OverviewToolTip, toolTip, Nothing)
    OVERVIEW_SETTING(long, OverviewLevelLines, levelLines, Paint)
    OVERVIEW_SETTING(VARIANT_BOOL, OverviewShowMarkTimeZones, showsMarkedZones, Paint)
    OVERVIEW_SETTING(VARIANT_BOOL, OverviewShowSelectDates, showsSelectedDates, Paint)

    // The units that can be picked there
    OVERVIEW_SETTING(OverviewZoomEnum, AllowOverviewZoom, allowZoom, Paint)
    PROPERTY(BSTR, OverviewZoomCaption, Time().scale.calendar.GetUnitNames(),
             Time().scale.calendar.SetUnitNames(ViewOf(value)), Paint)
    PROPERTY(long, OverviewZoomUnit, Settings().overview.zoomUnitWidth,
             Settings().overview.zoomUnitWidth = std::max(value, 0L), Paint)

    // While the user holds the keys for it
    PROPERTY(ZoomOnFlyEnum, AllowZoomOnFly, Settings().zoomOnFly.allowed, Settings().zoomOnFly.allowed = value, Nothing)
    PROPERTY(BSTR, ZoomOnFlyCaption, Settings().zoomOnFly.caption, Settings().zoomOnFly.caption = ViewOf(value),
             Nothing)
    PROPERTY(OLE_COLOR, BackColorZoomOnFly, ColourValue(Settings().zoomOnFly.backColor.value_or(Settings().backColor)),
             SetUnless(Settings().backColor, Settings().zoomOnFly.backColor, value), Nothing)

private:
    // Returns a reference, so the same expression serves the getter and the setter of the indexed
    // property. Any index but zero picks the first value, which covers VARIANT_TRUE, that is -1.
    long& SelTransparent(bool ofBars) const {
        return ofBars ? Settings().overview.selTransparent : Settings().overview.unitTransparent;
    }
};

}  // namespace COM

#undef OVERVIEW_SETTING
