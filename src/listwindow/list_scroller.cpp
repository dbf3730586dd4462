/*
 * Turns requests to scroll into functions that change a CScrollPosition. Move applies them to the
 * layout, shifts or invalidates the pixels and tells the host of each step; Leave comes before it
 * where an open editor may object. Notifications may scroll again or close the window, so a
 * CWindowWatch and the counter m_moves are checked after them. Items that were opened wait in
 * m_opened until ShowOpened brings their children into view, which reading a position, using a bar
 * or showing an item does first.
 */
#include "listwindow/list_scroller.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "cells/row_parts.h"
#include "chartpane/chart_room.h"
#include "listwindow/list_notifications.h"
#include "listwindow/window_look.h"
#include "model/columns.h"
#include "model/items.h"
#include "platform/drawing/gdi.h"
#include "platform/refresh.h"
#include "platform/window/window.h"

namespace {

constexpr int RowsPerNotch = 3, PixelsPerNotch = 16;
constexpr int MostRestlessPaints = 4;

}  // namespace

CListScroller::CListScroller(const CUnkWindowImpl& window, IChartRoom& chart, CWindowLook& look, CListLayout& layout,
                             CLockRefresh& refresh, IListNotifications& notifications)
    : m_window(window),
      m_chart(chart),
      m_look(look),
      m_layout(layout),
      m_refresh(refresh),
      m_notifications(notifications),
      m_bars(look) {}

void CListScroller::ShowBars() {
    const CWindowWatch window(m_window);
    ShowRanges();
    if (!window.IsGone() && m_window.GetWindow()) TellPlace(m_layout.Position().Here());
}

void CListScroller::ShowRanges() {
    if (!m_window.GetWindow()) return;
    m_bars.Show(m_layout);
    const CWindowWatch window(m_window);
    for (const ScrollBarEnum bar : {ovVScroll, ovHScroll}) {
        const long range = m_layout.Bar(bar).maxPosition;
        // The new range is stored before the host is told, so a handler that leads back here
        // doesn't hear of it twice.
        if (std::exchange(m_ranges[bar], range) == range) continue;
        m_notifications.OnOversizeChanged(bar, range);
        if (window.IsGone()) return;
    }
}

void CListScroller::TellPlace(const ScrollPlace& place) {
    const CWindowWatch window(m_window);
    for (const ScrollBarEnum bar : {ovVScroll, ovHScroll}) {
        // The last told position stays as it was, so the difference is still told once the rows
        // are let go.
        if (bar == ovVScroll && areRowsHeld) continue;
        const long position = bar == ovHScroll ? place.column : place.row;
        if (std::exchange(m_positions[bar], position) == position) continue;
        const unsigned moves = m_moves;
        m_notifications.OnOffsetChanged(bar, position);
        if (window.IsGone() || m_moves != moves) return;  // the host has scrolled on, and heard of that
    }
}

// Not away from an editor whose value is refused: the user has to stay there.
void CListScroller::Leave(const Moving& change, int times) {
    if (m_look.editing->IsOpen()) {
        const ScrollPlace here = m_layout.Position().Here();
        // A trial: the change is applied and taken back, just to learn whether anything would
        // move. The editor is left in peace when the list is already at its end. One step is
        // enough, as Move also stops at the first step without effect.
        m_layout.Scroll(change);
        const bool moves = m_layout.Position().Here() != here;
        m_layout.Scroll([&](CScrollPosition& position) { position.MoveTo(here); });
        const CWindowWatch window(m_window);
        if (moves && (!m_look.editing->Interrupt() || window.IsGone())) return;
    }
    Move(change, times);
}

