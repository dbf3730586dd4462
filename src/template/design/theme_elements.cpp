/*
 * Holds the table of visual style classes with the number of states of their parts, and writes a
 * chosen element as the text that names it as a skin source.
 */
#include "template/design/theme_elements.h"

// Tab with part 2 and state 3 gives "XP:Tab 2 3". className must not be null, so the table's
// nameless entry can't be used here.
std::wstring ThemeElement::Source() const {
    return std::wstring(L"XP:") + className + L' ' + std::to_wstring(part) + L' ' + std::to_wstring(state);
}

// Index 0 stands for part 1: Edit with {7, 0} has seven states in part 1 and none in part 2. Built
// at the first call; the reference stays valid afterwards.
const std::vector<ThemeClass>& ThemeClasses() {
    static const std::vector<ThemeClass> classes = {
        {L"Button", {5, 8, 12, 2, 0}},
        {L"Combobox", {4}},
        {L"Edit", {7, 0}},
        {L"ExplorerBar", {0, 3, 6, 3, 0, 3, 3, 0, 0, 3, 3, 0}},
        {L"Header", {3, 3, 3, 2}},
        {L"ListView", {5, 0, 0, 0, 0}},
        {L"Menu", {3, 3, 3, 3, 3, 3}},
        {L"Progress", {0, 0, 0, 0}},
        {L"Rebar", {0, 0, 0, 3, 0}},
        {L"ScrollBar", {16, 4, 4, 4, 4, 4, 4, 0, 0, 2}},
        {L"Spin", {4, 4, 4, 4}},
        {L"StartPanel", {0, 0, 3, 0, 0, 0, 0, 0, 3}},
        {L"Status", {0, 0, 0}},
        {L"Tab", {5, 5, 5, 5, 5, 5, 5, 5, 0, 0}},
        {L"TaskBand", {0, 0, 0}},
        {L"TaskBar", {0, 0, 0, 0, 0, 0, 0, 0}},
        {L"Toolbar", {6, 6, 6, 6, 6, 6}},
        {L"Tooltip", {2, 2, 2, 2, 3}},
        {L"Trackbar", {1, 1, 5, 5, 5, 5, 5, 5, 1, 1}},
        {L"TreeView", {5, 2, 0}},
        {L"Window", {3, 3, 3, 3, 3, 3, 2, 2, 2, 2, 2, 2, 4, 4, 4, 4, 4, 4, 4,
                     4, 4, 4, 4, 4, 4, 4, 4, 4, 0, 0, 0, 0, 0, 0, 0, 0, 0}},
        {nullptr, {}},
        {L"Clock", {1}},
        {L"MenuBand", {6, 0}},
        {L"Page", {4, 4, 4, 4}},
        {L"TrayNotify", {0, 0, 0}},
    };
    return classes;
}
