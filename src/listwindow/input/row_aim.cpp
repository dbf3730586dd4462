/*
 * Carries a press on the rows from the button going down to its release. The constructor records
 * what lay under the mouse; OnPress then resizes, drags, pushes a button or selects, and the
 * release clicks a link or makes the selection of the secondary button. Handlers of the host may
 * change the rows in between, so the hit is looked up again at each stage, and PressRow asks
 * repeatedly whether window and row are still there.
 */
#include "listwindow/input/row_aim.h"

#include <utility>

#include "cells/tree_layout.h"
#include "listwindow/input/drag_selection.h"
#include "listwindow/input/edit_request.h"
#include "listwindow/input/list_input.h"
#include "listwindow/input/press_command.h"
#include "listwindow/input/row_dragging.h"
#include "listwindow/input/row_resize.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "platform/track/drag_detection.h"

CRowAim::CRowAim(CWindowList& list, CEditRequest& editor, const HitInfo& hit, POINT point)
    : m_list(list),
      m_editor(editor),
      m_cells(list, editor),
      m_hit(hit),
      m_edge(FindRowEdge(list, point)),
      m_press(point) {
    if (!hit.cell) return;
    m_button = list.Look().ClosedCells().ButtonAt(*hit.cell, point);
    m_isOnGrip = list.Look().ClosedCells().IsGripAt(*hit.cell, point);
}

void CRowAim::OnPress(const MousePress& press) {
    // An aim can serve both halves of a double click, so the point is taken anew: FindClicked
    // measures the release from the latest press.
    m_press = press.point;
    const bool isPrimary = press.button == MouseButton::Primary;
    if (isPrimary && m_edge) return ResizeRow(m_list, m_edge, press.point.y);
    const auto hit = press.button == MouseButton::Middle ? std::nullopt : m_hit.Find(m_list.Model().items);
    if (!hit) return;
    if (!isPrimary) {
        DragRows(*hit, press);
        return;
    }
    if (hit->link) return;  // it is clicked as the button goes up
    // The button of a disabled cell isn't pushed: the press goes on to the row instead.
    if (m_button && hit->cell->IsEnabled()) return m_list.Look().ClosedCells().PressButton(*hit->cell, *m_button);
    if (hit->item) return PressRow(*hit, press);
    if (!press.isSecond) CDragSelection(m_list, *hit, press).Run();
}

// Asked before the press selects anything: a block that is selected stays so while it is dragged. On a cell that is a
// button, a press that selects nothing is only for the button.
bool CRowAim::DragRows(const HitInfo& hit, const MousePress& press) {
    IRowDragging* dragging = m_list.Input().dragging;
    if (!dragging || !hit.item || press.isSecond) return false;
    const bool isSingle = m_list.Model().items.Selection().GetSingleSel();
    const bool isButton = press.button == MouseButton::Primary && hit.cell && hit.cell->HasButton();
    if (isButton && (isSingle || !(press.keys.ctrl || press.keys.shift))) return false;
    const CWindowWatch window(m_list);
    // While the drag runs, the release may arrive here too. OnRelease ignores it as long as this
    // is set, so that it selects nothing and clicks no link.
    m_isDragging = true;
    const bool wasDrag = dragging->Drag(*hit.item, press);
    m_isDragging = false;
    if (wasDrag && !window.IsGone()) m_list.Input().EndPress();  // after Escape the button is still down
    // A window that has gone counts as a drag, so that PressRow stops there and touches nothing of
    // the list.
    return wasDrag || window.IsGone();
}

void CRowAim::PressRow(const HitInfo& hit, const MousePress& press) {
    CWindowListItems& items = m_list.Model().items;
    const HITEM item = hit.item->GetHandle();
    const CWindowWatch window(m_list);
    // Asked by handle, because hit.item may point to a row that a handler has removed. Ask again
    // after whatever may call the host, before the row is used.
    const auto isThere = [&] { return !window.IsGone() && items.FindItem(item); };
    if (DragRows(hit, press) || !isThere()) return;
    CDragSelection drag(m_list, hit, press);

    const PressCommand command = m_cells.CommandFor(hit, press.keys);
    const bool isOnRow = command.part == PressedPart::Row;
    if (press.isSecond && isOnRow) return ExpandByDoubleClick(hit, command);
    if (isOnRow) items.Focus().TurnTo(*hit.item);
    m_cells.Press(hit, command, press.keys);  // boxes, icons and buttons that are clicked fast act each time
    if (!isThere() || command.part == PressedPart::Expand) return;
    // Of the parts that get here only an icon goes on to expand the row. A check box or a button
    // has just acted for the second time, and that is all.
    if (press.isSecond) return ExpandByDoubleClick(hit, command);
    // A row that can't be selected leaves the focus, and its editor, to another one.
    const auto hasFocus = [&] { return items.Focus().IsOn(*hit.item); };
    // On the grip of a closed editor no drag selection starts, so the press goes straight on to
    // opening the editor. That holds only if the row did get the focus.
    const bool isGripped = m_isOnGrip && command.opensEditor && hasFocus();
    if (isOnRow && !isGripped && drag.Run()) {
        if (!window.IsGone()) m_list.Input().EndPress();
        return;
    }
    // The press has called handlers by now: the row may be gone or the press ended. Locked rows
    // are neither scrolled to nor edited from here.
    if (!isThere() || m_list.Input().HasEndedPress() || items.Locked().IsLocked(*hit.item)) return;
    if (command.part != PressedPart::Check) m_list.EnsureVisible(*hit.item);
    // Scrolling lets the host act once more, so row and focus are checked a second time.
    if (command.opensEditor && isThere() && hasFocus()) m_editor.Ask();
}

void CRowAim::ExpandByDoubleClick(const HitInfo& hit, const PressCommand& command) {
    const bool isOnText = command.part == PressedPart::Row || command.part == PressedPart::Image;
    if (!m_list.Look().settings.expandOnDblClick || !isOnText || !(hit.code & ovHTCellInside)) return;
    if (HasChildrenToShow(*hit.item)) m_list.Model().items.Expand(*hit.item, !hit.item->IsExpanded());
}

std::optional<HitInfo> CRowAim::FindClicked(POINT release) const {
    // Points that IsClick accepts are enough, even if something else lies there by now; otherwise
    // the release has to hit the same thing as the press. In both cases the result is empty if the
    // target no longer exists.
    const bool isThere = track::IsClick(m_press, release) || m_hit.Matches(m_list.HitTest(release));
    return isThere ? m_hit.Find(m_list.Model().items) : std::nullopt;
}

void CRowAim::OnRelease(const MousePress& press) {
    if (m_isDragging) return;
    if (press.button == MouseButton::Secondary && m_list.Look().settings.rClickSelect) {
        // Looked up without the point of the release: the row that was pressed is selected even if
        // the mouse has left it.
        const auto hit = m_hit.Find(m_list.Model().items);
        if (hit && hit->item) m_cells.Select(*hit, press.keys);
        return;
    }
    const auto hit = press.button == MouseButton::Primary ? FindClicked(press.point) : std::nullopt;
    if (hit && hit->link && hit->cell && hit->cell->IsEnabled()) m_list.ClickAnchor(*hit->link);
}

void CRowAim::OnClick(POINT point) {
    if (const auto hit = FindClicked(point)) m_cells.OnClick(*hit);
}
