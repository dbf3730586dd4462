/*
 * Works out what a drop at the mouse would hit and shows it with two independent marks, one over
 * the row and one line beside it or in the chart. Show computes both anew for each point, in
 * client pixels of the list, and each Shown replaces its widget only when the part or the
 * rectangle differs. A part without a colour yields an empty mark, which removes the widget.
 */
#include "listwindow/dragging/drop_marks.h"

#include <algorithm>

#include "cells/hit_test.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_hits.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "platform/drawing/colour.h"
#include "platform/window/map_rect.h"

namespace {

constexpr int LineWidth = 2;

// With marks for "on" and "between" rows, those for "above" and "below" are only needed at the ends of the list.
BackgroundPartEnum PartOnRow(CWindowList& list, const CWindowListItem& item, const RECT& rect, long y) {
    const auto isSet = [&](BackgroundPartEnum part) { return list.Look().BackgroundOf(part) != 0; };
    CRowOrder& rows = list.Model().items.Rows();
    const long row = rows.RowOf(item);
    const bool isFirst = row == 0, isLast = row == rows.Count() - 1;
    const bool onlyAtEnds = isSet(ovDragDropListOver) && isSet(ovDragDropListBetween);
    const long zone = ZoneOfRow(item, rect, y);
    const bool isBelow = zone & ovHTBottomHalf;
    // With both the "on" and "between" marks set, this one is left to the first row, since
    // elsewhere the gap belongs to the row above it.
    if (!isBelow && isSet(ovDragDropListTop) && (isFirst || !onlyAtEnds)) return ovDragDropListTop;
    if (isBelow && isSet(ovDragDropListBottom) && (isLast || !onlyAtEnds)) return ovDragDropListBottom;
    const BackgroundPartEnum part = zone & ovHTBetween ? ovDragDropListBetween : ovDragDropListOver;
    // A part that the host gave no colour isn't replaced by another one: the row then has no mark.
    return isSet(part) ? part : BackgroundPartEnum{};
}

}  // namespace

long ZoneOfRow(const CWindowListItem& item, const RECT& rect, long y) {
    constexpr int BetweenRows = 6;  // pixels of a row that count as the gap below it
    if (y < (rect.top + rect.bottom) / 2) return 0;
    // For a row from 100 to 120, y 109 is the upper half, 110 the lower half, and 114 and beyond
    // the gap as well. The last visible row has no such gap.
    const bool isBetween = y >= rect.bottom - BetweenRows && GetNextVisible(item);
    return ovHTBottomHalf | (isBetween ? ovHTBetween : 0);
}

void CDropMarks::Shown::Show(CListWithChart& view, const Mark& other) {
    const bool isSame = mark.part == other.part && EqualRect(&mark.rect, &other.rect);
    // Keeping an unchanged widget avoids making a new one with each move of the mouse, but one
    // that is no longer shown has to be made again.
    if (isSame && widget && widget->IsShown()) return;
    mark = other;
    widget.reset();
    if (mark.part == BackgroundPartEnum{} || IsRectEmpty(&mark.rect)) return;

    CWindowLook& look = view.List().Look();
    const OLE_COLOR colour = look.BackgroundOf(mark.part);
    // Only a plain colour over a row is drawn half transparent. Skin parts and lines are opaque.
    constexpr BYTE Half = 128, Opaque = 255;
    // Soft edges of skins are mixed with what isn't seen: it is nearly the colour of the list.
    const COLORREF unseen = ColourValue(look.settings.backColor) ^ RGB(1, 1, 1);
    // The drawing function refers to the look instead of copying it, so the look has to outlive
    // the widget.
    widget = std::make_unique<track::CDragWidget>(
        view.List().GetWindow(),
        [&look, colour](HDC dc, const RECT& rect) { DrawColour(look.Elements(), colour, dc, rect); },
        track::WidgetLook{.alpha = mark.showsBeneath && !ColourIdentifier(colour) ? Half : Opaque,
                          .transparentColour = unseen});
    widget->ShowAt(OnScreen(view.List().GetWindow(), mark.rect));
}

CDropMarks::Mark CDropMarks::MarkOnRow(CListWithChart& view, POINT point) {
    CWindowList& list = view.List();
    const CWindowListItem* item = list.HitTest(point).item;
    if (!item) return {};
    const RECT rect = list.GetItemRect(*item);
    return {PartOnRow(list, *item, rect, point.y), rect, true};
}

CDropMarks::Mark CDropMarks::LineAt(CListWithChart& view, POINT point) {
    CWindowList& list = view.List();
    const RECT chart = list.Layout().Areas().chart;
    if (!PtInRect(&chart, point)) {
        const CWindowListItem* item = list.HitTest(point).item;
        if (!item || !list.Look().BackgroundOf(ovListOLEDropPosition)) return {};
        RECT line = list.GetItemRect(*item);
        // In the upper half the line goes above the row: for a row from 100 to 120 it covers 98 to
        // 100, and in the lower half 118 to 120.
        if (point.y < (line.top + line.bottom) / 2) line.bottom = line.top;
        line.top = line.bottom - LineWidth;
        return {ovListOLEDropPosition, line};
    }
    CWindowPane& pane = view.Chart();
    RECT line = pane.Areas().body;
    const POINT inChart = {point.x - chart.left, point.y - chart.top};
    // Zero stands for no date, as for a point in the chart area but outside its body.
    const DATE date = PtInRect(&line, inChart) ? CChartHits(pane).DateAt(inChart) : 0;
    if (date == 0 || !list.Look().BackgroundOf(ovChartOLEDropPosition)) return {};
    // DateToX counts from the left edge of the body. The line stays in the pane's coordinates
    // until it is shifted by the chart's corner below.
    line.left += pane.time.scale.Layout().DateToX(date).x;
    line.right = line.left + LineWidth;
    OffsetRect(&line, chart.left, chart.top);
    return {ovChartOLEDropPosition, line};
}

void CDropMarks::Show(CListWithChart& view, POINT point, bool isAllowed) {
    m_row.Show(view, MarkOnRow(view, point));
    if (isAllowed) m_line.Show(view, LineAt(view, point));
}

void CDropMarks::Hide() {
    m_row = {};
    m_line = {};
}