void CListScroller::Move(const Moving& change, int times) {
    // A handler may scroll the list during four paints in a row. In the fifth its moves are
    // ignored, so m_hasMoved stays false and the count begins again at 0.
    if (m_isPainting && m_restlessPaints >= MostRestlessPaints) return;
    const CRowGeometry rowsBefore = m_layout.Rows(RowBand::Scrolled);
    std::vector<ScrollPlace> places = {m_layout.Position().Here()};
    for (int i = 0; i < times; i++) {
        m_layout.Scroll(change);
        const ScrollPlace now = m_layout.Position().Here();
        // At the end of the range the remaining steps are dropped: three lines down with one row
        // left give a single step, and the host hears of one.
        if (now == places.back()) break;
        places.push_back(now);
    }
    if (places.size() == 1) return;
    const unsigned moves = ++m_moves;
    m_hasMoved = true;

    if (m_refresh.IsRefreshLocked() || !m_window.GetWindow()) {
        const CRefreshScope refresh(m_refresh);
    } else if (std::exchange(m_waitsForPaint, true) || places.front().column != places.back().column ||
               m_look.picture.GetPicture() || m_layout.HasLifted() || !MovePixels(rowsBefore)) {
        InvalidateRect(m_window.GetWindow(), nullptr, FALSE);
        m_chart.Invalidate();
    }
    const CWindowWatch window(m_window);
    ShowRanges();
    if (!window.IsGone()) m_look.editing->OnLayout();
    // From row 5 three lines down the host hears 6, 7 and 8, unless a handler scrolls meanwhile:
    // that newer move has told its own places.
    for (size_t i = 1; i < places.size() && !window.IsGone() && m_moves == moves; i++) TellPlace(places[i]);
}

// False when no row stayed in view.
bool CListScroller::MovePixels(const CRowGeometry& before) {
    const CRowGeometry now = m_layout.Rows(RowBand::Scrolled);
    if (before.Rows().empty() || now.Rows().empty()) return false;
    // A row seen both before and after gives the distance. Scrolling down, with rows of 20 pixels,
    // the row now first at 40 stood at 80 before: 40 - 80 = -40. Scrolling up, the row that was
    // first is looked for among those in view now, and the distance is positive.
    const RowSpan* down = before.Of(*now.Rows().front().item);
    const RowSpan* up = now.Of(*before.Rows().front().item);
    if (!down && !up) return false;
    const long distance = down ? now.Rows().front().top - down->top : up->top - before.Rows().front().top;
    m_chart.RowsScrolled();
    m_chart.Prepare();
    ScrollWindowEx(m_window.GetWindow(), 0, distance, &now.Area(), &now.Area(), nullptr, nullptr, SW_INVALIDATE);
    m_chart.Show();
    constexpr long PatternLength = 8;
    // The dots moved along with the pixels, so new lines have to continue their pattern. The sign
    // is kept: after -20 the shift is -4, and another -20 makes -24, which is 0 again.
    m_patternShift = static_cast<int>((m_patternShift + distance) % PatternLength);
    return true;
}

void CListScroller::OnScrollBar(ScrollBarEnum bar, WORD code) {
    const int onRelease = bar == ovHScroll ? ovHScrollOnThumbRelease : ovVScrollOnThumbRelease;
    // The release still comes, as SB_THUMBPOSITION, and scrolls then.
    if (code == SB_THUMBTRACK && (m_look.settings.scrollBars & onRelease)) return;
    const CWindowWatch window(m_window);
    ScrollBy(bar, code, m_bars.GetTrackPosition(bar));
    // Paints at once, since paint messages wait until the queue is empty and the rows would lag
    // behind the thumb.
    if (!window.IsGone()) UpdateWindow(m_window.GetWindow());
}

void CListScroller::ScrollBy(ScrollBarEnum bar, WORD code, long to, int times) {
    ShowOpened();
    const auto scroll = [&](CScrollPosition& position) {
        bar == ovHScroll ? ScrollColumns(position, code, to) : ScrollRows(position, code, to);
    };
    Leave(scroll, times);
}

void CListScroller::ScrollRows(CScrollPosition& position, WORD code, long to) {
    const long top = position.Here().row;
    // Codes without a case, such as SB_ENDSCROLL, change nothing, and Move returns when it sees
    // that the place is the same.
    switch (code) {
        case SB_LINEUP:
        case SB_LINEDOWN:
            return position.StepRows(code == SB_LINEDOWN);
        case SB_PAGEUP:
            return position.SetTopRow(top - position.CountFittingRows());
        case SB_PAGEDOWN:
            return position.SetTopRow(top + position.CountFittingRows());
        case SB_THUMBPOSITION:
        case SB_THUMBTRACK:
            return position.SetTopRow(to);
    }
}

