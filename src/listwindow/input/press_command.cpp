/*
 * Turns the facts about a press on a row into a command, without touching the list itself. It
 * finds the part that was hit, then how the row joins the selection, then whether an editor may
 * open. The expand button and the check box end this early, so such a press neither selects nor
 * edits.
 */
#include "listwindow/input/press_command.h"

namespace {

PressedPart PartOf(const RowPress& press) {
    constexpr long WithoutIndex = 0xFFFF;  // which of several icons it is stands above
    switch (press.part & WithoutIndex) {
        case ovHTExpandButton:
            return PressedPart::Expand;
        case ovHTCellCheck:
            return PressedPart::Check;
        case ovHTCellIcon:
            return PressedPart::Image;
        case ovHTCellCaption:
            return press.hasButton ? PressedPart::Button : PressedPart::Row;
        default:
            return PressedPart::Row;
    }
}

SelectionStep StepOf(const RowPress& press) {
    HeldKeys keys = press.keys;
    // Ctrl with Shift then gives a Range instead of a Toggle, and Ctrl alone counts as no key.
    if (press.selectsBlocks) keys.ctrl = false;
    if (press.isSingleSel) return press.isSelected ? SelectionStep::Focus : SelectionStep::Only;
    if (!keys.Any()) return press.isAlone ? SelectionStep::Focus : SelectionStep::Only;
    return keys.shift && !keys.ctrl ? SelectionStep::Range : SelectionStep::Toggle;
}

}  // namespace

PressCommand CommandOf(const RowPress& press) {
    PressCommand command = {.part = PartOf(press)};
    if (command.part == PressedPart::Expand || command.part == PressedPart::Check) return command;
    if (press.canSelectThere) command.selection = StepOf(press);
    const bool isInCell = press.part & ovHTCellInside;
    // Where several rows can be selected, a held key is meant for the selection, so no editor
    // opens. Ctrl counts here even with selectsBlocks, since StepOf clears it only in its own
    // copy.
    command.opensEditor = isInCell && (press.isSingleSel || !press.keys.Any());
    return command;
}
