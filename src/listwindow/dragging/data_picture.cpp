/*
 * Builds the picture that accompanies dragged data. The bar under the mouse is tried first, then
 * up to four selected rows, each painted into a bitmap of its own together with the place where it
 * stands in the list. That place and the host's alignment give the position relative to the mouse,
 * and the finished bitmap is handed to the drag image, which copies from it whenever it draws.
 * Painting can run handlers of the host, so the window is checked again before its parts are used
 * any further.
 */
#include "listwindow/dragging/data_picture.h"

#include <algorithm>
#include <optional>

#include "bars/row/bar_geometry.h"
#include "cells/hit_test.h"
#include "chartpane/bar_types_of_pane.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_hits.h"
#include "chartpane/chart_settings.h"
#include "chartpane/row_bars.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/sheet.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"

namespace {

// Fills a bar's bitmap before painting and is later named as the transparent colour, so what the
// bar leaves unpainted lets the screen show through.
constexpr COLORREF Hole = RGB(254, 1, 253);

struct Picture {
    std::shared_ptr<const CMemoryContext> pixels;
    RECT place = {};  // where it stands in the control, in client pixels of the list
    bool hasHoles = false;
};

// Turns a rectangle of the chart pane into one of the list when given the corner of the chart
// area.
RECT MovedTo(RECT rect, POINT origin) {
    OffsetRect(&rect, origin.x, origin.y);
    return rect;
}

// Null when the mouse is outside the chart or on no bar, which lets the caller go on to the rows.
std::optional<Picture> PictureOfBar(CListWithChart& view, POINT point) {
    PROTECTDELETEDOBJECT protect;
    CWindowPane& chart = view.Chart();
    const RECT area = view.List().Layout().Areas().chart;
    if (!PtInRect(&area, point)) return std::nullopt;
    const CChartHits::Bar hit = CChartHits(chart).BarAt({point.x - area.left, point.y - area.top});
    if (!hit.bar) return std::nullopt;

    const RECT body = chart.Areas().body;
    const ScaleLayout& scale = chart.time.scale.Layout();
    RECT bar = CBarGeometry(scale, *chart.barTypes).RectOf(*hit.bar, OwnRow(*hit.bar, hit.row.rect));
    // A bar may reach beyond the visible chart: only the part inside the body is pictured.
    IntersectRect(&bar, &bar, &body);
    const SIZE size = {Width(bar), Height(bar)};
    const auto pixels = std::make_shared<CMemoryContext>(size.cx, size.cy);
    const RECT all = {0, 0, size.cx, size.cy};
    CWindowLook& look = view.List().Look();
    const OLE_COLOR ground = look.BackgroundOf(ovDragDropBefore), text = look.BackgroundOf(ovDragDropForeColor);
    FillSolid(*pixels, all, Hole);
    // A background covers the holes completely, and hasHoles is then false. Without one the hole
    // colour stays around the bar.
    if (ground) DrawColour(look.Elements(), ground, *pixels, all);
    {
        const CSavedContext saved(*pixels);
        SelectObject(*pixels, look.Font());
        SetBkMode(*pixels, TRANSPARENT);
        SetTextColor(*pixels, ColourValue(text ? text : chart.settings.foreColor));
        // PaintRow draws in the coordinates of the chart pane. Moving the origin brings the bar's
        // corner to pixel 0, 0: with bar.left at 300, what is drawn at 305 lands at 5.
        OffsetWindowOrgEx(*pixels, bar.left, bar.top, nullptr);
        chart.RowBars().PaintRow(*pixels, *hit.row.item, hit.row.rect, scale);
    }
    return Picture{pixels, MovedTo(bar, {area.left, area.top}), !ground};
}

struct Span {
    long left, right;
};

// What of the columns shows that a row is selected, as far as it is in view.
std::vector<Span> SelectedColumns(CWindowList& list) {
    const ListSettings& settings = list.Look().settings;
    const long selectionColumn = list.Model().items.settings.selectionColumn;
    std::vector<Span> spans;
    for (const ColumnArea* area : {&list.Layout().Columns().locked, &list.Layout().Columns().scrolled}) {
        for (const ShownColumn& shown : area->columns) {
            // With ovRectSel each column has its own selected flag, with ovColumnSel only the
            // selection column counts, and otherwise the whole row does.
            const bool counts = settings.fullRowSelect == ovRectSel     ? shown.column->selected
                                : settings.fullRowSelect == ovColumnSel ? shown.index == selectionColumn
                                                                        : true;
            // Columns scrolled partly out of their area are cut at its edges, and those wholly
            // outside end up with no width and are dropped.
            const Span span = {std::max(shown.left, area->rect.left), std::min(shown.Right(), area->rect.right)};
            if (counts && span.left < span.right) spans.push_back(span);
        }
    }
    // Locked and scrolled columns were collected separately. The picture joins the strips from
    // left to right and takes its left edge from the first one.
    std::ranges::sort(spans, {}, &Span::left);
    return spans;
}

std::optional<Picture> PictureOfRows(CListWithChart& view, POINT point) {
    constexpr long Most = 4, Edge = 2;
    CWindowList& list = view.List();
    CWindowListItems& items = list.Model().items;
    // The row under the mouse stays there, with the others around it.
    const CWindowListItem* under = list.HitTest(point).item;
    const long top = under ? list.GetItemRect(*under).top : point.y;
    long above = 0, height = Edge;
    std::vector<HITEM> rows;
    for (long i = 0; i < std::min(items.Selection().GetCount(), Most); i++) {
        const CWindowListItem* item = items.Selection().At(i);
        // The height so far, less the edge, is what lies above this row. With two rows of pitch 20
        // and the mouse on the second, height is 22 and above is 20, so the picture starts 20
        // pixels over that row.
        if (item == under) above = height - Edge;
        rows.push_back(item->GetHandle());
        if (item->height > 0) height += RowPitch(items, item->height);
    }
    // Tall rows can't make the bitmap higher than the whole desktop.
    height = std::min<long>(height, GetSystemMetrics(SM_CYVIRTUALSCREEN));
    const std::vector<Span> columns = SelectedColumns(list);
    if (rows.empty() || columns.empty()) return std::nullopt;

    const RECT area = list.Layout().Areas().rows;
    const CWindowWatch window(list);
    const CMemoryContext painted(Width(area), height);
    // The sheet paints the full width of the rows area, without bands or chart. The strips of the
    // selected columns are cut from it afterwards.
    CSheet(view, {.items = rows,
                  .size = SIZE{Width(area), height},
                  .hasBands = false,
                  .hasChart = false,
                  .backColor = list.Look().BackgroundOf(ovDragDropBefore),
                  .foreColor = list.Look().BackgroundOf(ovDragDropForeColor)})
        .Paint(painted, {0, 0, Width(area), height});
    if (window.IsGone()) return std::nullopt;

    long width = 0;
    for (const Span& span : columns) width += span.right - span.left;
    const auto pixels = std::make_shared<CMemoryContext>(width, height);
    long right = 0;
    // Gaps between the strips are closed: spans of 0 to 50 and 120 to 200 give a picture 130 wide,
    // with the second one copied to 50.
    for (const Span& span : columns) {
        BitBlt(*pixels, right, 0, span.right - span.left, height, painted, span.left - area.left, 0, SRCCOPY);
        right += span.right - span.left;
    }
    const long left = columns.front().left;
    return Picture{pixels, {left, top - above, left + width, top - above + height}};
}

// The top byte of the setting selects the side. 255 keeps the picture where the data stood, by the
// distance from the mouse to its centre: a place from 100 to 200 with the mouse at 120 gives 30
// across.
track::DragImagePosition PositionOf(const RECT& place, POINT point, OLE_COLOR align) {
    constexpr unsigned Unmoved = 255;
    const unsigned code = align >> 24;
    const long halfWidth = Width(place) / 2, halfHeight = Height(place) / 2;
    if (code == Unmoved) return {.offset = {place.left + halfWidth - point.x, place.top + halfHeight - point.y}};
    const auto side = static_cast<track::DragImagePlace>(code);
    switch (side) {
        case track::DragImagePlace::Left:
            return {side, {-halfWidth, halfHeight}};
        case track::DragImagePlace::Right:
            return {side, {halfWidth, halfHeight}};
        case track::DragImagePlace::Down:
            return {side, {0, Height(place)}};
        default:
            return {side};
    }
}

}  // namespace

