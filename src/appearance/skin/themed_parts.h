// The control's buttons, headers and marks in the visual style of the system, where the host wants them so.
#pragma once

#include <windows.h>

enum class ThemedPart {
    Header,
    HeaderHot,
    HeaderPressed,
    FilterBarButton,
    FilterBarClose,
    FilterBar,
    Button,
    ButtonPressed,
    DropDownButton,
    DropDownButtonPressed,
    EditorButton,
    EditorButtonPressed,
    CalendarHeader,
    CalendarButton,
    CalendarButtonPressed,
    CalendarThumb,
    CalendarTrack,
    SliderTrack,
    SliderThumb,
    SpinUp,
    SpinUpPressed,
    SpinDown,
    SpinDownPressed,
    CheckBox,
    CheckBoxChecked,
    CheckBoxPartial,
    CheckBoxDisabled,
    CheckBoxCheckedDisabled,
    CheckBoxPartialDisabled,
    RadioButton,
    RadioButtonChecked,
    RadioButtonDisabled,
    RadioButtonCheckedDisabled,
    ProgressChunk,
    Progress,
    CalculatorButton,
    CalculatorButtonPressed,
};

// `visualThemes` is the host's UseVisualTheme, as bits of UIVisualThemeEnum. False when the part isn't to be drawn so
// or the system has no such style: the caller then draws its classic look.
bool DrawThemedPart(long visualThemes, ThemedPart part, HDC dc, const RECT& rect);
// The same, with every colour darkened by the tint.
bool DrawThemedPart(long visualThemes, ThemedPart part, HDC dc, const RECT& rect, COLORREF tint);
