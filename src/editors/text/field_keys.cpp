#include "editors/text/field_keys.h"

#include <algorithm>
#include <iterator>

namespace {

constexpr struct {
    WPARAM key;
    EditorOptionEnum option;  // whether the list may have it
} Keys[] = {
    {VK_LEFT, ovLeftArrow}, {VK_RIGHT, ovRightArrow}, {VK_UP, ovUpArrow},      {VK_DOWN, ovDownArrow},
    {VK_HOME, ovHomeKey},   {VK_END, ovEndKey},       {VK_PRIOR, ovPageUpKey}, {VK_NEXT, ovPageDownKey},
};

auto FindKey(WPARAM key) {
    return std::ranges::find(Keys, key, [](const auto& row) { return row.key; });
}

}  // namespace

bool LeavesLabel(WPARAM key, const CEditorOptions& options) {
    const auto found = FindKey(key);
    return found == std::end(Keys) || options.GetBool(found->option);
}

bool LeavesField(const FieldKey& press, const CEditorOptions& options) {
    if (press.key == VK_TAB) return true;
    if (press.key == VK_HOME || press.key == VK_END) return false;  // they belong to the caret
    const auto found = FindKey(press.key);
    if (found == std::end(Keys) || !options.GetBool(found->option)) return false;
    const bool isAllSelected = press.selectionStart == 0 && press.selectionEnd == press.length;
    const bool marks = press.shift && (press.key == VK_LEFT || press.key == VK_RIGHT);
    if (isAllSelected && !press.isMultiLine && !marks) return true;
    const bool onlyWhenAllSelected = options.GetLong(found->option) == 1;
    if (press.shift || onlyWhenAllSelected) return false;
    switch (press.key) {
        case VK_LEFT:
            return !press.isMultiLine && !press.isHeld && press.selectionStart == 0;
        case VK_RIGHT:
            return !press.isMultiLine && !press.isHeld && press.selectionEnd == press.length;
        case VK_UP:
            return !press.isMultiLine || (press.isFirstLine && !press.isHeld);
        case VK_DOWN:
            return !press.isMultiLine || (press.isLastLine && !press.isHeld);
        default:
            return !press.isMultiLine;
    }
}