std::unique_ptr<track::CDragImage> ShowDraggedData(CListWithChart& view) {
    constexpr OLE_COLOR None = 0xFFFFFF;
    CWindowList& list = view.List();
    // This one value turns the picture off before anything is painted.
    if (list.Look().BackgroundOf(ovDragDropAfter) == None) return nullptr;
    POINT point = list.MouseAndKeys().Cursor();
    ScreenToClient(list.GetWindow(), &point);
    const CWindowWatch window(list);
    std::optional<Picture> picture = PictureOfBar(view, point);
    // Looking for a bar may already have cost the window, so the rows are only tried while it is
    // still there.
    if (!picture && !window.IsGone()) picture = PictureOfRows(view, point);
    if (!picture || window.IsGone()) return nullptr;
    const SIZE size = {Width(picture->place), Height(picture->place)};
    track::WidgetLook look = {.alpha = 212};
    if (picture->hasHoles) look.transparentColour = Hole;
    // The drawing function shares ownership of the bitmap, which therefore lives as long as the
    // image may draw it.
    return std::make_unique<track::CDragImage>(
        list.GetWindow(), size,
        [pixels = picture->pixels, size](HDC dc, const RECT&) {
            BitBlt(dc, 0, 0, size.cx, size.cy, *pixels, 0, 0, SRCCOPY);
        },
        PositionOf(picture->place, point, list.Look().BackgroundOf(ovDragDropAlign)), look, list.MouseAndKeys());
}