void CListScroller::ScrollColumns(CScrollPosition& position, WORD code, long to) {
    const BarState bar = position.ColumnBar();
    switch (code) {
        case SB_LINELEFT:
            return position.SetColumn(bar.position - 1);
        case SB_LINERIGHT:
            return position.SetColumn(bar.position + 1);
        case SB_PAGELEFT:
            return position.SetColumn(bar.position - bar.page);
        case SB_PAGERIGHT:
            return position.SetColumn(bar.position + bar.page);
        case SB_THUMBPOSITION:
        case SB_THUMBTRACK:
            return position.SetColumn(to);
    }
}

void CListScroller::OnWheel(int delta, bool sideways) {
    // Fine wheels send parts of a notch, which are added up. With a WHEEL_DELTA of 120, a turn of
    // 80 gives no notch and leaves 80; the next makes 160, one notch, and leaves 40.
    m_wheel += delta;
    const int notches = m_wheel / WHEEL_DELTA;
    m_wheel %= WHEEL_DELTA;
    const bool forward = notches < 0;
    const CWindowWatch window(m_window);
    if (!sideways && m_layout.Bar(ovVScroll).isShown) {
        ScrollBy(ovVScroll, forward ? SB_LINEDOWN : SB_LINEUP, 0, std::abs(notches) * RowsPerNotch);
    } else if (sideways && m_layout.Bar(ovHScroll).isShown) {
        const long step = m_look.settings.continueColumnScroll ? PixelsPerNotch : 1;
        Leave([&](CScrollPosition& position) { position.SetColumn(position.Here().column + (forward ? step : -step)); },
              std::abs(notches));
    }
    if (!window.IsGone()) UpdateWindow(m_window.GetWindow());
}

long CListScroller::GetPosition(ScrollBarEnum bar) {
    // Before there is a window the host gets back what it has set, not yet limited to what the
    // list can scroll.
    if (m_awaited[bar]) return *m_awaited[bar];
    ShowOpened();
    const ScrollPlace here = m_layout.Position().Here();
    return bar == ovHScroll ? here.column : here.row;
}

void CListScroller::SetPosition(ScrollBarEnum bar, long position) {
    if (m_window.GetWindow()) return ScrollBy(bar, SB_THUMBPOSITION, position);
    m_awaited[bar] = std::max(position, 0L);
}

void CListScroller::WindowOpened() {
    const CWindowWatch window(m_window);
    for (const ScrollBarEnum bar : {ovHScroll, ovVScroll}) {
        // Taken out before it is used, or GetPosition would go on returning it instead of the real
        // place.
        const std::optional<long> position = std::exchange(m_awaited[bar], std::nullopt);
        if (position && !window.IsGone()) SetPosition(bar, *position);
    }
}

void CListScroller::SetPlace(const ScrollPlace& place) {
    // Otherwise the next ShowOpened could scroll away from the place that was asked for. MoveTo
    // keeps the opened items.
    m_opened.clear();
    Move([&](CScrollPosition& position) { position.MoveTo(place); });
}

void CListScroller::MoveTo(const ScrollPlace& place) {
    Move([&](CScrollPosition& position) { position.MoveTo(place); });
}

void CListScroller::Scroll(ScrollEnum direction, long to) {
    // Relies on the order of the enumeration: values from ovScrollLeft on are horizontal.
    const ScrollBarEnum bar = direction >= ovScrollLeft ? ovHScroll : ovVScroll;
    if (!m_layout.Bar(bar).isShown) return;
    if (direction == ovScrollVTo || direction == ovScrollHTo) return SetPosition(bar, to);
    // The codes of lines are the same for both.
    ScrollBy(bar, direction == ovScrollDown || direction == ovScrollRight ? SB_LINEDOWN : SB_LINEUP);
}

