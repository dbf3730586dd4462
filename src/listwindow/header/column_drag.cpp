/*
 * Lets the mouse carry a column header and, on release, moves the column, trades it with another
 * part, sorts by it or hides it. DragColumn sets up the header band, the sort bar and the float
 * bar as targets, tracks the mouse until it ends, and then hands the last point to the targets. A
 * band uses the same search for its marker and for the drop, so both mean the same place. The
 * targets and lambdas refer to locals of DragColumn and must not outlive it. The host may remove
 * the column meanwhile, which shows in GetColumns() being null.
 */
#include "listwindow/header/column_drag.h"

#include <functional>
#include <memory>

#include "cells/format_levels/format_level.h"
#include "cells/list_look.h"
#include "listwindow/header/column_drop.h"
#include "listwindow/header/header_bar.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_notifications.h"
#include "model/column_tree.h"
#include "model/columns.h"
#include "model/items.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/icon.h"
#include "platform/drawing/shared_images.h"
#include "platform/refresh.h"
#include "platform/track/mouse_track.h"
#include "platform/track/targets.h"
#include "platform/window/map_rect.h"
#include "platform/window/window.h"

namespace {

// One of the two bands as a place to drop the column.
class CBandTarget final : public track::ITrackTarget {
public:
    using Find = std::function<std::optional<ColumnDrop>(POINT)>;
    using Take = std::function<void(const ColumnDrop& drop)>;

    // The band is in client pixels of the list. Find gets its points in the same pixels, while the
    // tracking works in those of the screen.
    CBandTarget(HWND list, const RECT& band, Find find, Take take)
        : m_list(list), m_band(band), m_find(std::move(find)), m_take(std::move(take)) {}

    RECT Area() const override { return OnScreen(m_list, m_band); }

    // Arrows above and below the band point at the place.
    std::optional<RECT> MarkerAt(POINT point) const override {
        const auto drop = DropAt(point);
        if (!drop) return {};
        const SIZE arrow = DefaultIconSize();
        // The rectangle is as wide as an arrow, centred on the place, and reaches one arrow beyond
        // the band on both sides. With arrows of 16, a marker at 100 and a band from 20 to 40 it
        // spans 92 to 108 and 4 to 56.
        const long left = drop->marker.x - arrow.cx / 2;
        return OnScreen(m_list, {left, m_band.top - arrow.cy, left + arrow.cx, m_band.bottom + arrow.cy});
    }
    void DrawMarker(HDC dc, const RECT& rect) override {
        // Only the two ends are painted. The headers between them stay visible.
        const SIZE arrow = DefaultIconSize();
        DrawIconIn(dc, {rect.left, rect.top, rect.right, rect.top + arrow.cy},
                   GetSharedIcon(SharedIcon::DropArrowDown));
        DrawIconIn(dc, {rect.left, rect.bottom - arrow.cy, rect.right, rect.bottom},
                   GetSharedIcon(SharedIcon::DropArrowUp));
    }
    void Drop(POINT point) override {
        // The place is looked up anew at the point of the drop, and where there is none nothing
        // happens.
        if (const auto drop = DropAt(point)) m_take(*drop);
    }

private:
    std::optional<ColumnDrop> DropAt(POINT point) const {
        // The point came by value, so the caller's stays in screen pixels.
        ScreenToClient(m_list, &point);
        return m_find(point);
    }

    HWND m_list;
    RECT m_band;
    Find m_find;
    Take m_take;
};

// Dropped on the float bar, a column is hidden. No marker shows where.
class CHidingTarget final : public track::ITrackTarget {
public:
    CHidingTarget(CWindowListFloatBar& bar, CWindowListColumnInfo& column) : m_bar(bar), m_column(column) {}

    RECT Area() const override {
        RECT rect = {};
        GetWindowRect(m_bar.GetWindow(), &rect);
        return rect;
    }
    // An empty rectangle instead of none: a band returns none where nothing can be dropped, but
    // here every point will do.
    std::optional<RECT> MarkerAt(POINT) const override { return RECT(); }
    void DrawMarker(HDC, const RECT&) override {}
    void Drop(POINT) override { m_bar.HideColumn(m_column); }

private:
    CWindowListFloatBar& m_bar;
    CWindowListColumnInfo& m_column;
};

// Dropping into the sort bar takes sorting by click, room for more than one key, and a column that
// may be sorted and isn't made up of parts. With groups enabled the column must also be fit to
// group by.
bool CanBeKey(const IListLook& look, const CWindowListColumnInfo& column) {
    CWindowListItems& items = look.Items();
    if (look.Settings().sortOnClick == ovNoSort || items.SortKeys().IsSingleSort()) return false;
    if (!column.allowSort || !column.formatLevel.empty()) return false;
    return !items.Groups().IsEnabled() || items.Groups().CanGroupBy(column);
}

// In headers and cells alike.
void SwapInFormats(CLockRefresh& refresh, CWindowListColumns& columns, long one, long other) {
    const CRefreshScope anew(refresh, Refresh::Layout);
    for (auto* column = columns.NextVisible(nullptr); column; column = columns.NextVisible(column)) {
        column->formatLevel = SwapFields(column->formatLevel, one, other);
        const std::wstring ofCells = column->defaults.GetText(ovCellFormatLevel);
        // Set only where the cells had a format already, so a column without one doesn't get an
        // empty default.
        if (!ofCells.empty()) column->defaults.Set(ovCellFormatLevel, CVariant(SwapFields(ofCells, one, other)));
    }
}

}  // namespace

