/*
 * Selects the rows that the mouse is dragged over, and the columns too where blocks are selected,
 * and shows a frame meanwhile. The start is noted together with the rows selected until then, and
 * a mouse loop turns each move into scrolling, a new frame and a new span of rows. Both ends are
 * kept as a row's handle with an offset in it and a place across that includes the scrolling, so
 * the frame stays with its rows as the list scrolls. Rows that leave the span go back to what they
 * were before the press.
 */
#include "listwindow/input/drag_selection.h"

#include <algorithm>
#include <utility>

#include "cells/hit_test.h"
#include "listwindow/input/cell_focus.h"
#include "listwindow/input/list_input.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "platform/drawing/gdi.h"
#include "platform/track/auto_scroll.h"
#include "platform/track/drag_detection.h"
#include "platform/window/mouse_loop.h"

namespace {

// The nearest one beside them.
long ColumnAt(CListLayout& layout, long x) {
    const ShownColumn* nearest = nullptr;
    long distance = 0;
    for (const ColumnArea* area : {&layout.Columns().locked, &layout.Columns().scrolled}) {
        for (const ShownColumn& column : area->columns) {
            // Within a column this is 0, beside it the gap: for one from 100 to 150, x = 130 gives
            // 0 and x = 160 gives 10. Of two equally near the first stays, and locked columns are
            // looked at first.
            const long away = std::max({column.left - x, x - column.Right(), 0L});  // as clicks see it
            if (!nearest || away < distance) nearest = &column, distance = away;
        }
    }
    return nearest ? nearest->index : -1;
}

bool HasColumnBetween(CListLayout& layout, long left, long right) {
    for (const ColumnArea* area : {&layout.Columns().locked, &layout.Columns().scrolled}) {
        const auto meets = [&](const ShownColumn& column) { return column.left <= right && column.Right() >= left; };
        if (std::ranges::any_of(area->columns, meets)) return true;
    }
    return false;
}

// Half a second after the first scroll, then faster and faster.
ULONGLONG PauseAfter(int scrolls, ULONGLONG) {
    // The pause is 512 after the first scroll, 256 after the second, 73 after the seventh and none
    // from the eighth on. The count has to start at 1, as it divides.
    constexpr int FirstPause = 512, FullSpeed = 8;
    return scrolls < FullSpeed ? FirstPause / scrolls : 0;
}

}  // namespace

// Has to be built before the press selects anything, since the selection noted here is the one
// that rows return to.
CDragSelection::CDragSelection(CWindowList& list, const HitInfo& pressed, const MousePress& press)
    : m_list(list), m_press(press.point) {
    CWindowListItems& items = list.Model().items;
    const CWindowListSelection& selection = items.Selection();
    m_isOn = list.Look().settings.selectByDrag && !selection.GetSingleSel() && !press.keys.shift;
    if (!m_isOn) return;
    m_start = CornerAt(press.point);
    if (!pressed.item) {
        // Below the last row the start hangs on the end of the rows: pressed at 130 where they end
        // at 100, its offset is 30.
        m_start.item = 0;
        m_start.offset = press.point.y - list.Layout().Rows(RowBand::Scrolled).Bottom();
    } else if (!items.Locked().IsLocked(*pressed.item)) {
        m_start.item = pressed.item->GetHandle();
        m_start.offset = press.point.y - pressed.row.top;
    }
    // Without Ctrl both lists stay empty, so that no earlier selection is kept. One holds the
    // order for selecting again, the other answers whether a row was selected.
    if (!press.keys.ctrl) return;
    for (const CWindowListItem* item : selection.Items()) m_before.push_back(item->GetHandle());
    m_kept.insert(m_before.begin(), m_before.end());
}

CDragSelection::Corner CDragSelection::CornerAt(POINT point) const {
    const CRowGeometry rows = m_list.Layout().Rows(RowBand::Scrolled);
    Corner corner = {.x = point.x + m_list.Layout().Position().Here().column};
    if (rows.Rows().empty()) return corner;
    // A cursor outside counts as at the nearest edge: in an area from 20 to 220, y = 300 becomes
    // 219. So the row reached is one that is shown, and scrolling brings further ones.
    const long y = std::clamp(point.y, rows.Area().top, rows.Area().bottom - 1);
    if (const RowSpan* row = rows.At(y)) {
        corner.item = row->item->GetHandle();
        corner.offset = y - row->top;
    } else {
        corner.offset = y - rows.Bottom();
    }
    return corner;
}