void CListScroller::ShowItem(CWindowListItem& item) {
    CWindowListItems& items = m_look.Items();
    // From here on the item is known by its handle only. ShowOpened and Expand may run handlers of
    // the host that remove it or its parents, so each is looked up again before use.
    const HITEM handle = item.GetHandle();
    ShowOpened();
    const CWindowListItem* still = items.FindItem(handle);
    std::vector<HITEM> closed;
    for (auto* parent = still ? items.GetParent(*still) : nullptr; parent; parent = items.GetParent(*parent)) {
        if (!parent->IsExpanded()) closed.push_back(parent->GetHandle());
    }
    if (!closed.empty()) {
        // It is the item that shall be seen, not all of its siblings.
        const CRefreshScope refresh(m_refresh, Refresh::Rows);
        for (const HITEM next : closed) {
            CWindowListItem* parent = items.FindItem(next);
            if (!parent || (!parent->IsExpanded() && !items.Expand(*parent, true))) return;
        }
    }
    const CWindowListItem* found = items.FindItem(handle);
    if (found) Leave([&](CScrollPosition& position) { position.ShowRow(items.Rows().RowOf(*found)); });
}

void CListScroller::ShowColumn(const CWindowListColumnInfo& column) { Leave(ToColumn(column)); }

CListScroller::Moving CListScroller::ToColumn(const CWindowListColumnInfo& column) {
    const CWindowListColumnInfo& shown = FindShownColumn(m_look, column);
    CWindowListItem* focus = m_look.Items().Focus().GetItem();
    CWindowListCell* cell = focus ? focus->GetCell(column.GetIndex()) : nullptr;
    const RECT part = cell ? CRowParts(m_look, *focus).RectInHost(*cell) : RECT();
    // The rectangle is copied because it is local to this method; it is empty when no item has the
    // focus or the item has no such cell.
    return [&, part](CScrollPosition& position) { position.ShowColumn(shown, m_layout.Columns(), part); };
}

void CListScroller::KeepInView(CWindowListCell& cell) {
    const long row = m_look.Items().Rows().RowOf(cell.GetItem());
    // Move and not Leave, which would interrupt the very editor that is to stay in view.
    Move([&](CScrollPosition& position) { position.ShowRow(row); });
    if (const CWindowListColumnInfo* column = cell.GetSplitRoot().GetColumn()) Move(ToColumn(*column));
}

void CListScroller::ShowChildren(const CWindowListItem& item) {
    if (item.IsExpanded() && !m_refresh.IsRefreshLocked() && m_window.GetWindow()) m_opened.push_back(item.GetHandle());
}

// Of several that are in view, those of the item that was opened last.
void CListScroller::ShowOpened() {
    // Emptied first: the Move below tells the host, and a handler that asks for the position gets
    // here again.
    const std::vector<HITEM> opened = std::exchange(m_opened, {});
    if (opened.empty() || !m_window.GetWindow()) return;
    const CRowGeometry inView = m_layout.Rows(RowBand::Scrolled);
    const auto isInView = [&](HITEM handle) {
        const CWindowListItem* item = m_look.Items().FindItem(handle);
        return item && item->IsExpanded() && inView.Of(*item);
    };
    const auto found = std::find_if(opened.rbegin(), opened.rend(), isInView);
    const CWindowListItem* item = found == opened.rend() ? nullptr : m_look.Items().FindItem(*found);
    const CWindowListItem* last = item ? GetLastVisibleDescendant(*item) : nullptr;
    if (!last) return;
    CRowOrder& rows = m_look.Items().Rows();
    const long row = rows.RowOf(*item);
    // Children may need more room than there is. With the item at row 10, its last descendant at
    // row 40 and room for 20 rows, showing row 40 puts row 21 on top. That is beyond 10, so row 10
    // becomes the top and the rows down to 29 are seen.
    Move([&](CScrollPosition& position) {
        position.ShowRow(rows.RowOf(*last));
        if (position.Here().row > row) position.SetTopRow(row);
    });
}

void CListScroller::ShowFromTop(bool andFocus) {
    m_opened.clear();
    if (!andFocus && m_layout.StayAtTop()) return;
    Move([&](CScrollPosition& position) {
        // Both steps run within one change, so the host hears only of the final place and not of
        // row 0 in between.
        position.SetTopRow(0);
        const CWindowListItem* focus = andFocus ? m_look.FocusItem() : nullptr;
        if (focus) position.ShowRow(m_look.Items().Rows().RowOf(*focus));
    });
}
