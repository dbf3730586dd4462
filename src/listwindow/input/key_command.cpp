/*
 * Maps a key and the state of the list to a command through a table that is searched from the top.
 * The functions after it answer separate questions about the same keys: how the selection follows,
 * what belongs to a text field and when an editor should open. They keep no state and depend only
 * on their arguments, apart from IsWriting, which asks the keyboard layout.
 */
#include "listwindow/input/key_command.h"

#include <algorithm>
#include <iterator>
#include <string_view>

namespace {

using Condition = bool (*)(const KeyPress& press);

bool Always(const KeyPress&) { return true; }
bool WithCtrl(const KeyPress& press) { return press.keys.ctrl; }
bool WithShift(const KeyPress& press) { return press.keys.shift; }
bool WhenSearching(const KeyPress& press) { return press.autoSearch; }
// Where there is nothing to expand, and beside the tree, signs are typed.
bool WhenExpanding(const KeyPress& press) { return press.expandOnKeys && press.showsButton && !press.isBesideTree; }

// The first row that holds for a key counts.
constexpr struct {
    WPARAM key;
    KeyCommand command;
    // Narrower conditions have to stand above a key's Always row, which would hide them otherwise.
    // VK_LEFT collapses an expanded row that has children, and moves one cell to the left in other
    // cases.
    Condition holds;
} Table[] = {
    {VK_UP, KeyCommand::RowAbove, Always},
    {VK_DOWN, KeyCommand::RowBelow, Always},
    {VK_PRIOR, KeyCommand::PageUp, Always},
    {VK_NEXT, KeyCommand::PageDown, Always},
    {VK_HOME, KeyCommand::FirstRow, Always},
    {VK_END, KeyCommand::LastRow, Always},
    {VK_LEFT, KeyCommand::Collapse,
     [](const KeyPress& press) { return press.expandOnKeys && press.hasChildren && press.isExpanded; }},
    {VK_LEFT, KeyCommand::CellLeft, Always},
    {VK_RIGHT, KeyCommand::Expand,
     [](const KeyPress& press) { return press.expandOnKeys && press.showsButton && !press.isExpanded; }},
    {VK_RIGHT, KeyCommand::CellRight, Always},
    {VK_TAB, KeyCommand::PreviousColumn, WithShift},
    {VK_TAB, KeyCommand::NextColumn, Always},
    {VK_SPACE, KeyCommand::ToggleSelected, [](const KeyPress& press) { return press.keys.ctrl && !press.isSingleSel; }},
    {VK_MULTIPLY, KeyCommand::ExpandAll, [](const KeyPress& press) { return press.expandOnKeys && press.keys.ctrl; }},
    {VK_MULTIPLY, KeyCommand::ExpandBelow, WhenExpanding},
    {VK_ADD, KeyCommand::Expand, WhenExpanding},
    {VK_SUBTRACT, KeyCommand::Collapse, WhenExpanding},
    {VK_BACK, KeyCommand::ShortenSearch, WhenSearching},
    {VK_F3, KeyCommand::SearchOn, WhenSearching},
    {'Z', KeyCommand::Undo, WithCtrl},
    {'Y', KeyCommand::Redo, WithCtrl},
    {VK_F2, KeyCommand::OpenEditor, [](const KeyPress& press) { return press.autoEdit; }},
    {VK_F4, KeyCommand::OpenEditor, [](const KeyPress& press) { return press.autoEdit; }},
};

}  // namespace

KeyCommand CommandOf(const KeyPress& press) {
    // AltGr arrives as Ctrl with Alt; without this line, AltGr with Z would undo instead of
    // typing.
    if (press.keys.ctrl && press.keys.alt) return KeyCommand::None;  // it types
    const auto found =
        std::ranges::find_if(Table, [&](const auto& row) { return row.key == press.key && row.holds(press); });
    return found == std::end(Table) ? KeyCommand::None : found->command;
}

bool IsTreeSign(WPARAM key) { return key == VK_MULTIPLY || key == VK_ADD || key == VK_SUBTRACT; }

// Ctrl is tested before Shift, so both together move the focus and leave the range alone. Toggle
// remains for a held key that is neither of them.
SelectionStep StepOfKeys(HeldKeys keys, bool isSingleSel) {
    if (isSingleSel || !keys.Any()) return SelectionStep::Only;
    if (keys.ctrl) return SelectionStep::Focus;
    return keys.shift ? SelectionStep::Range : SelectionStep::Toggle;
}

// The virtual key codes from VK_PRIOR to VK_DOWN are contiguous: Page Up, Page Down, End, Home and
// the four arrows.
bool LeavesCell(WPARAM key) { return key >= VK_PRIOR && key <= VK_DOWN; }

// MapVirtualKeyW gives 0 for keys without a character, such as the arrows. Tab, Enter and Escape
// do have one, and are kept out by the lower bound.
bool IsWriting(WPARAM key) {
    return key == VK_BACK || (key >= VK_SPACE && MapVirtualKeyW(static_cast<UINT>(key), MAPVK_VK_TO_CHAR));
}

bool IsForText(WPARAM key, HeldKeys keys, bool hasLines) {
    constexpr WPARAM Always[] = {VK_BACK, VK_DELETE, VK_INSERT, VK_HOME, VK_END, VK_LEFT, VK_RIGHT};
    constexpr WPARAM InLines[] = {VK_RETURN, VK_UP, VK_DOWN};
    constexpr WPARAM WithCtrl[] = {'A', 'C', 'V', 'X', 'Z'};
    const auto isAmong = [&](const auto& some) { return std::ranges::find(some, key) != std::end(some); };
    if (isAmong(Always) || (hasLines && isAmong(InLines))) return true;
    // With Ctrl alone, only the listed letters belong to the text: Ctrl+C does, Ctrl+B doesn't.
    // Ctrl with Alt goes to IsWriting, as it may type a character.
    return keys.ctrl && !keys.alt ? isAmong(WithCtrl) : IsWriting(key);
}

bool IsText(wchar_t character, HeldKeys keys) {
    constexpr std::wstring_view Commands = L"\b\x03\x16\x18\x1A";  // Backspace, and Ctrl with C, V, X and Z
    // Ctrl and Alt must be both up or both down, the latter for AltGr. Of the control characters,
    // Enter, Tab and Escape aren't among the commands and are refused.
    return character < L' ' ? Commands.find(character) != Commands.npos : keys.ctrl == keys.alt;
}

// The bound at VK_SPACE leaves out Backspace, which IsWriting accepts. Where several rows can be
// selected, Shift with an arrow extends the range, and no editor should open on the way.
bool AsksForEditor(WPARAM key, HeldKeys keys, bool isSingleSel) {
    if (key >= VK_SPACE && IsWriting(key)) return keys.ctrl == keys.alt;
    return LeavesCell(key) && (isSingleSel || !keys.shift);
}
