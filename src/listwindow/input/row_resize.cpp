/*
 * Finds the row whose lower edge is near a given height, and changes that row's height while a
 * mouse loop runs. The row is known by its handle during the loop and looked up again at each
 * step, as it may be removed meanwhile. Each step writes the new height at once and asks for a
 * refresh. When the loop is over, the change can be passed on to the other rows that may be
 * resized.
 */
#include "listwindow/input/row_resize.h"

#include <algorithm>

#include "listwindow/list_layout.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/item_walk.h"
#include "model/list_model.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"
#include "platform/window/mouse_loop.h"

namespace {

bool MayResize(const CWindowListItem& item, bool allowsSizing) { return item.Row().allowSizing.value_or(allowsSizing); }

// Hosts hide rows by their height, as filters do. Those that the user has pulled shut can still be taken.
bool HasEdge(const CWindowListItem& item, bool allowsSizing) {
    const bool isHidden = item.height <= 0 && (!item.Row().isShut || item.GetItems().Filter().Hides(item));
    return !isHidden && MayResize(item, allowsSizing);
}

long WithinLimits(const CWindowListItem& item, long height) {
    const CWindowListRowInfo& row = item.Row();
    if (row.maxHeight > 0) height = std::min(height, row.maxHeight);
    // The minimum is applied last and so wins over a smaller maximum: with maxHeight 20 and
    // minHeight 30, a height of 25 becomes 20 and then 30. The result is never negative.
    return std::max({height, row.minHeight, 0L});
}

// Whoever pulls one row shows how much all of them grow.
void ResizeOthers(CWindowList& list, const CWindowListItem& pulled, long by) {
    CWindowListItems& items = list.Model().items;
    long& usual = list.Look().settings.defaultItemHeight;
    // The pull is in pixels of the screen, the default height isn't scaled. Where DPIScaleY(100)
    // gives 150, a pull of 30 adds 20 to the default, which stays at 1 or more.
    usual = std::max<long>(usual + MulDiv(by, 100, DPIScaleY(100)), 1);
    for (CWindowListItem* item : items.Storage()) {
        long& height = items.Filter().HeightOf(*item);
        const bool isHidden = height <= 0;
        // The pulled row has its new height already. Rows without a height stay hidden, and those
        // without a setting of their own take part here.
        if (item == &pulled || isHidden || !MayResize(*item, true)) continue;
        height = WithinLimits(*item, height + by);
        if (height <= 0) item->EditRow().isShut = true;
    }
}

}  // namespace

// Rows that were pulled shut have no edge to take: a press just below the row above them is theirs.
CWindowListItem* FindRowEdge(const CRowGeometry& rows, long y, bool allowsSizing) {
    constexpr long Reach = 3;
    const auto isThin = [&](const CWindowListItem* item) {
        return item && item->height < Reach && HasEdge(*item, allowsSizing);
    };
    const RECT& area = rows.Area();
    for (const RowSpan& row : rows.Rows()) {
        const long edge = std::min(row.Bottom(), area.bottom);
        // The edge is met up to 2 pixels away on either side: for an edge at 100, y may be 98 to
        // 102. A row that goes on below the area is taken at the area's bottom.
        if (y <= edge - Reach || y >= edge + Reach || !HasEdge(*row.item, allowsSizing)) continue;
        CWindowListItem* below = y > edge ? GetNextVisible(*row.item) : nullptr;
        return isThin(below) ? below : row.item;
    }
    // A thin row above the first one listed can only be reached at the very top, and only if that
    // first row isn't partly scrolled out.
    const bool isAtFirst = !rows.Rows().empty() && rows.Rows().front().top == area.top && y < area.top + Reach;
    CWindowListItem* above = isAtFirst ? GetPrevVisible(*rows.Rows().front().item) : nullptr;
    return isThin(above) ? above : nullptr;
}

HITEM FindRowEdge(CWindowList& list, POINT point) {
    if (!PtInRect(&list.Layout().Areas().rows, point)) return 0;
    const CRowGeometry rows = list.Layout().Rows(RowBand::Scrolled);
    const CWindowListItem* item = FindRowEdge(rows, point.y, list.AllowsSizingItems());
    return item ? item->GetHandle() : 0;
}

void ResizeRow(CWindowList& list, HITEM row, long y) {
    CWindowListItems& items = list.Model().items;
    const CWindowListItem* item = items.FindItem(row);
    if (!item || items.Rows().RowOf(*item) < 0) return;
    const CWindowWatch window(list);
    const long room = Height(list.Layout().Areas().rows);
    // A row higher than the area shows its edge at the area's bottom, so the pull counts from
    // there: with a height of 500 and room for 300, 10 pixels up give 290.
    const long start = std::min(item->height, room);
    const auto resize = [&](long height) {
        CWindowListItem* pulled = items.FindItem(row);
        if (!pulled || pulled->height == height) return;
        pulled->height = height;
        list.Change(Refresh::Rows).scrollBySingleLine = true;  // rows may be higher than their window now
    };
    const auto pull = [&](POINT cursor) {
        ScreenToClient(list.GetWindow(), &cursor);
        const CWindowListItem* pulled = items.FindItem(row);
        if (pulled) resize(WithinLimits(*pulled, std::min(start + cursor.y - y, room)));
        return !pulled;
    };
    const MouseLoopResult result = CaptureMouseLoop({.window = list.GetWindow(), .step = pull}, list.MouseAndKeys());
    if (window.IsGone()) return;
    if (!result.completed) resize(start);
    CWindowListItem* pulled = items.FindItem(row);
    if (!pulled || pulled->height == start) return;
    if (pulled->height <= 0) pulled->EditRow().isShut = true;
    if (list.Look().settings.itemsAllowSizing == ovResizeAllItems) ResizeOthers(list, *pulled, pulled->height - start);
    list.Change(Refresh::Rows);
    list.Notifications().OnLayoutChanged();
}
