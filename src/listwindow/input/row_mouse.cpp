#include "listwindow/input/row_mouse.h"

#include <algorithm>
#include <utility>

#include "cells/hit_test.h"
#include "cells/hover.h"
#include "cells/tree_layout.h"
#include "listwindow/header/header_bar.h"
#include "listwindow/input/drag_selection.h"
#include "listwindow/input/edit_request.h"
#include "listwindow/input/list_input.h"
#include "listwindow/input/press_command.h"
#include "listwindow/input/row_dragging.h"
#include "listwindow/input/row_resize.h"
#include "listwindow/input/row_selecting.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_tooltip.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/check_states.h"
#include "model/list_model.h"
#include "platform/drawing/shared_images.h"
#include "platform/track/push_button.h"

CRowMouse::CRowMouse(CWindowList& list, CEditRequest& editor)
    : m_list(list),
      m_notifications(list.Notifications()),
      m_input(list.MouseAndKeys()),
      m_editor(editor),
      m_cell(list) {}

// Not inside of a cell that spans it.
bool CRowMouse::IsOnColumnEdge(const HitInfo& hit, POINT point) const {
    constexpr long Reach = 3;
    if (hit.cell && point.x > hit.rect.left + Reach && point.x < hit.rect.right - Reach) return false;
    return m_list.Header().ColumnWithEdgeAt(point);
}

PressCommand CRowMouse::CommandFor(const HitInfo& hit, HeldKeys keys) const {
    const ListSettings& settings = m_list.Look().settings;
    const CWindowListSelection& selection = m_list.Model().items.Selection();
    const bool isSelected = selection.IsSelected(*hit.item);
    return CommandOf({.part = hit.code,
                      .keys = keys,
                      .hasButton = hit.cell && hit.cell->HasButton(),
                      .isSingleSel = selection.GetSingleSel(),
                      .isSelected = isSelected,
                      .isAlone = isSelected && selection.GetCount() == 1,
                      .canSelectThere = !settings.selectColumn || settings.fullRowSelect != ovColumnSel ||
                                        hit.column == m_list.Model().items.settings.selectionColumn,
                      .selectsBlocks = settings.fullRowSelect == ovRectSel});
}

// Asked before the press selects anything: a block that is selected stays so while it is dragged. On a cell that is a
// button, a press that selects nothing is only for the button.
bool CRowMouse::DragRows(const HitInfo& hit, const MousePress& press) {
    IRowDragging* dragging = m_list.Input().dragging;
    if (!dragging || !hit.item || press.isSecond) return false;
    const bool isSingle = m_list.Model().items.Selection().GetSingleSel();
    const bool isButton = press.button == MouseButton::Primary && hit.cell && hit.cell->HasButton();
    if (isButton && (isSingle || !(press.keys.ctrl || press.keys.shift))) return false;
    const CWindowWatch window(m_list);
    m_isDragging = true;
    const bool wasDrag = dragging->Drag(*hit.item, press);
    if (!window.IsDeleted()) m_isDragging = false;
    if (wasDrag && !window.IsGone()) m_list.Input().EndPress();  // after Escape the button is still down
    return wasDrag || window.IsGone();
}