long CDragSelection::RowOf(const Corner& corner) const {
    CWindowListItems& items = m_list.Model().items;
    const CWindowListItem* item = corner.item ? items.FindItem(corner.item) : nullptr;
    // Without a row, or if it has been removed, the corner counts as one past the last row.
    return item ? items.Rows().RowOf(*item) : items.Rows().Count();
}

POINT CDragSelection::PlaceOf(const Corner& corner) const {
    const CRowGeometry rows = m_list.Layout().Rows(RowBand::Scrolled);
    const CWindowListItem* item = corner.item ? m_list.Model().items.FindItem(corner.item) : nullptr;
    const RowSpan* row = item ? rows.Of(*item) : nullptr;
    long y = rows.Bottom() + corner.offset;
    if (row) {
        y = row->top + corner.offset;
    } else if (item) {
        // A row that is scrolled out of sight has no place, so the frame ends just outside the
        // area, above or below, depending on whether the row comes before the first one shown.
        y = RowOf(corner) < m_list.Layout().Position().Here().row ? rows.Area().top - 1 : rows.Area().bottom + 1;
    }
    return {corner.x - m_list.Layout().Position().Here().column, y};
}

// True means that the press is used up, by a drag or because the window is gone. False leaves it
// to count as a click.
bool CDragSelection::Run() {
    if (!m_isOn) return false;
    const CWindowWatch window(m_list);
    if (!m_start.item && m_kept.empty()) m_list.Model().items.Selection().Clear();  // a press beside the rows
    if (window.IsGone()) return true;
    // The press may have scrolled or changed the list. If another row is now at the pressed point,
    // no drag begins.
    if (CornerAt(m_press).item != m_start.item) return false;
    const auto step = [&](POINT cursor) {
        ScreenToClient(m_list.GetWindow(), &cursor);
        return m_list.Input().HasEndedPress() || !Step(cursor) || window.IsGone();
    };
    CaptureMouseLoop({.window = m_list.GetWindow(), .step = step}, m_list.MouseAndKeys());
    if (!window.IsGone()) ShowFrame({});
    return m_hasMoved;
}

bool CDragSelection::Step(POINT point) {
    // Small moves still belong to a click. Once it has become a drag, coming back to the start
    // doesn't undo that.
    if (!m_hasMoved && track::IsClick(m_press, point)) return true;
    if (!std::exchange(m_hasMoved, true)) m_focusToldLast.emplace(m_list.Model().items.Focus().Changes());

    const CWindowWatch window(m_list);
    const unsigned sides = track::GetSidesBeyond(m_list.GetWindow(), point, m_list.Layout().Areas().rows);
    if (!sides) {
        // Back inside, the pace starts over, so the next time outside begins slowly again.
        m_pace = {};
    } else if (m_pace.Step(m_list.MouseAndKeys().Ticks(), PauseAfter)) {
        ScrollTowards(sides);
        if (window.IsGone()) return false;
    }
    // Worked out after the scrolling, which puts another row under the cursor and moves the start.
    const Corner end = CornerAt(point);
    const POINT from = PlaceOf(m_start), to = PlaceOf(end);
    const RECT frame = {std::min(from.x, to.x), std::min(from.y, to.y), std::max(from.x, to.x), std::max(from.y, to.y)};
    ShowFrame(frame);
    if (m_list.Look().settings.fullRowSelect == ovRectSel) {
        SelectColumns(m_list, ColumnAt(m_list.Layout(), from.x), ColumnAt(m_list.Layout(), to.x));
    }
    const bool isOnRows = HasColumnBetween(m_list.Layout(), frame.left, frame.right);  // rows end with their columns
    // Where the frame meets no column there is no row either, and the whole span is taken back.
    SelectUpTo(isOnRows ? std::optional(RowOf(end)) : std::nullopt);
    return !window.IsGone();
}

