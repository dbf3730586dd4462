/*
 * Draws a part of a control with the system's theme. A ThemedPart is the index of a row with the
 * names and numbers the theme knows it by, and it is drawn only if the row's group is among the
 * bits of visualThemes and a theme is active. The tinted overload draws through the plain one into
 * a copy and merges the colour in on the way back. Both return false when the part was not drawn.
 */
#include "appearance/skin/themed_parts.h"

#include <iterator>

#include "platform/drawing/gdi.h"
#include "platform/drawing/theme.h"
#include "typelib/ovtrovel.h"

namespace {

// As the system names them, in the order of ThemedPart.
constexpr struct {
    UIVisualThemeEnum group;
    const wchar_t* className;
    int part;
    int state;
} Parts[] = {
    {ovHeaderVisualTheme, L"HEADER", 1, 1},     {ovHeaderVisualTheme, L"HEADER", 1, 2},
    {ovHeaderVisualTheme, L"HEADER", 1, 3},     {ovFilterBarVisualTheme, L"WINDOW", 16, 1},
    {ovFilterBarVisualTheme, L"WINDOW", 19, 1}, {ovFilterBarVisualTheme, L"HEADER", 1, 1},
    {ovButtonsVisualTheme, L"BUTTON", 1, 1},    {ovButtonsVisualTheme, L"BUTTON", 1, 3},
    {ovButtonsVisualTheme, L"COMBOBOX", 1, 1},  {ovButtonsVisualTheme, L"COMBOBOX", 1, 3},
    {ovButtonsVisualTheme, L"BUTTON", 1, 1},    {ovButtonsVisualTheme, L"BUTTON", 1, 3},
    {ovCalendarVisualTheme, L"HEADER", 1, 1},   {ovCalendarVisualTheme, L"BUTTON", 1, 1},
    {ovCalendarVisualTheme, L"BUTTON", 1, 3},   {ovCalendarVisualTheme, L"TRACKBAR", 5, 1},
    {ovCalendarVisualTheme, L"TRACKBAR", 1, 1}, {ovSliderVisualTheme, L"TRACKBAR", 1, 1},
    {ovSliderVisualTheme, L"TRACKBAR", 3, 1},   {ovSpinVisualTheme, L"SPIN", 1, 1},
    {ovSpinVisualTheme, L"SPIN", 1, 3},         {ovSpinVisualTheme, L"SPIN", 2, 1},
    {ovSpinVisualTheme, L"SPIN", 2, 3},         {ovCheckBoxVisualTheme, L"BUTTON", 3, 1},
    {ovCheckBoxVisualTheme, L"BUTTON", 3, 5},   {ovCheckBoxVisualTheme, L"BUTTON", 3, 9},
    {ovCheckBoxVisualTheme, L"BUTTON", 3, 4},   {ovCheckBoxVisualTheme, L"BUTTON", 3, 8},
    {ovCheckBoxVisualTheme, L"BUTTON", 3, 12},  {ovCheckBoxVisualTheme, L"BUTTON", 2, 1},
    {ovCheckBoxVisualTheme, L"BUTTON", 2, 5},   {ovCheckBoxVisualTheme, L"BUTTON", 2, 4},
    {ovCheckBoxVisualTheme, L"BUTTON", 2, 8},   {ovProgressVisualTheme, L"PROGRESS", 3, 1},
    {ovProgressVisualTheme, L"PROGRESS", 1, 1}, {ovCalculatorVisualTheme, L"BUTTON", 1, 1},
    {ovCalculatorVisualTheme, L"BUTTON", 1, 3},
};
// Catches a missing or surplus row, but not two rows in the wrong order: a new part needs its row
// at the same position as its enumerator.
static_assert(std::size(Parts) == static_cast<size_t>(ThemedPart::CalculatorButtonPressed) + 1);

}  // namespace

bool DrawThemedPart(long visualThemes, ThemedPart part, HDC dc, const RECT& rect) {
    const auto& row = Parts[static_cast<size_t>(part)];
    return visualThemes & row.group && IsXPThemeActive() &&
           Themes().DrawThemePart(dc, rect, row.className, row.part, row.state);
}

bool DrawThemedPart(long visualThemes, ThemedPart part, HDC dc, const RECT& rect, COLORREF tint) {
    const int width = Width(rect);
    const int height = Height(rect);
    const CMemoryContext copy(width, height);
    if (!copy) return false;
    // Themed parts can be partly transparent, so the copy starts with what already lies there.
    BitBlt(copy, 0, 0, width, height, dc, rect.left, rect.top, SRCCOPY);
    if (!DrawThemedPart(visualThemes, part, copy, {0, 0, width, height})) return false;
    const CGdiBrush brush(CreateSolidBrush(tint));
    const CSelectObject selected(dc, brush);
    // MERGECOPY ANDs the copy with the brush selected in dc, the target: under RGB(255, 255, 0)
    // white turns yellow and black stays black. The background in the copy is tinted too.
    return BitBlt(dc, rect.left, rect.top, width, height, copy, 0, 0, MERGECOPY);
}
