/*
 * Finds the part of the control under a point, and its rectangle. PartAt turns the screen point
 * into client pixels of the list, CPartFinder tries one area after the other, and the rectangle
 * found is turned back into screen pixels. The first match wins, so the order of the tests decides
 * where areas overlap. Scroll bars and chart count from their own corners and are converted before
 * they are compared or returned.
 */
#include "template/design/part_at.h"

#include "chartpane/chart_areas.h"
#include "chartpane/chart_scroller.h"
#include "chartpane/window_pane.h"
#include "listwindow/header/header_bar.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/window_look.h"
#include "platform/scrollbar/layout.h"
#include "platform/scrollbar/painter.h"
#include "platform/window/map_rect.h"

namespace {

constexpr long Background(int part) { return FirstBackgroundPart + part; }

// In client pixels of the list.
class CPartFinder {
public:
    CPartFinder(CListWithChart& view, POINT point) : m_list(view.List()), m_chart(view.Chart()), m_point(point) {}

    PartPlace Find() {
        const ListAreas areas = m_list.Layout().Areas();
        // The scroll bars are windows of their own, and are asked before the areas of the list's
        // layout.
        if (const auto bar = InScrollBar(m_list.Scroller().Bars().Get(ovVScroll))) return *bar;
        if (const auto bar = InScrollBar(m_list.Scroller().Bars().Get(ovHScroll))) return *bar;
        if (const auto bar = InScrollBar(m_chart.Scroller().Bar())) return *bar;
        if (IsIn(areas.sizeBox)) return {Background(ovScrollSizeGrip), areas.sizeBox};
        if (IsIn(areas.overview)) return {OverviewPart, areas.overview};
        // Top and bottom come from the sort bar, left and right from the whole drawing area. The
        // widened band can overlap the chart's area, so it has to be tested first.
        const RECT sortBar = {areas.drawing.left, areas.sortBar.top, areas.drawing.right, areas.sortBar.bottom};
        if (IsIn(sortBar)) return InSortBar(sortBar);  // above the chart, too
        if (IsIn(areas.chart)) return InChart(areas.chart);
        if (IsIn(areas.header)) return {HeaderPart, areas.header};
        if (IsIn(areas.filterBar)) return {FilterBarPart, areas.filterBar};
        return InRows(areas.rows);
    }

private:
    bool IsIn(const RECT& rect) const { return PtInRect(&rect, m_point); }

    std::optional<PartPlace> InScrollBar(const OVSCROLLBAR::CWindowScrollBar& bar) const {
        const HWND window = bar.GetWindow(), list = m_list.GetWindow();
        // Without a visible window the bar can't be under the mouse, and the search goes on.
        if (!window || !IsWindowVisible(window)) return {};
        POINT point = m_point;
        MapWindowPoints(list, window, &point, 1);
        const OVSCROLLBAR::CScrollLayout layout(bar.Model());
        const unsigned part = layout.PartAt(point);
        if (!part) return {};
        // The track on both sides of the thumb is dressed as one.
        const bool isTrack = OVSCROLLBAR::IsTrack(part);
        const RECT rect = MapRect(window, list, isTrack ? layout.Track() : layout.RectOf(part));
        // The number follows the rectangle: a point before the thumb and one behind it give the
        // same place.
        const unsigned dressed = isTrack ? unsigned{ovBackgroundPart} : part;
        return PartPlace{Background(OVSCROLLBAR::BackgroundPartOf(bar.Model().kind, dressed, 0)), rect};
    }

    PartPlace InChart(const RECT& chart) {
        ChartAreas areas = m_chart.Areas();
        // These areas count from the chart's corner. With the chart's left at 300, a splitter from
        // 0 to 4 becomes 300 to 304 and can be compared with m_point. Only the local copy is
        // moved.
        for (RECT* area : {&areas.splitter, &areas.header, &areas.body}) OffsetRect(area, chart.left, chart.top);
        if (IsIn(areas.splitter)) return {Background(ovSplitter), areas.splitter};
        if (IsIn(areas.header)) return {TimeScalePart, areas.header};
        // What is neither splitter nor header counts as the body, with no further test.
        const auto row = SelectedRow(areas.body);
        return row ? PartPlace{SelectedChartRowPart, *row} : PartPlace{ChartPart, areas.body};
    }

    PartPlace InSortBar(const RECT& band) {
        const CWindowListColumnInfo* column = m_list.Header().SortBar().ColumnAt(m_point);
        // A column under the point changes only the number; the rectangle is the whole band either
        // way.
        return {column ? SortBarColumnPart : SortBarPart, band};
    }

    PartPlace InRows(const RECT& rows) {
        if (!IsIn(rows)) return {};
        // Asked before the locked columns, so that a selected row is one part across all columns.
        if (const auto row = SelectedRow(rows)) return {SelectedRowPart, *row};
        const ColumnAreas& columns = m_list.Layout().Columns();
        const bool isLocked = IsIn(columns.locked.rect);
        return isLocked ? PartPlace{LockedColumnsPart, columns.locked.rect} : PartPlace{RowsPart, rows};
    }

    // Nothing unless the row under the point is selected.
    std::optional<RECT> SelectedRow(const RECT& within) {
        const CRowGeometry rows = m_list.Layout().Rows(RowBand::Scrolled);
        const RowSpan* row = rows.At(m_point.y);
        // Null where no row lies at this height, as below the last one.
        if (!row || !m_list.Look().IsSelected(*row->item)) return {};
        // The row gives top and bottom, the caller the sides. A row at 40 with height 20, within
        // 300 to 600, gives {300, 40, 600, 60}; the list and the chart thus get different pieces
        // of the same row.
        return RECT{within.left, row->top, within.right, row->top + row->height};
    }

    CWindowList& m_list;
    CWindowPane& m_chart;
    POINT m_point;
};

}  // namespace

PartPlace PartAt(CListWithChart& view, POINT onScreen) {
    CWindowList& list = view.List();
    RECT client;
    POINT point = onScreen;
    // The order counts: ScreenToClient converts the point in place, and PtInRect needs it in
    // client pixels.
    if (!GetClientRect(list.GetWindow(), &client) || !ScreenToClient(list.GetWindow(), &point) ||
        !PtInRect(&client, point)) {
        return {};
    }
    PartPlace place = CPartFinder(view, point).Find();
    // The empty rectangle of a miss is converted as well, so NoPart is the sign of a miss, not a
    // rectangle of zeros.
    place.rect = OnScreen(list.GetWindow(), place.rect);
    return place;
}
