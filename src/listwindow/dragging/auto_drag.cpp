/*
 * Decides from the setting and the kind of press whether a drag on the rows or the chart is the
 * control's own business, and carries it out. Both entries first look up the mode, then wait in
 * Begins until the press has become a drag, and only then move rows or pull the view. False means
 * that nothing was done with the press beyond that wait.
 */
#include "listwindow/dragging/auto_drag.h"

#include "listwindow/dragging/move_rows.h"
#include "listwindow/dragging/pull_view.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "model/list_model.h"

namespace {

// The setting has a byte for each kind of press.
constexpr int OfPrimary = 0, OfTouch = 8, OfSecondary = 16, OfLongTouch = 24;

// Shifting as unsigned keeps a set top bit from being smeared over the rest. With shift 8,
// 0x00000301 gives 3.
AutoDragEnum PartOf(AutoDragEnum setting, int shift) {
    return static_cast<AutoDragEnum>(static_cast<unsigned>(setting) >> shift & 0xFF);
}

}  // namespace

AutoDragEnum ModeOf(AutoDragEnum setting, PressKind press) {
    // A zero byte counts as not set, so the other kind of press decides.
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
    // With multiple selection, moving at once with the primary button isn't taken as a drag: it
    // has to rest first.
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
    // Waiting for the drag took time too: 100 before it and 200 during it make 300.
    const ULONGLONG rested = press.rested + list.MouseAndKeys().Ticks() - since;
    moves ? MoveRows(m_view, pressed, press, rested, mode) : Pull(press);
    return true;
}

bool CAutoDrag::DragChart(const MousePress& press, bool restsFirst) {
    if (press.button != MouseButton::Primary || press.isSecond) return false;
    if (ModeOf(setting, PressKindOf(press.button)) != ovAutoDragScroll) return false;
    if (!Begins(press, restsFirst)) return false;
    Pull(press);
    return true;
}