void CRowMouse::OnPress(const MousePress& press) {
    if (press.button == MouseButton::Middle) return;
    const HitInfo hit = m_list.HitTest(press.point);
    if (press.button == MouseButton::Secondary) {
        DragRows(hit, press);
        return;
    }
    if (IsOnColumnEdge(hit, press.point)) return m_list.Header().OnPress(press);
    if (ResizeRow(m_list, press.point, m_input)) return;
    if (hit.link) return;  // it is clicked as the button goes up
    if (hit.cell && m_list.Look().ClosedCells().PressButton(*hit.cell, press.point)) return;
    const HITEM item = hit.item ? hit.item->GetHandle() : 0;
    if (DragRows(hit, press) || (item && !m_list.Model().items.FindItem(item))) return;
    CDragSelection drag(m_list, press.point, press.keys);
    if (!hit.item) {
        if (!press.isSecond) drag.Run(m_input);
        return;
    }

    const PressCommand command = CommandFor(hit, press.keys);
    if (command.part == PressedPart::Expand) return PressPart(hit, press.keys);
    const CWindowWatch window(m_list);
    const auto isThere = [&] { return !window.IsGone() && m_list.Model().items.FindItem(item); };
    if (command.part == PressedPart::Row && !press.isSecond) m_list.Model().items.Focus().TurnTo(*hit.item);
    // Boxes, icons and buttons that are clicked fast act each time.
    if (!press.isSecond || command.part != PressedPart::Row) Press(hit, command, press.keys);
    if (!isThere()) return;
    if (press.isSecond) return ExpandByDoubleClick(hit, command);
    // A row that can't be selected leaves the focus, and its editor, to another one.
    const auto hasFocus = [&] { return m_list.Model().items.Focus().IsOn(*hit.item); };
    CWindowListCell* pressed = command.opensEditor && hasFocus() ? m_cell.Get() : nullptr;
    const bool isGripped = pressed && m_list.Look().ClosedCells().IsGripAt(*pressed, press.point);
    if (command.part == PressedPart::Row && !isGripped && drag.Run(m_input)) {
        if (!window.IsGone()) m_list.Input().EndPress();
        return;
    }
    if (!isThere() || m_list.Input().HasEndedPress() || m_list.Model().items.Locked().IsLocked(*hit.item)) return;
    if (command.part != PressedPart::Check) m_list.EnsureVisible(*hit.item);
    if (command.opensEditor && isThere() && hasFocus()) m_editor.Ask();
}

void CRowMouse::PressPart(const HitInfo& hit, HeldKeys keys) {
    const PressCommand command = CommandFor(hit, keys);
    if (command.part != PressedPart::Expand) return Press(hit, command, keys);
    m_list.Model().items.Expand(*hit.item, !hit.item->IsExpanded());
}

void CRowMouse::Press(const HitInfo& hit, const PressCommand& command, HeldKeys keys) {
    const CWindowWatch window(m_list);
    const HCELL handle = hit.cell ? hit.cell->GetHandle() : 0;
    Select(hit, command, keys);
    CWindowListCell* cell = !window.IsGone() && handle ? m_list.Model().items.FindCell(handle) : nullptr;
    if (cell && cell->IsEnabled()) PressCell(*cell, hit, command);
}

void CRowMouse::ExpandByDoubleClick(const HitInfo& hit, const PressCommand& command) {
    const bool isOnText = command.part == PressedPart::Row || command.part == PressedPart::Image;
    if (!m_list.Look().settings.expandOnDblClick || !isOnText || !(hit.code & ovHTCellInside)) return;
    if (HasChildrenToShow(*hit.item)) m_list.Model().items.Expand(*hit.item, !hit.item->IsExpanded());
}

void CRowMouse::Select(const HitInfo& hit, const PressCommand& command, HeldKeys keys) {
    CWindowListItems& items = m_list.Model().items;
    const CFocusChanged oneChange(items.Focus());
    const long searchedBefore = items.settings.searchColumn;
    if (hit.cell && command.part != PressedPart::Check) m_cell.Set(*hit.cell);
    if (!command.selection) return;
    if (m_list.Look().settings.fullRowSelect == ovRectSel && hit.column >= 0) {
        SelectColumns(m_list, keys.shift ? searchedBefore : hit.column, hit.column);
    }
    SelectRow(items, *hit.item, *command.selection);
}

void CRowMouse::PressCell(CWindowListCell& cell, const HitInfo& hit, const PressCommand& command) {
    switch (command.part) {
        case PressedPart::Check:
            // The chosen one of a group of radio buttons stays chosen.
            return SetCheckState(cell, cell.HasCheckBox() ? GetCheckState(cell) == 0 : 1, m_editor.Editing());
        case PressedPart::Image:
            return m_notifications.OnCellImageClick(NameOf(cell));
        case PressedPart::Button:
            return PressButton(cell, hit.rect);
        default:
            return;
    }
}

