/*
 * Paints the small signs in rows with GDI, each from its rectangle and a few flags. An expand
 * button goes from its style through a table to one painter; the boxed and rounded ones share the
 * sign, whose colour is chosen against the face, while the arrow stands alone in the ink colour.
 * Check boxes and radio buttons share one path, which tries the host's image, then the theme, then
 * the shared icon, and stops at the first that succeeds. Nothing is kept between calls.
 */
#include "cells/glyphs.h"

#include <algorithm>
#include <span>

#include "appearance/skin/themed_parts.h"
#include "cells/list_look.h"
#include "platform/dpi.h"
#include "platform/drawing/brightness.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/icon_list.h"
#include "platform/drawing/shared_images.h"

namespace {

// The exact middle pixel only where the size is odd: 9 pixels from 0 give 4, with four on either
// side. Of 10 it is 5, the right or lower one of the middle two.
POINT MiddleOf(const RECT& rect) { return {rect.left + Width(rect) / 2, rect.top + Height(rect) / 2}; }

void DrawFrame(HDC dc, const RECT& rect, COLORREF colour) {
    const CGdiBrush brush(CreateSolidBrush(colour));
    FrameRect(dc, &rect, brush);
}

// A minus, or a plus where there is something to open.
void DrawSign(HDC dc, const RECT& rect, bool isExpanded, COLORREF colour) {
    constexpr long Margin = 2;  // between it and the frame
    const auto [x, y] = MiddleOf(rect);
    // The bar is 2 * half + 1 pixels thick, so always odd and even on both sides of the middle: a
    // scaled 1 or 2 gives one pixel, 3 gives three.
    const long half = (DPIScaleX(1) - 1) / 2;  // lines grow with the screen, and stay in the middle
    FillSolid(dc, {rect.left + Margin, y - half, rect.right - Margin, y + half + 1}, colour);
    if (!isExpanded) FillSolid(dc, {x - half, rect.top + Margin, x + half + 1, rect.bottom - Margin}, colour);
}

COLORREF SignOn(COLORREF face) { return IsDark(face) ? RGB(255, 255, 255) : RGB(0, 0, 0); }

void DrawPlus(HDC dc, const RECT& rect, bool isExpanded, bool, const ButtonColours& colours) {
    // Each step paints over the one before, so the face has to come first and would otherwise hide
    // the frame and the sign.
    FillSolid(dc, rect, colours.face);
    DrawFrame(dc, rect, colours.frame);
    DrawSign(dc, rect, isExpanded, SignOn(colours.face));
}

// A triangle points at what is closed, and down at what is open.
void DrawArrow(HDC dc, const RECT& rect, bool isExpanded, bool isOnRight, const ButtonColours& colours) {
    const long half = Width(rect) / 2;
    const auto [x, y] = MiddleOf(rect);
    // Draws one-pixel strips that get shorter by a pixel at both ends. With a width of 9, half is
    // 4 and the strips are 9, 7, 5, 3 and 1 long, from y - 2 to y + 2 when open. A closed one does
    // the same in columns, the longest at the left, or at the right where isOnRight mirrors it.
    for (long line = 0; line <= half; line++) {
        const long reach = half - line;
        if (isExpanded) {
            const long top = y - half / 2 + line;
            FillSolid(dc, {x - reach, top, x + reach + 1, top + 1}, colours.ink);
        } else {
            const long left = isOnRight ? x + half / 2 - line : x - half / 2 + line;
            FillSolid(dc, {left, y - reach, left + 1, y + reach + 1}, colours.ink);
        }
    }
}

void DrawRounded(HDC dc, const RECT& rect, bool isExpanded, const ButtonColours& colours, int corner) {
    const COLORREF sign = SignOn(colours.face);
    const CGdiPen pen(CreatePen(PS_SOLID, 1, sign));
    const CGdiBrush brush(CreateSolidBrush(colours.face));
    // Declared after the pen and the brush, so that these selections are destroyed before them:
    // GDI objects mustn't be deleted while a device context holds them.
    const CSelectObject withPen(dc, pen);
    const CSelectObject withBrush(dc, brush);
    // RoundRect leaves out the right and bottom edge it is given, so the outline runs one pixel
    // outside the rectangle on all four sides.
    RoundRect(dc, rect.left - 1, rect.top - 1, rect.right + 1, rect.bottom + 1, corner, corner);
    DrawSign(dc, rect, isExpanded, sign);
}

void DrawCircle(HDC dc, const RECT& rect, bool isExpanded, bool, const ButtonColours& colours) {
    // The outline is two pixels wider than the rectangle, and corners as wide as all of it meet in
    // a circle: 11 for a width of 9.
    DrawRounded(dc, rect, isExpanded, colours, Width(rect) + 2);
}

void DrawWindowsPlus(HDC dc, const RECT& rect, bool isExpanded, bool, const ButtonColours& colours) {
    DrawRounded(dc, rect, isExpanded, colours, DPIScaleX(4));
}

// How a box or a button looks in each of its states.
struct StateLook {
    ThemedPart themed;
    ThemedPart disabled;
    SharedIcon icon;
};

// One index picks from both spans, so images needs at least as many entries as looks, in the same
// order, and looks mustn't be empty.
void DrawState(HDC dc, const RECT& rect, long state, bool isEnabled, const IListLook& look,
               std::span<const long> images, std::span<const StateLook> looks) {
    // A state past the end is drawn as the last one, so a radio button of state 2 looks like one
    // of state 1.
    const size_t index = std::clamp<size_t>(state, 0, looks.size() - 1);
    // Images count from 1 and 0 means none, so an entry of 3 draws icon 2. If the icon can't be
    // drawn, the next ways are tried.
    if (images[index] && look.Icons().DrawIcon(images[index] - 1, dc, rect, isEnabled)) return;
    const StateLook& shown = looks[index];
    if (DrawThemedPart(look.VisualThemes(), isEnabled ? shown.themed : shown.disabled, dc, rect)) return;
    isEnabled ? DrawSharedIcon(dc, rect, shown.icon) : DrawIconIn(dc, rect, GetSharedIcon(shown.icon), false);
}

}  // namespace

