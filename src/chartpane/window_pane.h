// The chart beside the list: its window, and all that it shows.
#pragma once

#include "bars/chart_model.h"
#include "chartpane/bar_types_of_pane.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_mouse.h"
#include "chartpane/chart_room.h"
#include "chartpane/chart_scroller.h"
#include "chartpane/chart_settings.h"
#include "chartpane/date_ticker.h"
#include "chartpane/days_off_of_items.h"
#include "chartpane/gestures/body_press.h"
#include "chartpane/gestures/chart_drag.h"
#include "chartpane/gestures/header_press.h"
#include "chartpane/gestures/pull_note.h"
#include "chartpane/magnify.h"
#include "chartpane/marked_zones.h"
#include "chartpane/notes/shown_notes.h"
#include "chartpane/overview/overview.h"
#include "chartpane/plan_dates.h"
#include "chartpane/pulled_bar.h"
#include "chartpane/row_bars.h"
#include "chartpane/row_colours.h"
#include "chartpane/selected_dates.h"
#include "chartpane/shown_links.h"
#include "chartpane/splitter.h"
#include "chartpane/time_axis.h"
#include "chartpane/zoomer/window_pane_zoomer.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/picture_display.h"
#include "platform/window/window.h"

// The data of the chart is there without the window too, and stays when it ends.
class CWindowPane final : public CUnkWindowImpl, public IChartRoom {
public:
    explicit CWindowPane(IChartHost& host) : time(host), barTypes(host), m_host(host) {}
    ~CWindowPane() override { DestroyWindow(); }

    bool Open(HWND list);

    ChartSettings settings;  // whoever changes them asks the host for the refresh that it needs
    CTimeAxis time;
    CBarTypesOfPane barTypes;
    CSelectedDates selectedDates{time.scale};
    MarkedZones markedZones;
    CDaysOffOfItems daysOff{time, settings};
    CRowColours rowColours;
    std::optional<PulledBar> pulled;
    CPictureDisplay picture{[this](HDC dc, const RECT& rect) { PaintGround(dc, rect); }};  // behind the rows

    IChartHost& Host() const { return m_host; }
    CChartModel& Model() const { return m_host.ChartModel(); }
    ChartAreas Areas();  // the rows end with the range that the chart may be scrolled in
    CChartScroller& Scroller() { return m_scroller; }
    CRowBars& RowBars() { return m_rowBars; }
    CShownLinks& Links() { return m_links; }
    CShownNotes& Notes() { return m_notes; }
    CDateTicker& DateTicker() { return m_dateTicker; }
    CChartDrags& Drags() { return m_drags; }
    CPlanDates& PlanDates() { return m_planDates; }
    COverview& Overview() { return m_overview; }
    CWindowPaneZoomer& Zoomer() { return m_zoomer; }
    IMouseTarget& Mouse() { return m_mouse; }
    ChartExtent Extent() override {
        return {.width = settings.width, .hasScrollBar = settings.hasScrollBar && settings.width > 0};
    }
    // Whether rows show what another one changes: links to its bars, and notes on them.
    bool ReachesBeyond(const CWindowListItem& item) const;
    RowNeed TakeNeedOf(const CWindowListItem& item) override { return m_rowBars.TakeNeedOf(item); }

    // All of the chart, as large as the area: for the window, for paper and for pictures. The context's origin is the
    // chart's upper left corner.
    void Draw(HDC dc, SIZE area);

    // The list draws what both have to show anew before it shows either, so that nobody sees them apart.
    void Invalidate(const RECT* part = nullptr);
    void Prepare();
    void Show();

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    void PaintGround(HDC dc, const RECT& rect) const;
    void Paint(HDC dc, SIZE area);
    RECT PlaceOfScrollBar();

    IChartHost& m_host;
    CChartScroller m_scroller{m_host, time, settings};
    CDateTicker m_dateTicker{*this};
    CNotePress m_notePress{*this};
    CSplitter m_splitter{*this};
    CRowEdgePress m_rowEdgePress{*this};
    CRowPress m_rowPress{*this};
    CMagnifyGesture m_magnify{*this};
    CChartDrags m_drags{*this};
    CPlanDates m_planDates{*this};
    COverview m_overview{*this};
    CWindowPaneZoomer m_zoomer{*this};
    CBodyPress m_bodyPress{*this};
    CHeaderPress m_headerPress{*this};
    CChartMouse m_mouse{*this,
                        {&m_notePress, &m_splitter, &m_rowEdgePress, &m_rowPress, &m_magnify, &m_headerPress,
                         &m_bodyPress}};
    CShownLinks m_links{m_host, barTypes, settings};
    CShownNotes m_notes{*this};
    CRowBars m_rowBars{m_host, barTypes, settings, m_links};
    std::unique_ptr<CMemoryContext> m_picture;  // kept, since new memory costs as much time as the drawing
    RECT m_prepared = {};                       // the part of it that waits for being shown
    bool m_isAllStale = false;                  // already told to the system, which takes its time
};
