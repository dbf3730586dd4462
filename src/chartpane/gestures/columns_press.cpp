/*
 * Passes a primary press on a check box, icon, picture or expand button to the host. The hit is
 * kept and found again among the items when the press acts, and nothing happens if it can't be
 * found.
 */
#include "chartpane/gestures/columns_press.h"

#include "cells/hover.h"
#include "cells/kept_hit.h"
#include "chartpane/chart_hits.h"
#include "chartpane/chart_host.h"
#include "chartpane/window_pane.h"
#include "model/list_model.h"
#include "platform/drawing/shared_images.h"

static bool IsOnPart(const HitInfo& hit) {
    // The bits of ovHTCellInside are taken out, or a hit that is merely inside a cell could count
    // as one on a part.
    constexpr long Parts = (ovHTCellCheck | ovHTCellIcon | ovHTCellPicture) & ~ovHTCellInside;
    return hit.item && (hit.code == ovHTExpandButton || hit.code & Parts);
}

std::unique_ptr<IPressAim> CColumnsPress::AimAt(const ChartPress& press) {
    const HitInfo hit = CChartHits(m_chart).CellAt(press.point);
    if (press.button != MouseButton::Primary || !IsOnPart(hit)) return nullptr;
    return MakeAim([this, part = CKeptHit(hit)](const MousePress& press) {
        if (const auto hit = part.Find(m_chart.Host().Model().items)) m_chart.Host().PressCell(*hit, press.keys);
    });
}

HCURSOR CColumnsPress::CursorAt(POINT point) {
    const HitInfo hit = CChartHits(m_chart).CellAt(point);
    if (IsLink(hit)) return GetSharedCursor(SharedCursor::Hand);
    return IsOnPart(hit) ? LoadCursorW(nullptr, IDC_ARROW) : nullptr;
}
