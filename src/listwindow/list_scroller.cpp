#include "listwindow/list_scroller.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "listwindow/list_notifications.h"
#include "listwindow/window_look.h"
#include "model/items.h"
#include "platform/drawing/gdi.h"
#include "platform/refresh.h"
#include "platform/window/window.h"

namespace {

constexpr int RowsPerNotch = 3, PixelsPerNotch = 16;

}  // namespace

CListScroller::CListScroller(const CUnkWindowImpl& window, CWindowLook& look, CListLayout& layout,
                             CLockRefresh& refresh, IListNotifications& notifications)
    : m_window(window),
      m_look(look),
      m_layout(layout),
      m_refresh(refresh),
      m_notifications(notifications),
      m_bars(look) {}

void CListScroller::ShowBars() {
    if (!m_window.GetWindow()) return;
    m_bars.Show(m_layout);
    const long ranges[] = {m_layout.VerticalBar().maxPosition, m_layout.HorizontalBar().maxPosition};
    const CWindowWatch window(m_window);
    for (const bool horizontal : {false, true}) {
        if (std::exchange(m_ranges[horizontal], ranges[horizontal]) == ranges[horizontal]) continue;
        m_notifications.OnOversizeChanged(horizontal, ranges[horizontal]);
        if (window.IsGone()) return;
    }
}

void CListScroller::Move(const std::function<void()>& change, int times) {
    const CRowGeometry rowsBefore = m_layout.Rows(RowBand::Scrolled);
    std::vector<ScrollPlace> places = {m_layout.Here()};
    for (int i = 0; i < times; i++) {
        change();
        if (m_layout.Here() == places.back()) break;
        places.push_back(m_layout.Here());
    }
    if (places.size() == 1) return;

    if (m_refresh.IsRefreshLocked() || !m_window.GetWindow()) {
        const CRefreshScope refresh(m_refresh);
    } else if (places.front().column != places.back().column || m_look.picture.GetPicture() ||
               !MovePixels(rowsBefore)) {
        InvalidateRect(m_window.GetWindow(), nullptr, FALSE);
    }
    const CWindowWatch window(m_window);
    ShowBars();
    for (size_t i = 1; i < places.size(); i++) {
        const ScrollPlace &before = places[i - 1], &now = places[i];
        if (now.row != before.row && !window.IsGone()) m_notifications.OnOffsetChanged(false, now.row);
        if (now.column != before.column && !window.IsGone()) m_notifications.OnOffsetChanged(true, now.column);
    }
}

// False when no row stayed in view.
bool CListScroller::MovePixels(const CRowGeometry& before) {
    const CRowGeometry now = m_layout.Rows(RowBand::Scrolled);
    if (before.Rows().empty() || now.Rows().empty()) return false;
    const RowSpan* down = before.Of(*now.Rows().front().item);
    const RowSpan* up = now.Of(*before.Rows().front().item);
    if (!down && !up) return false;
    const long distance = down ? now.Rows().front().top - down->top : up->top - before.Rows().front().top;
    ScrollWindowEx(m_window.GetWindow(), 0, distance, &now.Area(), &now.Area(), nullptr, nullptr, SW_INVALIDATE);
    constexpr long PatternLength = 8;
    m_patternShift = static_cast<int>((m_patternShift + distance) % PatternLength);
    return true;
}

void CListScroller::OnScrollBar(bool horizontal, WORD code) {
    const int onRelease = horizontal ? ovHScrollOnThumbRelease : ovVScrollOnThumbRelease;
    if (code == SB_THUMBTRACK && (m_look.settings.scrollBars & onRelease)) return;
    const long to = m_bars.GetTrackPosition(horizontal);
    const CWindowWatch window(m_window);
    horizontal ? ScrollColumns(code, to) : ScrollRows(code, to);
    if (!window.IsGone()) UpdateWindow(m_window.GetWindow());
}

void CListScroller::ScrollRows(WORD code, long to, int times) {
    const auto scroll = [&] {
        const long top = m_layout.TopRow();
        switch (code) {
            case SB_LINEUP:
            case SB_LINEDOWN:
                if (m_look.settings.scrollBySingleLine) return m_layout.StepRows(code == SB_LINEDOWN);
                return m_layout.SetTopRow(code == SB_LINEDOWN ? top + 1 : top - 1);
            case SB_PAGEUP:
                return m_layout.SetTopRow(top - m_layout.CountFittingRows());
            case SB_PAGEDOWN:
                return m_layout.SetTopRow(top + m_layout.CountFittingRows());
            case SB_THUMBPOSITION:
            case SB_THUMBTRACK:
                return m_layout.SetTopRow(to);
        }
    };
    Move(scroll, times);
}

