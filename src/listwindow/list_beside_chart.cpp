/*
 * Gives the chart pane access to the list's models, look and layout, and passes on what the mouse
 * does in the chart to the list's input, scroller and tooltip. The chart counts its coordinates
 * from the corner of its own area, the list from that of its window, so points and rectangles are
 * shifted by the chart's corner on their way. That corner is read from the list's current layout
 * when it is needed and isn't stored here.
 */
#include "listwindow/list_beside_chart.h"

#include <algorithm>

#include "cells/hit_test.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_host.h"
#include "chartpane/chart_settings.h"
#include "chartpane/window_pane.h"
#include "listwindow/header/header_bar.h"
#include "listwindow/input/list_input.h"
#include "listwindow/input/row_dragging.h"
#include "listwindow/input/row_resize.h"
#include "listwindow/input/row_selecting.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_refresh.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_tooltip.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "platform/drawing/gdi.h"
#include "platform/refresh.h"

CListBesideChart::CListBesideChart(CListWithChart& view, CWindowList& list, CWindowPane& chart,
                                   IChartNotifications& notifications)
    : m_view(view), m_list(list), m_chart(chart), m_notifications(notifications) {}

IUnknown* CListBesideChart::Holder() { return m_list.Notifications().Holder(); }
CListModel& CListBesideChart::Model() { return m_list.Model(); }
CChartModel& CListBesideChart::ChartModel() { return m_view.ChartModel(); }
IListLook& CListBesideChart::Look() { return m_list.Look(); }
CLockRefresh& CListBesideChart::RefreshLock() { return m_list.RefreshLock(); }
IInput& CListBesideChart::Input() { return m_list.MouseAndKeys(); }

// The end of a lock paints everything.
void CListBesideChart::RepaintChart() {
    if (!RefreshLock().IsRefreshLocked()) m_chart.Invalidate();
}

void CListBesideChart::RepaintStrips() {
    // Under a lock the strips are left to the repaint at its end, and before the list has a window
    // there is nothing to invalidate.
    if (RefreshLock().IsRefreshLocked() || !m_list.GetWindow()) return;
    // The place is a pointer to a member, so the rectangle is read from the layout only when a
    // strip with some height is really repainted.
    const auto repaint = [&](const IChartStrip* strip, const RECT ListAreas::*place) {
        if (strip->Height()) InvalidateRect(m_list.GetWindow(), &(m_list.Layout().Areas().*place), FALSE);
    };
    repaint(m_chart.Overview(), &ListAreas::overview);
    repaint(m_chart.ScalesBelowList(), &ListAreas::histogram);
}

bool CListBesideChart::IsRefreshDue() { return m_list.RefreshState().IsDue(); }

Refresh CListBesideChart::TakeChanges(uint64_t& lastLook) { return m_list.RefreshState().TakeChanges(lastLook); }

// The areas are a parameter, so this also works for a layout that isn't the list's current one.
// Surroundings passes the current one.
ChartSurroundings ChartBeside(CListWithChart& view, const ListAreas& areas) {
    CWindowList& list = view.List();
    // Results may be negative, as the overview lies above the chart and may begin left of it: with
    // the chart at (300, 60), an overview from (0, 0) starts at (-300, -60).
    const auto inChart = [&](RECT rect) {
        OffsetRect(&rect, -areas.chart.left, -areas.chart.top);
        return rect;
    };
    const ListSettings& settings = list.Look().settings;
    return {.chart = {Width(areas.chart), Height(areas.chart)},
            .place = {areas.chart.left, areas.chart.top},
            .splitterWidth = SplitterWidth(view.Chart().settings.onResizeControl, Width(areas.list) > 0),
            .rowHeight = list.Model().items.GetOwner().DefaultItemHeight(),
            .headerHeight = Height(areas.header),
            .headerLevels = list.Header().LevelCount(),
            .scrollBarHeight = Height(areas.horizontalBar),
            .alternateColour = settings.backColorAlternate,
            .gridLineColour = settings.gridLineColor,
            .showsSelection = !settings.hideSelection || list.Look().HasFocus(),
            .isChartOnLeft = settings.chartOnLeft,
            .overview = inChart(areas.overview),
            .histogram = inChart(areas.histogram)};
}

ChartSurroundings CListBesideChart::Surroundings() { return ChartBeside(m_view, m_list.Layout().Areas()); }

