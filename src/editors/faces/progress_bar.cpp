/*
 * Paints a value from 0 to 100 as a bar one text line high, with the caption beside or over it,
 * and returns where the caption stands. The context must already have the cell's font and text
 * colour, as both the measures and the text use them.
 */
#include "editors/faces/progress_bar.h"

#include <algorithm>

#include "appearance/skin/themed_parts.h"
#include "cells/list_look.h"
#include "editors/editor_types.h"
#include "model/editor/editor_settings.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/aligned.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/system_colour.h"
#include "platform/drawing/text_alignment.h"

RECT DrawProgressBar(const ClosedEditor& cell, HDC dc, RECT room) {
    InflateRect(&room, -TextMargin, 0);
    const CEditorOptions& options = cell.settings.options;
    const long alignment = options.GetLong(ovProgressBarAlignment) & 3;
    const std::wstring caption = VariantToText(cell.settings.GetCaption(cell.value));

    SIZE widest = {};
    GetTextExtentPoint32W(dc, L"100%", 4, &widest);
    // The widest caption counts, not the cell's own, so that bars have the same length in each
    // row. In a room 100 wide with 32 kept, the bar ends at 68, or runs from 32 to 100 when the
    // text is at the left.
    const long kept = alignment == CenterAlignment ? 0 : widest.cx + 2;
    RECT bar = room;
    bar.top += (Height(room) - widest.cy) / 2;
    bar.bottom = bar.top + widest.cy;
    bar.right -= kept;
    if (alignment == LeftAlignment) OffsetRect(&bar, kept, 0);

    if (const long width = Width(bar); width > 0) {
        const long frame = options.GetLong(ovProgressBarMarkTicker);
        if (frame == -1) {
            if (!DrawThemedPart(cell.list.VisualThemes(), ThemedPart::Progress, dc, bar)) DrawFocusRect(dc, &bar);
        } else if (frame) {
            DrawColour(cell.list.Elements(), frame, dc, bar);
        }
        const double percent = std::clamp(VariantToNumber(cell.value), 0.0, 100.0);
        // Fractions of a percent are cut off: 45.9 in a bar 200 wide fills 90. The inset of one
        // pixel then turns 0 percent into an empty rectangle, which isn't drawn.
        RECT filled = {bar.left, bar.top, bar.left + width * static_cast<long>(percent) / 100, bar.bottom};
        InflateRect(&filled, -1, -1);
        const OLE_COLOR colour = options.GetLong(ovProgressBarBackColor);
        // The theme's own filling replaces only the usual highlight colour; another colour is
        // painted as it was set.
        const bool isUsual = colour == SystemColour(COLOR_HIGHLIGHT);
        if (filled.left < filled.right &&
            !(isUsual && DrawThemedPart(cell.list.VisualThemes(), ThemedPart::ProgressChunk, dc, filled))) {
            DrawColour(cell.list.Elements(), colour, dc, filled);
        }
    }
    // Over the bar the text of a selected row couldn't be read.
    const ListSettings& settings = cell.list.Settings();
    const COLORREF colour = GetTextColor(dc);
    const bool isUnreadable = alignment == CenterAlignment && colour == ColourValue(settings.selForeColor);
    if (isUnreadable) SetTextColor(dc, ColourValue(settings.foreColor));
    const UINT flags = DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX | AlignmentFlag(alignment);
    DrawTextW(dc, caption.data(), static_cast<int>(caption.size()), &room, flags);
    SetTextColor(dc, colour);

    SIZE size = {};
    GetTextExtentPoint32W(dc, caption.data(), static_cast<int>(caption.size()), &size);
    // Uses the flags of the drawing above, so the rectangle matches where DrawTextW put the text.
    const long left = room.left + Aligned(Width(room) - size.cx, PlaceAcross(flags));
    const long top = room.top + Aligned(Height(room) - size.cy, PlaceDown(flags));
    RECT text = {left, top, left + size.cx, top + size.cy};
    InflateRect(&text, TextMargin, TextMargin);
    return text;
}
