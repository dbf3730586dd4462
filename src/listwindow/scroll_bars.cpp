#include "listwindow/scroll_bars.h"

#include "listwindow/window_look.h"
#include "platform/track/auto_scroll.h"

namespace {

constexpr UINT_PTR SizeBoxIdentifier = 0x8002;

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
    ShowRange(m_vertical, vertical);
    ShowRange(m_horizontal, horizontal);
    const ListAreas& areas = layout.Areas();
    PlaceBar(m_vertical, areas.verticalBar, vertical.isShown);
    PlaceBar(m_horizontal, areas.horizontalBar, horizontal.isShown);
    PlaceBar(m_sizeBox, areas.sizeBox, vertical.isShown);
}

std::optional<ScrollBarEnum> CListScrollBars::Find(HWND bar) const {
    if (bar == m_vertical.GetWindow()) return ovVScroll;
    return bar == m_horizontal.GetWindow() ? std::optional(ovHScroll) : std::nullopt;
}

long CListScrollBars::GetTrackPosition(ScrollBarEnum bar) const {
    const OVSCROLLBAR::ScrollBarModel& model = (bar == ovHScroll ? m_horizontal : m_vertical).Model();
    return model.press.trackingPosition.value_or(model.range.Position());
}
