/*
 * Passes what the chart reports on to the event source, mostly one call to one event with the same
 * arguments. Two things are more than that: rectangles travel as position and size instead of
 * edges, and the bounds of the histogram are reported only when they differ from the last ones.
 * Where an argument is a reference, the answer of the event goes back to the chart through it.
 */
#include "control/chart_events.h"

#include <algorithm>

bool CChartEvents::BeforeDrawPart(DrawPartEnum part, HDC dc, RECT& rect) {
    bool cancel = false;
    long x = rect.left, y = rect.top, width = rect.right - x, height = rect.bottom - y;
    m_events.Raise(event::BeforeDrawPart, part, HandleToLong(dc), x, y, width, height, cancel);
    // Built from the values as the event leaves them, so a new x moves the right edge too: x = 30
    // with a width of 100 ends at 130. A negative width or height counts as 0, so the rectangle is
    // never reversed.
    rect = {x, y, x + std::max(width, 0L), y + std::max(height, 0L)};
    return cancel;
}

void CChartEvents::AfterDrawPart(DrawPartEnum part, HDC dc, const RECT& rect) {
    m_events.Raise(event::AfterDrawPart, part, HandleToLong(dc), rect.left, rect.top, rect.right - rect.left,
                   rect.bottom - rect.top);
}

void CChartEvents::OnDateChange() { m_events.Raise(event::DateChange); }

void CChartEvents::OnDateTimeChanged(DATE date) { m_events.Raise(event::DateTimeChanged, date); }

void CChartEvents::OnInsideZoom(DATE date) { m_events.Raise(event::InsideZoom, date); }

void CChartEvents::OnOverviewZoom() { m_events.Raise(event::OverviewZoom); }

void CChartEvents::OnChartStartChanging(BarOperationEnum operation) {
    m_events.Raise(event::ChartStartChanging, operation);
}

void CChartEvents::OnChartEndChanging(BarOperationEnum operation) {
    m_events.Raise(event::ChartEndChanging, operation);
}

void CChartEvents::OnChartSelectionChanged() { m_events.Raise(event::ChartSelectionChanged); }

void CChartEvents::OnHistogramBoundsChanged(const RECT& rect) {
    // Empty rectangles can differ in their numbers; as all zeros they compare equal and aren't
    // reported twice.
    const RECT shown = IsRectEmpty(&rect) ? RECT{} : rect;
    if (EqualRect(&shown, &m_histogram)) return;
    // Stored before the event, so that a handler which leads back here with the same bounds
    // doesn't raise it again.
    m_histogram = shown;
    m_events.Raise(event::HistogramBoundsChanged, shown.left, shown.top, shown.right - shown.left,
                   shown.bottom - shown.top);
}

void CChartEvents::OnCreateBar(HITEM item, DATE start, DATE end) { m_events.Raise(event::CreateBar, item, start, end); }

void CChartEvents::OnBarResizing(HITEM item, const VARIANT& bar) { m_events.Raise(event::BarResizing, item, bar); }

void CChartEvents::OnBarResize(HITEM item, const VARIANT& bar) { m_events.Raise(event::BarResize, item, bar); }

void CChartEvents::OnBarParentChange(HITEM item, const VARIANT& bar, HITEM newItem, bool& cancel) {
    m_events.Raise(event::BarParentChange, item, bar, newItem, cancel);
}

void CChartEvents::OnAllowLink(HITEM startItem, const VARIANT& startBar, HITEM endItem, const VARIANT& endBar,
                               VARIANT& link, bool& cancel) {
    m_events.Raise(event::AllowLink, startItem, startBar, endItem, endBar, link, cancel);
}

void CChartEvents::OnAddLink(std::wstring_view link) { m_events.Raise(event::AddLink, link); }
