/*
 * Paints the parts of an editor that a cell shows while it is closed, and turns presses and
 * hovering there into button clicks, tooltips or an opened drop-down. Drawing and hit testing
 * narrow the cell's room in the same order, border first and button strip second, so that a button
 * is found where it was painted. m_pressed carries a held button from PressButton to
 * DrawSurroundings by way of a forced repaint. PressButton and DropDown keep a CWindowWatch and
 * the cell's handle, because the list or the cell may be gone by the time their inner calls
 * return.
 */
#include "editors/closed_cells.h"

#include "cells/row_cells.h"
#include "editors/editor_place.h"
#include "editors/editor_types.h"
#include "editors/faces/entry_image.h"
#include "editors/user_editor.h"
#include "listwindow/input/cell_focus.h"
#include "listwindow/input/row_selecting.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_tooltip.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/editor/cell_editing.h"
#include "model/editor/editor_settings.h"
#include "model/list_model.h"
#include "platform/drawing/inplace_border.h"
#include "platform/track/push_button.h"

const EditorType* TypeOfEditor(const CWindowListCell& cell) {
    const auto settings = cell.GetEditor();
    return settings && cell.Attributes().editorVisible != ovEditorHidden ? FindEditorType(settings->editType) : nullptr;
}

void TellButtonClick(CWindowList& list, HCELL handle, const CEditorSettings& settings, int button) {
    // Looked up anew by handle, since the cell may have been removed while the button was held.
    CWindowListCell* cell = list.Model().items.FindCell(handle);
    if (!cell) return;
    const auto& buttons = settings.buttons.All();
    // A number past the configured buttons has no key, so the host gets an empty variant: with two
    // buttons, 0 and 1 send their keys and 2 sends the empty one.
    const CVariant key = button < static_cast<int>(buttons.size()) ? CVariant(buttons[button].key) : CVariant();
    list.Notifications().OnCellButtonClick(NameOf(*cell), key);
}

bool ShowButtonToolTip(CWindowList& list, CWindowListCell& cell, const CEditorSettings& settings, int button,
                       const RECT& place) {
    constexpr long Distance = 4;
    const auto& buttons = settings.buttons.All();
    if (button < 0 || button >= static_cast<int>(buttons.size())) return false;
    const ToolTipContent content = {.title = buttons[button].toolTipTitle, .caption = buttons[button].toolTip};
    if (content.IsEmpty()) return false;
    // The last point lies to the right of the button, level with its top: a right edge at 100
    // gives x = 104.
    list.ToolTip().Show(content, {NameOf(cell), place, {place.right + Distance, place.top}});
    return true;
}

bool CClosedCells::ShowsSurroundings(const CWindowListCell& cell) const {
    switch (cell.Attributes().editorVisible) {
        case ovEditorVisible:
            return true;
        case ovEditorVisibleOnFocus:
            // Both are needed: the cell has to be the focused one, and the list itself has to have
            // the keyboard focus.
            return CCellFocus(m_list).Get() == &cell && m_list.Look().HasFocus();
    }
    return false;
}

bool CClosedCells::LooksOpen(CWindowListCell& cell) const {
    // The test of the type comes before the options are read, because it is false for a cell
    // without settings.
    return cell.Attributes().editorVisible == ovEditorVisible && TypeOfEditor(cell) &&
           !cell.GetEditor()->options.GetBool(ovKeepSelBackColor);
}

bool CClosedCells::ShowsEditor(const CWindowListCell& cell) const { return TypeOfEditor(cell) != nullptr; }

// On return, room is what the border and the buttons have left for the value.
void CClosedCells::DrawSurroundings(HDC dc, CWindowListCell& cell, RECT& room) const {
    if (!TypeOfEditor(cell) || !ShowsSurroundings(cell)) return;
    const auto settings = cell.GetEditor();
    const int pressed = m_pressed.cell == &cell ? m_pressed.button : CButtonStrip::None;
    room = DrawInplaceBorder(dc, room, settings->appearance);
    CButtonStrip(*settings, room).Draw(dc, m_list.Look(), pressed);
    // The cast isn't checked at run time, so whatever is stored as the control has to be a
    // CUserControl.
    if (const auto control = std::static_pointer_cast<CUserControl>(settings->control)) {
        control->Paint(GetCurrentValue(cell), dc, room);
    }
}

