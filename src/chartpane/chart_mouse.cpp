/*
 * Turns presses, moves and the wheel over the chart into actions. For a press, CChartMouse gathers
 * the link and the row under it and asks the gestures in turn; the first aim it gets is wrapped in
 * a CChartAim, which adds clicks and double clicks. Hosts called on the way may close the window,
 * so a CWindowWatch is asked before the chart is used again.
 */
#include "chartpane/chart_mouse.h"

#include <algorithm>
#include <optional>

#include "appearance/caption/html_element.h"
#include "cells/kept_hit.h"
#include "chartpane/chart_hits.h"
#include "chartpane/chart_scroller.h"
#include "chartpane/chart_settings.h"
#include "chartpane/date_ticker.h"
#include "chartpane/gestures/chart_drag.h"
#include "chartpane/magnify.h"
#include "chartpane/window_pane.h"
#include "chartpane/zoomer/window_pane_zoomer.h"
#include "model/item_walk.h"
#include "model/list_model.h"
#include "platform/drawing/shared_images.h"
#include "platform/track/drag_detection.h"

namespace {

// A gesture, with what clicks and double clicks do wherever it began.
class CChartAim final : public IPressAim {
public:
    // Cell, bar and unit are looked up as the button goes down, because the view may have changed
    // by the time of the click.
    CChartAim(CWindowPane& chart, const ChartPress& press, std::unique_ptr<IPressAim> gesture)
        : m_chart(chart),
          m_press(press),
          m_unit(FindUnitToMagnify(chart, press)),
          m_cell(CChartHits(chart).CellAt(press.point)),
          m_isOnBar(!CChartHits(chart).BarsAt(press.point).empty()),
          m_gesture(std::move(gesture)) {}

    void OnPress(const MousePress& press) override {
        const bool isForBars = m_isOnBar || m_chart.settings.allowCreateBar != ovNoCreateBar;
        const CWindowWatch window(m_chart);
        // Pulling the view goes first. If it was a drag, or the window went with it, neither
        // double click nor gesture may follow.
        if (m_press.row && (m_chart.Host().PullView(press, isForBars) || window.IsGone())) return;
        // A double click on a unit takes the place of the gesture.
        if (press.isSecond && m_unit) return Magnify(m_chart, *m_unit);
        if (m_gesture) m_gesture->OnPress(press);
    }
    void OnClick(POINT point) override {
        if (m_chart.Drags().Running()) return;  // it was no click
        if (m_press.link) {
            if (IsOnLink(point)) m_chart.Host().ClickLink(*m_press.link);
        } else {
            // Either the mouse hardly moved or it is still on the same cell. The cell is then
            // looked up anew in the items, as its row may have been deleted since the press.
            const bool isThere =
                track::IsClick(m_press.point, point) || m_cell.Matches(CChartHits(m_chart).CellAt(point));
            const auto cell = isThere ? m_cell.Find(m_chart.Host().Model().items) : std::nullopt;
            if (cell) m_chart.Host().ClickCell(*cell);
        }
    }

private:
    bool IsOnLink(POINT point) const {
        const CWindowListItem* row = m_chart.Host().Model().items.FindItem(m_press.row);
        // A link in a row that was deleted or hidden meanwhile is no longer clicked. Presses
        // beside the rows have no row to test.
        if (m_press.row && !(row && IsSeen(*row))) return false;
        if (track::IsClick(m_press.point, point)) return true;
        const auto link = CChartHits(m_chart).LinkAt(point);
        // Further away, the link under the mouse must have the id of the pressed one.
        return link && link->id == m_press.link->id;
    }

    CWindowPane& m_chart;
    const ChartPress m_press;
    const std::optional<DATE> m_unit;  // that a double click magnifies
    const CKeptHit m_cell;
    const bool m_isOnBar;
    const std::unique_ptr<IPressAim> m_gesture;
};

}  // namespace

std::unique_ptr<IPressAim> CRowEdgePress::AimAt(const ChartPress& press) {
    const HITEM row = press.button == MouseButton::Primary ? m_chart.Host().RowEdgeAt(press.point) : 0;
    if (!row) return nullptr;
    // The handle found now is kept, so the pull concerns this row wherever the mouse is when it
    // starts.
    return MakeAim([this, row](const MousePress& press) { m_chart.Host().PullRowEdge(row, press.point); });
}

HCURSOR CRowEdgePress::CursorAt(POINT point) {
    return m_chart.Host().RowEdgeAt(point) ? GetSharedCursor(SharedCursor::SplitRows) : nullptr;
}

std::unique_ptr<IPressAim> CChartMouse::AimAt(const MousePress& press) {
    if (m_chart.Drags().IsRunning()) return nullptr;
    const CWindowWatch window(m_chart);  // hosts may be asked for captions
    CChartHits hits(m_chart);
    ChartPress found = {press};
    found.link = hits.LinkAt(press.point);
    if (window.IsGone()) return nullptr;
    // Read after the links, since hosts asked for captions may change the rows; the handle is kept
    // rather than the pointer.
    if (const CWindowListItem* row = hits.RowAt(press.point).item) found.row = row->GetHandle();
    std::unique_ptr<IPressAim> aim;
    std::ranges::any_of(m_gestures, [&](IChartGesture* gesture) {
        aim = gesture->AimAt(found);
        // Also stops when the window is gone, so that no further gesture touches it.
        return aim || window.IsGone();
    });
    // Made even when no gesture begins here, as clicks on cells and links depend on it.
    return window.IsGone() ? nullptr : std::make_unique<CChartAim>(m_chart, found, std::move(aim));
}

void CChartMouse::OnHover(POINT point) {
    m_chart.Zoomer().Hover(point);
    m_chart.DateTicker().MoveTo(point);
    // Zoomer and date ticker follow the mouse during a drag too; tooltips wait until it is over.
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
    // False for a plain upright turn, which leaves the wheel to the caller.
    return (turn.isSideways || turn.keys.ctrl) && m_chart.Scroller().OnWheel(turn.delta);
}