void DragColumn(const HeaderSurroundings& list, CHeaderBar& header, const ColumnDrag& drag) {
    const HWND handle = list.window.GetWindow();
    CWindowListItems& items = list.look.Items();
    CWindowListColumns& columns = items.GetColumns();
    const SharedColumn& column = drag.column;
    // A column that has left the list has no columns to move within.
    if (!column->GetColumns() || !column->allowDragging) return;

    // Others may stand for it.
    const auto show = [&] { column->visible |= !CColumnTree(columns).IsExpanded(column->GetIndex()); };
    CSortBar& sortBar = header.SortBar();
    CBandTarget places(
        handle, list.layout.Areas().header,
        [&](POINT point) {
            // A part trades places with other parts. If it has a format of its own, it is dragged
            // like a whole header.
            const bool isPart = drag.grabbed == GrabbedHeader::Part && column->formatLevel.empty();
            return isPart ? FindPartDrop(header.Places(), *column, point)
                          : FindHeaderDrop(header.Places(), *column, point);
        },
        [&](const ColumnDrop& drop) {
            // Only FindPartDrop names another column. The order of the columns stays as it is
            // then, and just the two indexes change places in the formats.
            if (drop.other) {
                SwapInFormats(list.refresh, columns, column->GetIndex(), drop.other->GetIndex());
                return list.notifications.OnLayoutChanged();
            }
            // A column from the float bar is still hidden, so it is shown before it moves. While
            // it is expanded it stays hidden, as others stand for it.
            const CRefreshScope refresh(list.refresh, Refresh::Order);
            show();
            columns.MoveColumn(column->GetIndex(), drop.position);
            header.KeepLockedEdges(*column);
        });
    const RECT band = list.layout.Areas().sortBar;
    CBandTarget keys(
        handle, band, [&](POINT point) { return sortBar.FindDrop(*column, point); },
        [&](const ColumnDrop& drop) {
            // Sorting by a hidden column brings it back into view, too.
            const CRefreshScope refresh(list.refresh, Refresh::Order);
            show();
            items.SortKeys().Add(column->GetIndex(), drop.position);
        });
    CHidingTarget hiding(header.FloatBar(), *column);
    track::CTrackTargets targets(handle);
    // Without a window the float bar has no area to drop on.
    if (header.FloatBar().GetWindow()) targets.Add(hiding);
    targets.Add(places);
    if (CanBeKey(list.look, *column)) targets.Add(keys);

    const auto move = [&](POINT& point, ULONGLONG) {
        if (!column->GetColumns()) return track::Place{.cancels = true};  // the host removed it
        POINT inList = point;
        ScreenToClient(handle, &inList);
        // A key leaves the sort bar as soon as the mouse leaves the band, not on release. Dropping
        // it back on the bar adds it again.
        if (drag.grabbed == GrabbedHeader::Key && !PtInRect(&band, inList)) items.SortKeys().Remove(column->GetIndex());
        // Where no target takes the point the drag would end without effect, and the pointer says
        // so.
        return track::Place{.cancels = !targets.MoveTo(point)};
    };
    const auto draw = [&](HDC dc, const RECT& rect) { header.PaintAlone(dc, rect, *column, true); };
    const track::TrackResult result =
        track::TrackMouse({.window = handle,
                           .move = move,
                           .imageSize = {Width(drag.header), Height(drag.header)},
                           .drawImage = draw,
                           .grabbed = OnScreen(handle, drag.header),
                           .pointers = {{track::Operation::Default, GetSharedCursor(SharedCursor::DragMove)},
                                        {track::Operation::Cancel, LoadCursorW(nullptr, IDC_NO)}}},
                          list.input);
    // The list's window and the column may both have gone during the tracking, so they are checked
    // before a target touches them.
    if (result.windowGone || !result.isDropped || !column->GetColumns()) return;
    targets.Drop(result.point);
}
