#include "chartpane/chart_mouse.h"

#include <algorithm>

#include "chartpane/chart_hits.h"
#include "chartpane/chart_scroller.h"
#include "chartpane/chart_settings.h"
#include "chartpane/date_ticker.h"
#include "chartpane/gestures/chart_drag.h"
#include "chartpane/window_pane.h"
#include "chartpane/zoomer/window_pane_zoomer.h"
#include "platform/drawing/shared_images.h"

bool CRowEdgePress::Begin(const MousePress& press) {
    return press.button == MouseButton::Primary && m_chart.Host().PullRowEdge(press.point);
}

HCURSOR CRowEdgePress::CursorAt(POINT point) {
    return m_chart.Host().IsRowEdge(point) ? GetSharedCursor(SharedCursor::SplitRows) : nullptr;
}

bool CRowPress::Begin(const MousePress& press) {
    if (press.button != MouseButton::Primary || !m_chart.settings.selectOnClick) return false;
    const CChartHits::Row row = CChartHits(m_chart).RowAt(press.point);
    if (row.item) m_chart.Host().SelectRow(*row.item);
    return false;
}

void CChartMouse::OnPress(const MousePress& press) {
    if (m_chart.Drags().IsRunning()) return;
    const CWindowWatch window(m_chart);  // hosts hear of what a gesture does before the next one is asked
    std::ranges::any_of(m_gestures, [&](IChartGesture* gesture) { return gesture->Begin(press) || window.IsGone(); });
}

void CChartMouse::OnHover(POINT point) {
    m_chart.Zoomer().Hover(point);
    m_chart.DateTicker().MoveTo(point);
    if (m_chart.Drags().IsRunning()) return;
    const CWindowWatch window(m_chart);
    const CChartHits::ToolTip toolTip = CChartHits(m_chart).ToolTipAt(point);
    if (!window.IsGone()) m_chart.Host().ShowToolTip(toolTip.content, toolTip.around, toolTip.cell);
}

void CChartMouse::OnLeave() {
    m_chart.Zoomer().Close();
    m_chart.DateTicker().MoveTo(std::nullopt);
    m_chart.Host().ShowToolTip({}, {});
}

HCURSOR CChartMouse::CursorAt(POINT point) {
    for (IChartGesture* gesture : m_gestures) {
        if (const HCURSOR cursor = gesture->CursorAt(point)) return cursor;
    }
    return nullptr;
}

bool CChartMouse::OnWheel(const WheelTurn& turn) {
    return (turn.isSideways || turn.keys.ctrl) && m_chart.Scroller().OnWheel(turn.delta);
}