void CDragSelection::ScrollTowards(unsigned sides) {
    CListScroller& scroller = m_list.Scroller();
    // Beyond a corner it scrolls both ways in the same step.
    if (sides & track::OutAbove) scroller.Scroll(ovScrollUp, 0);
    if (sides & track::OutBelow) scroller.Scroll(ovScrollDown, 0);
    const long step = m_list.Look().settings.continueColumnScroll ? GetSystemMetrics(SM_CXVSCROLL) : 1;
    if (sides & track::OutLeft) scroller.Scroll(ovScrollHTo, scroller.GetPosition(ovHScroll) - step);
    if (sides & track::OutRight) scroller.Scroll(ovScrollHTo, scroller.GetPosition(ovHScroll) + step);
}

// The press has selected the first row, or turned it around, unless it can't be selected.
void CDragSelection::Begin() {
    CWindowListItems& items = m_list.Model().items;
    const CWindowListItem* first = items.FindItem(m_start.item);
    const bool isAlone = first && items.Selection().GetCount() == 1 && items.Selection().IsSelected(*first);
    const bool selectsBlocks = m_list.Look().settings.fullRowSelect == ovRectSel;
    // If the press has already done what the drag would do to its row, the span begins with that
    // row, which then isn't touched again. Otherwise the earlier selection is put back and no span
    // is set, so that the first row is treated like the others.
    if (m_kept.empty() ? isAlone : !selectsBlocks) {
        m_end = RowOf(m_start);
        return;
    }
    // Where blocks are selected, a press with Ctrl selects its row alone.
    items.Selection().Clear();
    for (const HITEM handle : m_before) {
        if (CWindowListItem* item = items.FindItem(handle)) items.Selection().Select(*item);
    }
}

// Only rows that come into the span or leave it change.
void CDragSelection::SelectUpTo(std::optional<long> row) {
    // The first call must go on even without a row, for it would equal the end that isn't set yet.
    if (m_hasBegun && row == m_end) return;
    CWindowListItems& items = m_list.Model().items;
    const CSelectionChange change(items.Selection());
    // Begin may set the end of the span, which is read as the former one below, so it has to come
    // first.
    if (!std::exchange(m_hasBegun, true)) Begin();
    const long start = RowOf(m_start);
    const auto spans = [start](long at, std::optional<long> end) {
        return end && at >= std::min(start, *end) && at <= std::max(start, *end);
    };
    const std::optional<long> before = std::exchange(m_end, row);
    const long lastRow = items.Rows().Count() - 1;
    // Covers the old and the new span together. From row 3, going back from 6 to 4, it looks at 3
    // to 6 and changes only 5 and 6. An end past the rows is cut: of 10 rows, the last is 9.
    const long last = std::min(std::max({start, row.value_or(start), before.value_or(start)}), lastRow);
    for (long at = std::min({start, row.value_or(start), before.value_or(start)}); at <= last; at++) {
        if (spans(at, before) == spans(at, row)) continue;
        CWindowListItem* item = items.Rows().At(at);
        if (!item || !IsSeen(*item)) continue;  // the drag began at a row that is hidden now
        const bool wasSelected = m_kept.contains(item->GetHandle());
        // In the span a row gets the opposite of its earlier state, outside it that state again.
        // So a drag with Ctrl over a selected row unselects it, and without Ctrl, where none are
        // kept, the span is selected.
        spans(at, row) != wasSelected ? items.Selection().Select(*item) : items.Selection().Unselect(*item);
    }
    // Below the rows the focus goes to the last one.
    CWindowListItem* reached = row ? items.Rows().At(std::min(*row, lastRow)) : nullptr;
    if (reached && reached->IsSelectable()) items.Focus().SetItem(reached);
}

void CDragSelection::ShowFrame(const RECT& frame) {
    // The old frame is repainted along with the new one, or its lines would stay. An empty frame
    // at the end therefore just removes it.
    RECT changed;
    UnionRect(&changed, &frame, &m_list.Look().dragFrame);
    m_list.Look().dragFrame = frame;
    InvalidateRect(m_list.GetWindow(), &changed, FALSE);
}
