#include "listwindow/dragging/auto_drag.h"

#include "chartpane/chart_hits.h"
#include "chartpane/chart_settings.h"
#include "chartpane/window_pane.h"
#include "listwindow/dragging/drag_start.h"
#include "listwindow/dragging/move_rows.h"
#include "listwindow/dragging/pull_view.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "model/list_model.h"
#include "platform/track/drag_detection.h"
#include "platform/window/window.h"

namespace {

// The system marks the mouse messages that it makes of a finger's.
bool IsTouch() {
    constexpr LPARAM MarkBits = 0xFFFFFF80, Mark = 0xFF515780;
    return (GetMessageExtraInfo() & MarkBits) == Mark;
}

}  // namespace

PressKind PressKindOf(MouseButton button) {
    if (button == MouseButton::Secondary) return IsTouch() ? PressKind::LongTouch : PressKind::Secondary;
    return IsTouch() ? PressKind::Touch : PressKind::Primary;
}

AutoDragEnum ModeOf(AutoDragEnum setting, PressKind press) {
    const auto part = [bits = static_cast<unsigned>(setting)](int shift) {
        return static_cast<AutoDragEnum>(bits >> shift & 0xFF);
    };
    constexpr int OfTouch = 8, OfSecondary = 16, OfLongTouch = 24;
    switch (press) {
        case PressKind::Touch: return part(OfTouch) ? part(OfTouch) : part(0);
        case PressKind::Secondary: return part(OfSecondary);
        case PressKind::LongTouch: return part(OfLongTouch) ? part(OfLongTouch) : part(OfSecondary);
        default: return part(0);
    }
}

bool AwaitRowDrag(CWindowList& list, const MousePress& press, bool restsFirst) {
    constexpr DWORD Rest = 256;
    const CWindowWatch window(list);
    POINT point = press.point;
    ClientToScreen(list.GetWindow(), &point);
    const track::DragWait wait = {
        .window = list.GetWindow(), .press = point, .button = press.button, .rest = restsFirst ? Rest : 0};
    return track::AwaitDrag(wait, list.MouseAndKeys()) && !window.IsGone();
}

// A finger that has a mode of its own does nothing else.
bool CAutoDrag::Begins(const MousePress& press, bool restsFirst) {
    const bool isFingers = PressKindOf(press.button) == PressKind::Touch && setting & 0xFF00;
    return AwaitRowDrag(m_view.List(), press, restsFirst && !isFingers);
}

bool CAutoDrag::BeginsOnRow(const MousePress& press) {
    const bool selects = !m_view.List().Model().items.Selection().GetSingleSel();
    return Begins(press, selects && press.button == MouseButton::Primary);
}

void CAutoDrag::Pull(const MousePress& press) {
    PullView(m_view, press, ModeOf(setting, PressKind::Touch) == ovAutoDragScroll && setting & 0xFF00);
}

bool CAutoDrag::Drag(CWindowListItem& row, const MousePress& press) {
    const AutoDragEnum mode = ModeOf(setting, PressKindOf(press.button));
    const bool moves = mode >= ovAutoDragPosition && mode <= ovAutoDragPositionAny;
    if (mode != ovAutoDragScroll && (!moves || !row.IsSelectable())) return false;

    CWindowList& list = m_view.List();
    const HITEM pressed = row.GetHandle();
    const ULONGLONG since = list.MouseAndKeys().Ticks();
    if (!BeginsOnRow(press)) return false;
    moves ? MoveRows(m_view, pressed, press, since, mode) : Pull(press);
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
