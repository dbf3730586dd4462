/*
 * Moves the first visible date of the time axis by whole units and turns that date back into a
 * thumb position. Arrows, pages and the wheel go through ScrollBy, while a pulled thumb is
 * measured from where its drag began. While m_drag is set the bar's range is left alone;
 * SB_ENDSCROLL clears it and brings the bar up to date.
 */
#include "chartpane/chart_scroller.h"

#include <algorithm>
#include <utility>

#include "chartpane/chart_host.h"
#include "chartpane/chart_settings.h"
#include "chartpane/time_axis.h"
#include "platform/drawing/gdi.h"
#include "platform/track/auto_scroll.h"
#include "timescale/labels/date_caption.h"

CChartScroller::CChartScroller(IChartHost& host, CTimeAxis& time, const ChartSettings& settings)
    : m_host(host),
      m_time(time),
      m_settings(settings),
      m_captions(&host.Look().CaptionHost()),
      m_bar(OVSCROLLBAR::Kind::Horizontal, host.Input()) {
    OVSCROLLBAR::ScrollBarModel& model = m_bar.Change();
    model.backColour = settings.backColor;
    model.foreColour = settings.foreColor;
    model.backgroundOf = [&host](int part) { return host.Look().BackgroundOf(static_cast<BackgroundPartEnum>(part)); };
    // The bar holds a pointer to m_captions, which is declared before m_bar so that it outlives
    // it.
    model.captionMaker = &m_captions;
}

bool CChartScroller::Create(HWND chart) { return m_bar.Create(chart, track::HorizontalBarIdentifier); }

// Time has no end: without a range the thumb rests in the middle, and can be pulled by a page either way.
OVSCROLLBAR::BarState CChartScroller::State() {
    const long page = std::max(m_time.CountVisibleUnits(), 1L);
    const CScrollDates::Dates range = m_time.ScrollDates().In(m_time.scale.shown);
    if (!range.AreBoth()) return {.isShown = true, .last = 3 * page - 1, .page = page, .position = page};

    const DATE first = m_time.scale.GetFirstVisibleDate();
    // Counts to a second before the end, so that a unit beginning just there is left out. Ten days
    // with a page of four give a last of 9, and the thumb can go from 0 to 6.
    const long count = m_time.CountUnits(range.start, AddUnits(range.end, ovSecond, -1));
    const long before = first > range.start ? m_time.CountUnits(range.start, first) - 1 : 0;
    return {
        .isShown = true, .isEnabled = count > page, .last = std::max(count - 1, 0L), .page = page, .position = before};
}

void CChartScroller::ShowState() {
    if (m_bar.Model().elements != m_host.Look().Elements()) m_bar.Change().elements = m_host.Look().Elements();
    if (!m_drag) ShowRange(m_bar, State());
}

void CChartScroller::Show(const RECT& place) {
    const bool isShown = !IsRectEmpty(&place);
    if (isShown) ShowState();
    PlaceBar(m_bar, place, isShown);
}

void CChartScroller::OnScrollBar(WORD code) {
    const long page = std::max(m_time.CountVisibleUnits(), 1L);
    switch (code) {
        case SB_LINELEFT:
            return ScrollBy(-1);
        case SB_LINERIGHT:
            return ScrollBy(1);
        case SB_PAGELEFT:
            return ScrollBy(-page);
        case SB_PAGERIGHT:
            return ScrollBy(page);
        case SB_THUMBTRACK:
        case SB_THUMBPOSITION:
            return FollowThumb();
        case SB_ENDSCROLL:
            // m_drag must be empty before ShowState, which would otherwise skip the range. Without
            // a range this also puts the thumb back in the middle.
            if (const auto drag = std::exchange(m_drag, {})) m_bar.Change().toolTip = drag->toolTip;
            return ShowState();
    }
}

void CChartScroller::FollowThumb() {
    const OVSCROLLBAR::ScrollBarModel& model = m_bar.Model();
    if (!m_drag) m_drag = {m_time.scale.GetFirstVisibleDate(), model.range.Position(), model.toolTip};
    const long position = model.press.trackingPosition.value_or(model.range.Position());
    // Counted from the start of the drag, not from the last message: taken at 10 and pulled to 14,
    // the thumb shows four units after the kept date, and back at 10 that date again.
    m_time.SetFirstVisibleDate(m_time.scale.StepUnits(m_drag->date, position - m_drag->position));
    const DATE date = m_time.scale.GetFirstVisibleDate();
    if (m_drag->toolTip.empty()) m_bar.Change().toolTip = FillDateTags(m_settings.toolTip, date, m_time.scale.calendar);
    m_bar.SetPos(position);
}

bool CChartScroller::OnWheel(int delta) {
    if (!m_settings.hasScrollBar) return false;
    m_wheel += delta;
    const int notches = m_wheel / WHEEL_DELTA;
    // Two turns of 60 make one notch: the first scrolls nothing and leaves 60, the second reaches
    // 120 and scrolls one unit back.
    m_wheel %= WHEEL_DELTA;
    ScrollBy(-notches);
    return true;
}

void CChartScroller::ScrollBy(long units) {
    if (units) m_time.SetFirstVisibleDate(m_time.scale.StepUnits(m_time.scale.GetFirstVisibleDate(), units));
}
