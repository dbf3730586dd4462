// The members of Chart for its place beside the list, its colours and its lines.
#pragma once

#include "chartpane/automation/chart_base.h"
#include "chartpane/chart_settings.h"
#include "chartpane/time_axis.h"
#include "platform/drawing/picture.h"
#include "timescale/scale/time_scale.h"

// Declares a property for one field of the chart's settings. The field's name is pasted into both
// the getter and the setter, so it must be a direct member of ChartSettings.
#define LOOK_SETTING(type, name, setting, refresh) \
    PROPERTY(type, name, Settings().setting, Accept(Settings().setting, value), refresh)

namespace COM {

// The values live in several places: the chart's settings, the settings of the time scale, and the
// pane for its picture and row colours. The last argument of a property says what a change
// refreshes, from Rows for widths down to Nothing for what only the mouse consults. The colours of
// selected rows are optional: setting SelBackColor to the present BackColor clears it, so when
// BackColor changes later, SelBackColor reads as the new colour too.
class CChartLook : public virtual CChartBase {
public:
    // Of the chart, or of the list.
    INDEXED_PROPERTY(VARIANT_BOOL, long, PaneWidth, GetPaneWidth(index), SetPaneWidth(index, value), Rows)
    LOOK_SETTING(VARIANT_BOOL, ScrollBar, hasScrollBar, Rows)
    PROPERTY(OLE_COLOR, BackColor, Settings().backColor, Pane().SetBackColour(value), Paint)
    PROPERTY(OLE_COLOR, ForeColor, Settings().foreColor, SetForeColor(value), Paint)
    // Of the picture that a host hands in the chart keeps a copy, or the picture itself.
    PROPERTY(IPictureDisp*, Picture, ComPtr<IPictureDisp>(Pane().picture.GetPicture()),
             Pane().picture.SetPicture(CopyPicture(value)), Paint)
    STDMETHODIMP putref_Picture(IPictureDisp* picture) override {
        return Change(Paint, [&] { Pane().picture.SetPicture(picture); });
    }
    PROPERTY(PictureDisplayEnum, PictureDisplay, Pane().picture.GetDisplay(), Pane().picture.SetDisplay(value), Paint)

    // Selected rows look like the others until they are given another colour.
    PROPERTY(OLE_COLOR, SelBackColor, Settings().selBackColor.value_or(Settings().backColor),
             SetUnless(Settings().backColor, Settings().selBackColor, value), Paint)
    PROPERTY(OLE_COLOR, SelForeColor, Settings().selForeColor.value_or(Settings().foreColor),
             SetUnless(Settings().foreColor, Settings().selForeColor, value), Paint)
    LOOK_SETTING(OLE_COLOR, SelBarColor, selBarColor, Paint)
    LOOK_SETTING(OLE_COLOR, MarkTodayColor, markTodayColor, Paint)
    LOOK_SETTING(OLE_COLOR, MarkSelectDateColor, markSelectDateColor, Paint)
    LOOK_SETTING(VARIANT_BOOL, ShowCollapsedBars, showCollapsedBars, Layout)
    STDMETHODIMP get_ItemBackColor(HITEM item, OLE_COLOR* color) override;
    STDMETHODIMP put_ItemBackColor(HITEM item, OLE_COLOR color) override;
    // Afterwards the item reads as the back colour of the chart again.
    STDMETHODIMP ClearItemBackColor(HITEM item) override;

    // The header of the time scale
    PROPERTY(OLE_COLOR, BackColorLevelHeader, Header().headerBackColor, Header().headerBackColor = value, Paint)
    PROPERTY(OLE_COLOR, ForeColorLevelHeader, Header().headerForeColor, Header().headerForeColor = value, Paint)
    PROPERTY(LevelLineEnum, DrawLevelSeparator, Header().levelSeparator, Header().levelSeparator = value, Paint)
    PROPERTY(GridLinesEnum, DrawGridLines, Settings().drawGridLines, Settings().drawGridLines = value, Paint)
    PROPERTY(GridLinesStyleEnum, GridLineStyle, Header().gridLineStyle, Header().gridLineStyle = value, Paint)

    // What the user may do with the mouse
    PROPERTY(long, MinUnitWidth, Header().minUnitWidth, Header().minUnitWidth = value, Nothing)
    LOOK_SETTING(long, MaxUnitWidth, maxUnitWidth, Nothing)
    LOOK_SETTING(ResizeChartEnum, AllowResizeChart, allowResizeChart, Nothing)
    LOOK_SETTING(CreateBarEnum, AllowCreateBar, allowCreateBar, Nothing)
    LOOK_SETTING(VARIANT_BOOL, AllowLinkBars, allowLinkBars, Nothing)
    LOOK_SETTING(VARIANT_BOOL, BarsAllowSizing, barsAllowSizing, Nothing)
    LOOK_SETTING(VARIANT_BOOL, SelectOnClick, selectOnClick, Nothing)
    LOOK_SETTING(VARIANT_BOOL, UpdateOnMoving, updateOnMoving, Nothing)

private:
    void SetForeColor(OLE_COLOR colour);
    CWindowListItem& Item(HITEM handle) const;

    // These are the time scale's own settings, so a change here is seen by whatever else reads the
    // scale.
    TimeScaleSettings& Header() const { return Time().scale.settings; }
    // A true index asks for the chart and a false one for the list, which gets what the chart
    // leaves of both. With 500 in all and a chart of 200 the list has 300; with a chart of 600 it
    // has 0, not -100.
    long GetPaneWidth(bool ofChart) const {
        const long chart = Settings().ShownWidth();
        return ofChart ? chart : std::max(Pane().Host().GetWidthOfBoth() - chart, 0L);
    }
    // Only the chart's width is stored, so a width for the list has to be turned into one for the
    // chart. With 500 in all, a list of 300 stores 200 and a list of 700 stores 0.
    void SetPaneWidth(bool ofChart, long width) {
        // Must come before the sign is used below: a negative number from a host would otherwise
        // be stored as if it were a width of the list.
        width = std::max(width, 0L);
        if (!ofChart) {
            const long both = Pane().Host().GetWidthOfBoth();
            // While the width of both is still 0 there is nothing to subtract from, so the list's
            // width is kept as a negative number: 300 is stored as -300. Code that reads the field
            // directly has to allow for this.
            width = both ? std::max(both - width, 0L) : -width;
        }
        Settings().width = width;
    }
};

}  // namespace COM

#undef LOOK_SETTING