void CListScroller::ScrollColumns(WORD code, long to) {
    Move([&] {
        const long position = m_layout.ColumnPosition(), page = m_layout.HorizontalBar().page;
        switch (code) {
            case SB_LINELEFT:
                return m_layout.SetColumnPosition(position - 1);
            case SB_LINERIGHT:
                return m_layout.SetColumnPosition(position + 1);
            case SB_PAGELEFT:
                return m_layout.SetColumnPosition(position - page);
            case SB_PAGERIGHT:
                return m_layout.SetColumnPosition(position + page);
            case SB_THUMBPOSITION:
            case SB_THUMBTRACK:
                return m_layout.SetColumnPosition(to);
        }
    });
}

void CListScroller::OnWheel(int delta, bool sideways) {
    m_wheel += delta;
    const int notches = m_wheel / WHEEL_DELTA;
    m_wheel %= WHEEL_DELTA;
    const bool forward = notches < 0;
    const CWindowWatch window(m_window);
    if (!sideways && m_layout.VerticalBar().isShown) {
        ScrollRows(forward ? SB_LINEDOWN : SB_LINEUP, 0, std::abs(notches) * RowsPerNotch);
    } else if (sideways && m_layout.HorizontalBar().isShown) {
        const long step = m_look.settings.continueColumnScroll ? PixelsPerNotch : 1;
        Move([&] { m_layout.SetColumnPosition(m_layout.ColumnPosition() + (forward ? step : -step)); },
             std::abs(notches));
    }
    if (!window.IsGone()) UpdateWindow(m_window.GetWindow());
}

long CListScroller::GetPosition(bool horizontal) { return horizontal ? m_layout.ColumnPosition() : m_layout.TopRow(); }

void CListScroller::SetPosition(bool horizontal, long position) {
    horizontal ? ScrollColumns(SB_THUMBPOSITION, position) : ScrollRows(SB_THUMBPOSITION, position);
}

void CListScroller::Scroll(ScrollEnum direction, long to) {
    const bool horizontal = direction >= ovScrollLeft;
    if (!(horizontal ? m_layout.HorizontalBar() : m_layout.VerticalBar()).isShown) return;
    if (direction == ovScrollVTo || direction == ovScrollHTo) return SetPosition(horizontal, to);
    const bool forward = direction == ovScrollDown || direction == ovScrollRight;
    horizontal ? ScrollColumns(forward ? SB_LINERIGHT : SB_LINELEFT, 0)
               : ScrollRows(forward ? SB_LINEDOWN : SB_LINEUP, 0);
}

void CListScroller::ShowItem(CWindowListItem& item) {
    CWindowListItems& items = m_look.Items();
    const HITEM handle = item.GetHandle();
    std::vector<HITEM> closed;
    for (auto* parent = items.GetParent(item); parent; parent = items.GetParent(*parent)) {
        if (!parent->IsExpanded()) closed.push_back(parent->GetHandle());
    }
    if (!closed.empty()) {
        const CRefreshScope refresh(m_refresh, 1);  // it is the item that shall be seen, not all of its siblings
        for (const HITEM next : closed) {
            CWindowListItem* parent = items.FindItem(next);
            if (!parent || (!parent->IsExpanded() && !items.Expand(*parent, true))) return;
        }
    }
    const CWindowListItem* found = items.FindItem(handle);
    if (found) Move([&] { m_layout.ShowRow(items.Rows().RowOf(*found)); });
}

void CListScroller::ShowColumn(const CWindowListColumnInfo& column) {
    Move([&] { m_layout.ShowColumn(column); });
}

void CListScroller::ShowChildren(const CWindowListItem& item) {
    if (!item.IsExpanded() || m_refresh.IsRefreshLocked() || !m_window.GetWindow()) return;
    const CWindowListItem* last = GetLastVisibleDescendant(item);
    CRowOrder& rows = m_look.Items().Rows();
    const long row = rows.RowOf(item);
    if (!last || !m_layout.Rows(RowBand::Scrolled).Of(item)) return;
    Move([&] {
        m_layout.ShowRow(rows.RowOf(*last));
        if (m_layout.TopRow() > row) m_layout.SetTopRow(row);
    });
}

void CListScroller::ShowFromTop(bool andFocus) {
    Move([&] {
        m_layout.SetTopRow(0);
        const CWindowListItem* focus = andFocus ? m_look.FocusItem() : nullptr;
        if (focus) m_layout.ShowRow(m_look.Items().Rows().RowOf(*focus));
    });
}
