/*
 * Keeps hold of pressed bars by item handle and key, together with the shape they had at the
 * press. BarsPressedAt makes the records, and Find later turns one back into a live bar with its
 * present row. GripOf joins the old shape with what the bar allows now, and MovedBy compares the
 * old shape with the new one.
 */
#include "chartpane/gestures/pressed_bar.h"

#include "bars/chart_bars.h"
#include "bars/row/bar_geometry.h"
#include "bars/row/bar_looks.h"
#include "chartpane/bar_types_of_pane.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "model/list_model.h"

// As far as its shape goes.
static BarHandles HandlesOf(CWindowPane& chart, const CItemBar& bar, const RECT& row) {
    const CBarGeometry places(chart.time.scale.Layout(), *chart.barTypes);
    BarHandles handles = {.bar = places.RectOf(bar, row)};
    const CViewBar* type = places.TypeOf(bar);
    // Without a type there are no looks to go by: the rectangle is known, but no percentage can be
    // pulled.
    if (!type) return handles;
    const BarLooks looks = LooksOf(*type, bar, 0);
    handles.canPullPercent = looks.progress.has_value();
    handles.finished =
        FinishedPart(looks, places.SpanOf(bar, OwnRow(bar, row)), places.XOfShare(bar, bar.GetPercent(), row),
                     bar.Values().GetLong(ovBarVAlignPercent));
    return handles;
}

CPressedBar::CPressedBar(CWindowPane& chart, const CItemBar& bar, const RECT& row, POINT press)
    : m_chart(chart),
      m_press(press),
      m_item(bar.GetItem().GetHandle()),
      m_key(bar.GetKey()),
      m_handles(HandlesOf(chart, bar, row)) {}

CChartHits::Bar CPressedBar::Find() const {
    const CWindowListItem* item = m_chart.Host().Model().items.FindItem(m_item);
    CItemBar* bar = item ? CChartBars::FindBar(*item, m_key) : nullptr;
    const CChartHits::Row row = bar ? CChartHits(m_chart).RowOf(*bar) : CChartHits::Row();
    // A bar without a visible row comes back as no bar at all, so callers have one case to test.
    return row.item ? CChartHits::Bar{bar, row} : CChartHits::Bar();
}

BarGrip CPressedBar::GripOf(const CItemBar& bar) const {
    const CViewBar* type = m_chart.barTypes->Find(bar.GetType());
    // A bar of an unknown type is resized by its own rules alone.
    const bool canResize = bar.CanResize() && (!type || type->AllowsResizing());
    BarHandles handles = m_handles;
    handles.canMove = bar.CanMove();
    handles.canPullStart = canResize && bar.CanResizeStart();
    handles.canPullEnd = canResize && bar.CanResizeEnd();
    // Both must hold: progress was shown at the press, and the bar lets it be pulled now.
    handles.canPullPercent &= bar.Values().GetBool(ovBarCanResizePercent);
    return GripAt(handles, m_press);
}

long CPressedBar::MovedBy(const CChartHits::Bar& now) const {
    // With the finished part ending at 120 at the press and at 150 now, this is 30.
    return HandlesOf(m_chart, *now.bar, now.row.rect).finished.right - m_handles.finished.right;
}

std::vector<CPressedBar> BarsPressedAt(CWindowPane& chart, POINT point) {
    CChartHits hits(chart);
    std::vector<CPressedBar> pressed;
    for (const CItemBar* bar : hits.BarsAt(point)) pressed.emplace_back(chart, *bar, hits.RowAt(point).rect, point);
    return pressed;
}
