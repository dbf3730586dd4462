#include "listwindow/dragging/auto_drag.h"

#include "listwindow/dragging/move_rows.h"
#include "listwindow/list_with_chart.h"
#include "model/list_model.h"
#include "platform/track/drag_detection.h"

namespace {

// The system marks the mouse messages that it makes of a finger's.
bool IsTouch() {
    constexpr LPARAM MarkBits = 0xFFFFFF80, Mark = 0xFF515780;
    return (GetMessageExtraInfo() & MarkBits) == Mark;
}

PressKind KindOf(MouseButton button) {
    if (button == MouseButton::Secondary) return IsTouch() ? PressKind::LongTouch : PressKind::Secondary;
    return IsTouch() ? PressKind::Touch : PressKind::Primary;
}

}  // namespace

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

bool CAutoDrag::Drag(CWindowListItem& row, const MousePress& press) {
    const AutoDragEnum mode = ModeOf(setting, KindOf(press.button));
    if (mode < ovAutoDragPosition || mode > ovAutoDragPositionAny || !row.IsSelectable()) return false;

    // Where several rows can be selected by dragging, it is the mouse that rests first that drags them.
    constexpr DWORD Rest = 256;
    CWindowList& list = m_view.List();
    const bool isSingle = list.Model().items.Selection().GetSingleSel();
    const HITEM pressed = row.GetHandle();
    const CWindowWatch window(list);
    POINT point = press.point;
    ClientToScreen(list.GetWindow(), &point);
    const track::DragWait wait = {.window = list.GetWindow(),
                                  .press = point,
                                  .button = press.button,
                                  .rest = press.button == MouseButton::Primary && !isSingle ? Rest : 0};
    const ULONGLONG since = list.MouseAndKeys().Ticks();
    if (!track::AwaitDrag(wait, list.MouseAndKeys()) || window.IsGone()) return false;
    MoveRows(m_view, pressed, press, since, mode);
    return true;
}
