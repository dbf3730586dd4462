/*
 * Carries out a press on a part of a cell: the hit, the keys and the settings become a command,
 * the row is selected as that says, and then the check box, image or button does its work.
 * Selecting and tracking the button can run code of the host, which may remove the cell or the
 * window. So the window is watched, and cells are kept by handle and looked up again after each
 * such step.
 */
#include "listwindow/input/cell_press.h"

#include "cells/hit_test.h"
#include "cells/hover.h"
#include "listwindow/input/list_input.h"
#include "listwindow/input/press_command.h"
#include "listwindow/input/row_selecting.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/check_states.h"
#include "model/list_model.h"
#include "platform/track/push_button.h"

// The hit must have an item. A caller can take the command first and hand it to Press later, which
// then doesn't judge the selection anew.
PressCommand CCellPress::CommandFor(const HitInfo& hit, HeldKeys keys) const {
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

void CCellPress::Press(const HitInfo& hit, HeldKeys keys) { Press(hit, CommandFor(hit, keys), keys); }

void CCellPress::Press(const HitInfo& hit, const PressCommand& command, HeldKeys keys) {
    CWindowListItems& items = m_list.Model().items;
    // A row opens or closes without being selected, and the focus stays in its cell.
    if (command.part == PressedPart::Expand) {
        items.Expand(*hit.item, !hit.item->IsExpanded());
        return;
    }
    const CWindowWatch window(m_list);
    const HCELL handle = hit.cell ? hit.cell->GetHandle() : 0;
    Select(hit, command, keys);
    CWindowListCell* cell = !window.IsGone() && handle ? items.FindCell(handle) : nullptr;
    // A disabled cell still lets its row be selected, but its parts do nothing.
    if (cell && cell->IsEnabled()) PressPart(*cell, hit, command);
}

void CCellPress::Select(const HitInfo& hit, HeldKeys keys) { Select(hit, CommandFor(hit, keys), keys); }

void CCellPress::Select(const HitInfo& hit, const PressCommand& command, HeldKeys keys) {
    const CListInput::CReleaseLater later(m_list);
    CWindowListItems& items = m_list.Model().items;
    const CChange oneChange(items.Focus().Changes());
    // Read before the focus moves, because Set changes the column to search. If that was 1 and
    // column 3 is pressed with Shift, the block runs from 1 to 3; read later, it would be column 3
    // alone.
    const long searchedBefore = items.settings.searchColumn;
    // A press on a check box leaves the focus in the cell where it was, though the command may
    // still select the row.
    if (hit.cell && command.part != PressedPart::Check) m_cell.Set(*hit.cell);
    if (!command.selection) return;
    if (m_list.Look().settings.fullRowSelect == ovRectSel && hit.column >= 0) {
        SelectColumns(m_list, keys.shift ? searchedBefore : hit.column, hit.column);
    }
    SelectRow(items, *hit.item, *command.selection);
}

void CCellPress::PressPart(CWindowListCell& cell, const HitInfo& hit, const PressCommand& command) {
    switch (command.part) {
        // A check box goes from 0 to 1 and from any other state to 0, so one in state 2 is cleared
        // too.
        case PressedPart::Check:
            // The chosen one of a group of radio buttons stays chosen.
            return SetCheckState(cell, cell.HasCheckBox() ? GetCheckState(cell) == 0 : 1, m_editor.Editing());
        case PressedPart::Image:
            return m_list.Notifications().OnCellImageClick(NameOf(cell));
        case PressedPart::Button:
            return PressButton(cell, hit.rect);
        default:
            return;
    }
}

void CCellPress::PressButton(CWindowListCell& cell, const RECT& rect) {
    const CWindowWatch window(m_list);
    CWindowListItems& items = m_list.Model().items;
    const HCELL handle = cell.GetHandle();
    // Called while the mouse is tracked, when the cell may be gone already; then there is nothing
    // to draw.
    const auto show = [&](bool isPressed) {
        CWindowListCell* shown = items.FindCell(handle);
        if (!shown) return;
        shown->EditAttributes().buttonPressed = isPressed;
        items.RowRefresh().RefreshItem(shown->GetItem());
    };
    const auto result =
        track::TrackPushButton({.window = m_list.GetWindow(), .rect = rect, .show = show}, m_list.MouseAndKeys());
    // The window comes first, since the items belong to its list and can't be asked once it is
    // gone. A button that is let go elsewhere isn't a click.
    if (window.IsGone() || result != track::PushResult::Clicked) return;
    if (CWindowListCell* clicked = items.FindCell(handle)) {
        m_list.Notifications().OnCellButtonClick(NameOf(*clicked), {});
    }
}

void CCellPress::OnClick(const HitInfo& hit) {
    if (IsHyperLink(hit)) m_list.Notifications().OnHyperLinkClick(NameOf(*hit.cell));
}