void DrawExpandButton(HDC dc, const RECT& rect, ExpandButtonEnum style, bool isExpanded, bool isOnRight,
                      const ButtonColours& colours) {
    using Painter = void (*)(HDC, const RECT&, bool, bool, const ButtonColours&);
    // Stands in the order of the enumeration, counted from ovPlus; a null entry draws nothing.
    static constexpr Painter Painters[] = {DrawPlus, nullptr, DrawArrow, DrawCircle, DrawWindowsPlus};
    // A style below ovPlus becomes a huge number here, so the one comparison with the size covers
    // both ends.
    const size_t index = static_cast<size_t>(style - ovPlus);
    if (index < std::size(Painters) && Painters[index]) Painters[index](dc, rect, isExpanded, isOnRight, colours);
}

void DrawCheckGlyph(HDC dc, const RECT& rect, long state, bool isEnabled, const IListLook& look) {
    static constexpr StateLook Looks[] = {
        {ThemedPart::CheckBox, ThemedPart::CheckBoxDisabled, SharedIcon::CheckOff},
        {ThemedPart::CheckBoxChecked, ThemedPart::CheckBoxCheckedDisabled, SharedIcon::CheckOn},
        {ThemedPart::CheckBoxPartial, ThemedPart::CheckBoxPartialDisabled, SharedIcon::CheckPartial}};
    DrawState(dc, rect, state, isEnabled, look, look.Settings().checkImage, Looks);
}

void DrawRadioGlyph(HDC dc, const RECT& rect, long state, bool isEnabled, const IListLook& look) {
    static constexpr StateLook Looks[] = {
        {ThemedPart::RadioButton, ThemedPart::RadioButtonDisabled, SharedIcon::RadioOff},
        {ThemedPart::RadioButtonChecked, ThemedPart::RadioButtonCheckedDisabled, SharedIcon::RadioOn}};
    DrawState(dc, rect, state, isEnabled, look, look.Settings().radioImage, Looks);
}
