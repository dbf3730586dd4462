#include "listwindow/dragging/auto_drag.h"

#include "chartpane/chart_hits.h"
#include "chartpane/chart_settings.h"
#include "chartpane/window_pane.h"
#include "listwindow/dragging/move_rows.h"
#include "listwindow/dragging/pull_view.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "model/list_model.h"

namespace {

// The setting has a byte for each kind of press.
constexpr int OfPrimary = 0, OfTouch = 8, OfSecondary = 16, OfLongTouch = 24;

AutoDragEnum PartOf(AutoDragEnum setting, int shift) {
    return static_cast<AutoDragEnum>(static_cast<unsigned>(setting) >> shift & 0xFF);
}

}  // namespace

AutoDragEnum ModeOf(AutoDragEnum setting, PressKind press) {
    const auto firstOf = [setting](int own, int other) {
        return PartOf(setting, own) ? PartOf(setting, own) : PartOf(setting, other);
    };
    switch (press) {
        case PressKind::Touch:
            return firstOf(OfTouch, OfPrimary);
        case PressKind::Secondary:
            return PartOf(setting, OfSecondary);
        case PressKind::LongTouch:
            return firstOf(OfLongTouch, OfSecondary);
        default:
            return PartOf(setting, OfPrimary);
    }
}

// A finger that has a mode of its own does nothing else.
bool CAutoDrag::Begins(const MousePress& press, bool restsFirst) {
    const bool isFingers = PressKindOf(press.button) == PressKind::Touch && PartOf(setting, OfTouch);
    return AwaitRowDrag(m_view.List(), press, restsFirst && !isFingers);
}

bool CAutoDrag::BeginsOnRow(const MousePress& press) {
    const bool selects = !m_view.List().Model().items.Selection().GetSingleSel();
    return Begins(press, selects && press.button == MouseButton::Primary);
}

void CAutoDrag::Pull(const MousePress& press) { PullView(m_view, press, PartOf(setting, OfTouch) == ovAutoDragScroll); }

bool CAutoDrag::Drag(CWindowListItem& row, const MousePress& press) {
    const AutoDragEnum mode = ModeOf(setting, PressKindOf(press.button));
    const bool moves = mode >= ovAutoDragPosition && mode <= ovAutoDragPositionAny;
    if (mode != ovAutoDragScroll && (!moves || !row.IsSelectable())) return false;

    CWindowList& list = m_view.List();
    const HITEM pressed = row.GetHandle();
    const ULONGLONG since = list.MouseAndKeys().Ticks();
    if (!BeginsOnRow(press)) return false;
    const ULONGLONG rested = press.rested + list.MouseAndKeys().Ticks() - since;
    moves ? MoveRows(m_view, pressed, press, rested, mode) : Pull(press);
    return true;
}

// Only where a row goes on there.
bool CAutoDrag::DragChart(const MousePress& press) {
    if (press.button != MouseButton::Primary || press.isSecond) return false;
    if (ModeOf(setting, PressKindOf(press.button)) != ovAutoDragScroll) return false;
    CWindowPane& chart = m_view.Chart();
    const ListAreas& areas = m_view.List().Layout().Areas();
    const POINT inChart = {press.point.x - areas.chart.left, press.point.y - areas.chart.top};
    CChartHits hits(chart);
    if (!hits.RowAt(inChart).item) return false;
    if (!Begins(press, chart.settings.allowCreateBar != ovNoCreateBar || !hits.BarsAt(inChart).empty())) return false;
    Pull(press);
    return true;
}
