#include "chartpane/chart_mouse.h"

#include <algorithm>

#include "chartpane/window_pane.h"

void CChartMouse::OnPress(const MousePress& press) {
    std::ranges::any_of(m_gestures, [&](IChartGesture* gesture) { return gesture->Begin(press); });
}

void CChartMouse::OnHover(POINT point) { m_chart.DateTicker().MoveTo(point); }
void CChartMouse::OnLeave() { m_chart.DateTicker().MoveTo(std::nullopt); }

HCURSOR CChartMouse::CursorAt(POINT point) {
    for (IChartGesture* gesture : m_gestures) {
        if (const HCURSOR cursor = gesture->CursorAt(point)) return cursor;
    }
    return nullptr;
}

bool CChartMouse::OnWheel(const WheelTurn& turn) {
    return (turn.isSideways || turn.keys.ctrl) && m_chart.Scroller().OnWheel(turn.delta);
}
