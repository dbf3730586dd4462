#include "listwindow/scroll_bars.h"

#include <utility>

#include "listwindow/window_look.h"
#include "platform/drawing/gdi.h"
#include "platform/track/auto_scroll.h"

namespace {

constexpr UINT_PTR SizeBoxIdentifier = 0x8002;

// Each step of scrolling comes by here: a bar that stands already isn't placed again.
void Place(HWND window, const RECT& rect, bool show) {
    if (IsRectEmpty(&rect)) show = false;
    RECT before = {};
    GetWindowRect(window, &before);
    MapWindowPoints(nullptr, GetParent(window), reinterpret_cast<POINT*>(&before), 2);
    const bool wasShown = GetWindowLongPtrW(window, GWL_STYLE) & WS_VISIBLE;
    if (show == wasShown && EqualRect(&before, &rect)) return;
    SetWindowPos(window, nullptr, rect.left, rect.top, Width(rect), Height(rect),
                 SWP_NOZORDER | SWP_NOACTIVATE | (show ? SWP_SHOWWINDOW : SWP_HIDEWINDOW));
}

}  // namespace

CListScrollBars::CListScrollBars(CWindowLook& look) : m_captions(&look.captions) {
    for (OVSCROLLBAR::CWindowScrollBar* bar : All()) {
        OVSCROLLBAR::ScrollBarModel& model = bar->Change();
        model.backgroundOf = [&look](int part) { return look.BackgroundOf(static_cast<BackgroundPartEnum>(part)); };
        model.captionMaker = &m_captions;
    }
}

bool CListScrollBars::Create(HWND parent) {
    return m_horizontal.Create(parent, track::HorizontalBarIdentifier) &&
           m_vertical.Create(parent, track::VerticalBarIdentifier) && m_sizeBox.Create(parent, SizeBoxIdentifier);
}

void CListScrollBars::Show(CListLayout& layout) {
    const BarState vertical = layout.Bar(ovVScroll), horizontal = layout.Bar(ovHScroll);
    ShowState(m_vertical, vertical);
    ShowState(m_horizontal, horizontal);
    const ListAreas& areas = layout.Areas();
    Place(m_vertical.GetWindow(), areas.verticalBar, vertical.isShown);
    Place(m_horizontal.GetWindow(), areas.horizontalBar, horizontal.isShown);
    Place(m_sizeBox.GetWindow(), areas.sizeBox, vertical.isShown);
}

void CListScrollBars::Draw(HDC dc, CListLayout& layout) {
    const ListAreas& areas = layout.Areas();
    const auto draw = [dc](OVSCROLLBAR::CWindowScrollBar& bar, const RECT& place) {
        if (IsRectEmpty(&place)) return;
        const RECT area = std::exchange(bar.Change().area, {0, 0, Width(place), Height(place)});
        bar.DrawTo(dc, place);
        bar.Change().area = area;
    };
    const BarState vertical = layout.Bar(ovVScroll), horizontal = layout.Bar(ovHScroll);
    ShowState(m_vertical, vertical);
    ShowState(m_horizontal, horizontal);
    if (vertical.isShown) draw(m_vertical, areas.verticalBar);
    if (horizontal.isShown) draw(m_horizontal, areas.horizontalBar);
    draw(m_sizeBox, areas.sizeBox);
}

// A bar that shows the same already isn't painted again.
void CListScrollBars::ShowState(OVSCROLLBAR::CWindowScrollBar& bar, const BarState& state) {
    const OVSCROLLBAR::CScrollRange& shown = bar.Model().range;
    if (bar.Model().isEnabled != state.isEnabled) bar.SetEnabled(state.isEnabled);
    if (shown.Minimum() != 0 || shown.Maximum() != state.last || shown.Page() != state.page) {
        OVSCROLLBAR::CScrollRange& range = bar.Change().range;
        range.SetRange(0, state.last);
        range.SetPage(state.page);
    }
    bar.SetPos(state.position);
}

std::optional<ScrollBarEnum> CListScrollBars::Find(HWND bar) const {
    if (bar == m_vertical.GetWindow()) return ovVScroll;
    return bar == m_horizontal.GetWindow() ? std::optional(ovHScroll) : std::nullopt;
}

long CListScrollBars::GetTrackPosition(ScrollBarEnum bar) const {
    const OVSCROLLBAR::ScrollBarModel& model = (bar == ovHScroll ? m_horizontal : m_vertical).Model();
    return model.press.trackingPosition.value_or(model.range.Position());
}