void CClosedCells::DrawBeside(HDC dc, CWindowListCell& cell, RECT& room) {
    const EditorType* type = TypeOfEditor(cell);
    if (!type) return;
    const auto settings = cell.GetEditor();
    // Without a dc nothing can be painted, so only types with hasSample are called then, and their
    // drawBeside has to cope with a null dc.
    if (type->drawBeside && (dc || type->hasSample)) {
        const bool isEnabled = m_list.Look().IsSelected(cell.GetItem()) && m_editing.CanOpen(cell) && !settings->locked;
        type->drawBeside({.list = m_list.Look(),
                          .settings = *settings,
                          .value = GetCurrentValue(cell),
                          .alignment = cell.GetHAlignment(),
                          .isEnabled = isEnabled,
                          .origin = m_list.OriginOfTexts(),
                          .pictures = &m_pictures},
                         dc, room);
    }
    if (!settings->items.HasImages()) return;
    const long image = FindEntryImage(*settings, GetCurrentValue(cell));
    // The margin is taken off for the picture only and given back below. Without the second call
    // the caller would get a room that is too narrow by TextMargin on both sides.
    InflateRect(&room, -TextMargin, 0);
    DrawEntryImage(dc, m_list.Look().icons, image, cell.GetHAlignment() == RightAlignment, room);
    InflateRect(&room, TextMargin, 0);
}

std::optional<RECT> CClosedCells::DrawValue(HDC dc, CWindowListCell& cell, const RECT& room) const {
    const EditorType* type = TypeOfEditor(cell);
    // An empty result tells the caller that the type has no drawing of its own for the value.
    if (!type || !type->drawValue) return std::nullopt;
    const auto settings = cell.GetEditor();
    return type->drawValue({.list = m_list.Look(), .settings = *settings, .value = GetCurrentValue(cell)}, dc, room);
}

bool CClosedCells::IsGripAt(CWindowListCell& cell, POINT point) const {
    // Unlike ButtonAt, this asks CanOpen first: a cell whose editor can't open has no grip.
    const EditorType* type = m_editing.CanOpen(cell) ? TypeOfEditor(cell) : nullptr;
    if (!type || !type->isGripAt) return false;
    const auto settings = cell.GetEditor();
    RECT room = FindCellRoom(m_list, cell);
    if (ShowsSurroundings(cell)) {
        // With a null dc the border is only measured. The strip is built just for its effect on
        // room, so that the grip is sought in the same rectangle that DrawSurroundings leaves.
        room = DrawInplaceBorder(nullptr, room, settings->appearance);
        (void)CButtonStrip(*settings, room);
    }
    return type->isGripAt(*settings, room, point);
}

// Repeats the steps of DrawSurroundings without painting. The result carries all that PressButton
// needs: the number, the rectangle to track and whether a press opens the drop-down.
std::optional<CellButton> CClosedCells::ButtonAt(CWindowListCell& cell, POINT point) const {
    if (!TypeOfEditor(cell) || !ShowsSurroundings(cell)) return std::nullopt;
    const auto settings = cell.GetEditor();
    RECT room = DrawInplaceBorder(nullptr, FindCellRoom(m_list, cell), settings->appearance);
    const CButtonStrip buttons(*settings, room);
    const int button = buttons.At(point);
    if (button == CButtonStrip::None) return std::nullopt;
    return CellButton{button, buttons.RectOf(button), buttons.IsDropDown(button)};
}

bool CClosedCells::ShowToolTip(CWindowListCell& cell, POINT point) {
    const auto button = ButtonAt(cell, point);
    // A button is found only where TypeOfEditor gave a type, so the settings can't be null here.
    return button && ShowButtonToolTip(m_list, cell, *cell.GetEditor(), button->number, button->rect);
}

void CClosedCells::PressButton(CWindowListCell& cell, const CellButton& button) {
    const auto settings = cell.GetEditor();
    if (!settings) return;
    if (button.dropsDown) return DropDown(cell);
    const CWindowWatch window(m_list);
    const HCELL handle = cell.GetHandle();
    const auto show = [&](bool isPressed) {
        m_pressed = {isPressed ? &cell : nullptr, button.number};
        // RDW_UPDATENOW paints at once, while m_pressed holds the new state, instead of waiting
        // for a later paint message.
        RedrawWindow(m_list.GetWindow(), &button.rect, nullptr, RDW_INVALIDATE | RDW_UPDATENOW);
    };
    const auto result = track::TrackPushButton({.window = m_list.GetWindow(), .rect = button.rect, .show = show},
                                               m_list.MouseAndKeys());
    // A press that is released elsewhere or broken off isn't reported. From here on the handle
    // stands in for the cell, which may no longer exist.
    if (!window.IsGone() && result == track::PushResult::Clicked) {
        TellButtonClick(m_list, handle, *settings, button.number);
    }
}

void CClosedCells::DropDown(CWindowListCell& cell) {
    const CWindowWatch window(m_list);
    const HCELL handle = cell.GetHandle();
    CCellFocus(m_list).Set(cell);
    SelectAlone(m_list.Model().items, cell.GetItem());
    // Moving the focus and the selection can end the list or remove the cell, so neither is used
    // again before this check.
    CWindowListCell* found = window.IsGone() ? nullptr : m_list.Model().items.FindCell(handle);
    if (!found) return;
    const auto settings = found->GetEditor();
    m_editing.Open(*found);
    // Opening may fail or end the list as well, and only an open editor can drop down.
    if (!window.IsGone() && m_editing.IsOpen()) m_editing.DropDown(*settings);
}
