#include "chartpane/gestures/columns_press.h"

#include "cells/hover.h"
#include "chartpane/chart_hits.h"
#include "chartpane/chart_host.h"
#include "chartpane/window_pane.h"
#include "platform/drawing/shared_images.h"

static bool IsOnPart(const HitInfo& hit) {
    constexpr long Parts = (ovHTCellCheck | ovHTCellIcon | ovHTCellPicture) & ~ovHTCellInside;
    return hit.item && (hit.code == ovHTExpandButton || hit.code & Parts);
}

bool CColumnsPress::Begin(const MousePress& press) {
    if (press.button != MouseButton::Primary) return false;
    const HitInfo hit = CChartHits(m_chart).CellAt(press.point);
    if (!IsOnPart(hit)) return false;
    m_chart.Host().PressCell(hit, press.keys);
    return true;
}

HCURSOR CColumnsPress::CursorAt(POINT point) {
    const HitInfo hit = CChartHits(m_chart).CellAt(point);
    if (IsLink(hit)) return GetSharedCursor(SharedCursor::Hand);
    return IsOnPart(hit) ? LoadCursorW(nullptr, IDC_ARROW) : nullptr;
}
