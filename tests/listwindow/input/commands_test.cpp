// Presses and keys as tables: what lies under the mouse or has the focus, and what it leads to.
#include <gtest/gtest.h>

#include "listwindow/input/key_command.h"

namespace {

// Windows reports AltGr as Ctrl and Alt held together, so a check for Ctrl alone would mistake
// typed characters for commands.
constexpr HeldKeys Shift = {.shift = true}, Ctrl = {.ctrl = true}, AltGr = {.ctrl = true, .alt = true};

TEST(PressCommand, ComesFromWhatLiesUnderTheMouse) {
    using enum SelectionStep;
    // A press is taken as one on a single-selection list unless a case says otherwise. There a
    // selected row only gets the focus, while among many the selection shrinks to the pressed row.
    // Shift and Ctrl give Range and Toggle, but where blocks are selected Ctrl gives Only. A press
    // where nothing can be selected keeps its part and has no selection step.
    const struct {
        const char* what;
        RowPress press;
        PressCommand expected;
    } cases[] = {
        {"expand button", {.part = ovHTExpandButton}, {PressedPart::Expand}},
        {"check box", {.part = ovHTCellCheck}, {PressedPart::Check}},
        {"caption", {.part = ovHTCellCaption}, {PressedPart::Row, Only, true}},
        {"button", {.part = ovHTCellCaption, .hasButton = true}, {PressedPart::Button, Only, true}},
        {"third icon", {.part = ovHTCellIcon | 2 << 16}, {PressedPart::Image, Only, true}},
        {"before the cell", {.part = ovHTCellIndent}, {PressedPart::Row, Only}},
        {"selected row", {.part = ovHTCellCaption, .isSelected = true}, {PressedPart::Row, Focus, true}},
        {"beside the one column", {.part = ovHTCellCaption, .canSelectThere = false}, {PressedPart::Row, {}, true}},
        {"one of many",
         {.part = ovHTCellCaption, .isSingleSel = false, .isSelected = true},
         {PressedPart::Row, Only, true}},
        {"with Shift", {.part = ovHTCellCaption, .keys = Shift, .isSingleSel = false}, {PressedPart::Row, Range}},
        {"with Ctrl", {.part = ovHTCellCaption, .keys = Ctrl, .isSingleSel = false}, {PressedPart::Row, Toggle}},
        {"Ctrl where blocks are selected",
         {.part = ovHTCellCaption, .keys = Ctrl, .isSingleSel = false, .selectsBlocks = true},
         {PressedPart::Row, Only}},
    };
    for (const auto& test : cases) EXPECT_TRUE(CommandOf(test.press) == test.expected) << test.what;
}

TEST(KeyCommand, DependsOnTheRowAndTheSettings) {
    using enum KeyCommand;
    // Right opens a closed row that shows a button, even if it has no children yet. Left closes an
    // open row only if it has children; otherwise both keys move between cells. Keys without a
    // command give None, as does VK_ADD with AltGr, which belongs to typing.
    const struct {
        const char* what;
        KeyPress press;
        KeyCommand expected;
    } cases[] = {
        {"right on a closed row", {.key = VK_RIGHT, .showsButton = true}, Expand},
        {"right on an open row",
         {.key = VK_RIGHT, .isExpanded = true, .hasChildren = true, .showsButton = true},
         CellRight},
        {"left on an open row", {.key = VK_LEFT, .isExpanded = true, .hasChildren = true}, Collapse},
        {"left on an open row without children", {.key = VK_LEFT, .isExpanded = true, .showsButton = true}, CellLeft},
        {"keys that don't expand", {.key = VK_RIGHT, .expandOnKeys = false, .showsButton = true}, CellRight},
        {"shift tab", {.key = VK_TAB, .keys = Shift}, PreviousColumn},
        {"space", {.key = VK_SPACE}, None},
        {"ctrl space", {.key = VK_SPACE, .keys = Ctrl, .isSingleSel = false}, ToggleSelected},
        {"ctrl star", {.key = VK_MULTIPLY, .keys = Ctrl}, ExpandAll},
        {"F3 without search", {.key = VK_F3, .autoSearch = false}, None},
        {"AltGr types", {.key = VK_ADD, .keys = AltGr}, None},
        {"a letter", {.key = 'A'}, None},
    };
    for (const auto& test : cases) EXPECT_EQ(CommandOf(test.press), test.expected) << test.what;
}

TEST(KeyCommand, AnEditorIsAskedForByKeysThatLeadToACellOrType) {
    // Ctrl+A is a command and asks for no editor, but AltGr+Q types a character and does. Shift
    // with an arrow extends the selection where many rows can be selected; with single selection
    // it simply leads to the next cell, so an editor is wanted there.
    const struct {
        WPARAM key;
        HeldKeys keys;
        bool isSingleSel;
        bool expected;
    } cases[] = {{'A', {}, true, true},        {'A', Ctrl, true, false},       {'Q', AltGr, true, true},
                 {VK_DOWN, {}, false, true},   {VK_DOWN, Shift, false, false}, {VK_DOWN, Shift, true, true},
                 {VK_ESCAPE, {}, true, false}, {VK_F5, {}, true, false}};
    for (const auto& [key, keys, isSingleSel, expected] : cases) {
        EXPECT_EQ(AsksForEditor(key, keys, isSingleSel), expected) << key;
    }
}

}  // namespace