void CListBesideChart::SetHeaderLevels(long levels) {
    m_list.Header().settings.levelCount = std::max(levels, 0L);
    m_list.RefreshState().Changed(Refresh::Rows);
}

long CListBesideChart::GetWidthOfBoth() {
    // Moving the splitter only shifts width from one to the other, so the sum stays the same.
    const ListAreas& areas = m_list.Layout().Areas();
    return Width(areas.list) + Width(areas.chart);
}

CRowGeometry CListBesideChart::Rows(RowBand band) {
    const CRowGeometry rows = m_list.Layout().Rows(band);
    const RECT& chart = m_list.Layout().Areas().chart;
    // Rows are as wide as the chart here and begin at 0, so only their heights in the window need
    // a shift: with the chart's top at 25, a row at 65 comes to 40.
    return rows.MovedTo(0, Width(chart), -chart.top);
}

bool CListBesideChart::IsLifted(const CWindowListItem& item) { return m_list.Layout().IsLifted(item); }

void CListBesideChart::SelectRow(CWindowListItem& item) {
    const CListInput::CReleaseLater later(m_list);
    SelectAlone(m_list.Model().items, item);
}

bool CListBesideChart::PullView(const MousePress& press, bool restsFirst) {
    IRowDragging* dragging = m_list.Input().dragging;
    MousePress inList = press;
    inList.point = InList(press.point);
    // DragChart may run handlers that close the list, so the press is ended only if the window is
    // still there. False leaves the press to the caller.
    const CWindowWatch window(m_list);
    if (!dragging || !dragging->DragChart(inList, restsFirst)) return false;
    if (!window.IsGone()) m_list.Input().EndPress();
    return true;
}

void CListBesideChart::ClickSoon(POINT point) { m_list.Input().ClickSoon(InList(point)); }

void CListBesideChart::ShowToolTip(const ToolTipContent& content, const RECT& around, CWindowListCell* cell) {
    constexpr long Distance = 4;
    const RECT& chart = m_list.Layout().Areas().chart;
    RECT rect = around;
    OffsetRect(&rect, chart.left, chart.top);
    // A tip that belongs to no cell gets the item 0 and the column -1 as its name.
    const CellName name = cell ? NameOf(*cell) : CellName{0, -1};
    // The tip stands below the lower left corner of the rectangle, which is in the list's
    // coordinates by now.
    m_list.ToolTip().Show(content, {name, rect, {rect.left, rect.bottom + Distance}});
}

void CListBesideChart::PressCell(const HitInfo& hit, HeldKeys keys) {
    // The caller's hit stays as it is; the copy gets its rectangle moved to where the cell lies in
    // the list's window.
    HitInfo inList = hit;
    const RECT& chart = m_list.Layout().Areas().chart;
    OffsetRect(&inList.rect, chart.left, chart.top);
    m_list.Input().Cells().Press(inList, keys);
}

void CListBesideChart::ClickCell(const HitInfo& hit) { m_list.Input().Cells().OnClick(hit); }
void CListBesideChart::ClickLink(const CaptionLink& link) { m_list.ClickAnchor(link); }

void CListBesideChart::ScrollRows(ScrollEnum direction, long to) { m_list.Scroller().Scroll(direction, to); }
void CListBesideChart::ShowItem(CWindowListItem& item) { m_list.Scroller().ShowItem(item); }

// The way back from the chart's coordinates: with the chart at (300, 25), the point (10, 5)
// becomes (310, 30).
POINT CListBesideChart::InList(POINT chartPoint) {
    const RECT& chart = m_list.Layout().Areas().chart;
    return {chartPoint.x + chart.left, chartPoint.y + chart.top};
}

POINT CListBesideChart::BesideRows(POINT chartPoint) {
    // FindRowEdge refuses points outside the area of the rows, and a point over the chart would be
    // one. The left edge of the rows stands in for it, and only the height matters. If the list
    // has no width, no edge is found.
    return {m_list.Layout().Areas().rows.left, chartPoint.y + Surroundings().place.y};
}

HITEM CListBesideChart::RowEdgeAt(POINT point) { return FindRowEdge(m_list, BesideRows(point)); }
// The press has to be in the list's coordinates, because ResizeRow compares it with the cursor in
// that window. The difference between the two is what the row grows by.
void CListBesideChart::PullRowEdge(HITEM row, POINT press) { ResizeRow(m_list, row, BesideRows(press).y); }