void CRowMouse::PressButton(CWindowListCell& cell, const RECT& rect) {
    const CWindowWatch window(m_list);
    CWindowListItems& items = m_list.Model().items;
    const HCELL handle = cell.GetHandle();
    const auto show = [&](bool isPressed) {
        CWindowListCell* shown = items.FindCell(handle);
        if (!shown) return;
        shown->EditAttributes().buttonPressed = isPressed;
        items.RowRefresh().RefreshItem(shown->GetItem());
    };
    const auto result = track::TrackPushButton({.window = m_list.GetWindow(), .rect = rect, .show = show}, m_input);
    if (window.IsGone() || result != track::PushResult::Clicked) return;
    if (CWindowListCell* clicked = items.FindCell(handle)) m_notifications.OnCellButtonClick(NameOf(*clicked), {});
}

void CRowMouse::OnRelease(const MousePress& press) {
    if (m_isDragging) return;
    if (press.button == MouseButton::Secondary && m_list.Look().settings.rClickSelect) {
        const HitInfo hit = m_list.HitTest(press.point);
        if (hit.item) Select(hit, CommandFor(hit, press.keys), press.keys);
        return;
    }
    const auto link = press.button == MouseButton::Primary ? m_list.AnchorFromPoint(press.point) : nullptr;
    if (link) m_list.ClickAnchor(*link);
}

void CRowMouse::OnClicked(const HitInfo& hit) {
    if (IsHyperLink(hit)) m_notifications.OnHyperLinkClick(NameOf(*hit.cell));
}

void CRowMouse::OnHover(POINT point) {
    const ListSettings& settings = m_list.Look().settings;
    const HitInfo hit = m_list.HitTest(point);
    const bool showsHot = settings.hotBackColor || settings.hotForeColor;
    ShowHot(showsHot && !m_input.IsButtonDown(MouseButton::Primary) ? hit.item : nullptr,
            IsHyperLink(hit) ? hit.cell : nullptr);
    ShowToolTip(hit, point);
}

void CRowMouse::ShowHot(const CWindowListItem* item, CWindowListCell* link) {
    CWindowLook& look = m_list.Look();
    CWindowListItems& items = m_list.Model().items;
    const auto refresh = [&](HITEM handle) {
        if (CWindowListItem* found = handle ? items.FindItem(handle) : nullptr) items.RowRefresh().RefreshItem(*found);
    };
    if (const CWindowListItem* before = std::exchange(look.hotItem, item); before != item) {
        if (before) refresh(before->GetHandle());
        if (item) refresh(item->GetHandle());
    }
    if (std::exchange(look.hotLink, link) != link) {
        refresh(std::exchange(m_linkItem, link ? link->GetItem().GetHandle() : 0));
        refresh(m_linkItem);
    }
}

void CRowMouse::ShowToolTip(const HitInfo& hit, POINT point) {
    if (!hit.cell) return m_list.ToolTip().Leave();
    if (m_list.Look().ClosedCells().ShowToolTip(*hit.cell, point)) return;
    constexpr long Distance = 4;
    const long right = std::min(hit.text.right, m_list.Layout().Areas().list.right);
    m_list.ToolTip().Show(ToolTipOf(hit), {NameOf(*hit.cell), hit.rect, {right + Distance, hit.rect.top}});
}

void CRowMouse::OnLeave() {
    ShowHot(nullptr, nullptr);
    m_list.ToolTip().Leave();
}

HCURSOR CRowMouse::CursorAt(POINT point) {
    const HitInfo hit = m_list.HitTest(point);
    if (IsOnColumnEdge(hit, point)) return m_list.Header().CursorAt(point);
    if (FindRowEdge(m_list, point)) return GetSharedCursor(SharedCursor::SplitRows);
    return IsLink(hit) ? GetSharedCursor(SharedCursor::Hand) : nullptr;
}
