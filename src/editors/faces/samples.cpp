/*
 * Paints the sample of a colour, font or picture in a closed cell. The functions first cut the
 * sample's place from the room, so that the caller's text begins behind it, and paint only
 * afterwards. The cutting doesn't depend on the context, so a call with a null one just measures.
 * Where a cell shows no text, the room is left with no width.
 */
#include "editors/faces/samples.h"

#include <algorithm>

#include "cells/list_look.h"
#include "editors/editor_types.h"
#include "model/editor/editor_settings.h"
#include "platform/com/variant_text.h"
#include "platform/dpi.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/picture_stamps.h"
#include "platform/drawing/picture_value.h"
#include "platform/drawing/stored_object.h"

namespace {

constexpr long Margin = 2;  // between the sample and the text

// In the middle of the height, and no larger than the room.
RECT Cut(SIZE size, bool isAtRight, RECT& room) {
    // The sample is limited first, and the margin is cut only as far as there is room. In a room
    // of 40 by 20, a sample of 13 by 13 at the left has its top at 3, and the text begins at 15.
    size = {std::min<long>(size.cx, Width(room)), std::min<long>(size.cy, Height(room))};
    const long left = isAtRight ? room.right - size.cx : room.left;
    const long top = room.top + (Height(room) - size.cy) / 2;
    const long cut = std::min<long>(size.cx + Margin, Width(room));
    isAtRight ? room.right -= cut : room.left += cut;
    return {left, top, left + size.cx, top + size.cy};
}

// On the side where the text begins.
RECT Cut(const ClosedEditor& cell, SIZE size, RECT& room) {
    return Cut(size, cell.hasSampleAtRight || cell.list.Settings().rightToLeft, room);
}

void DrawColourIn(const RECT& place, const ClosedEditor& cell, HDC dc) {
    if (!dc) return;
    FillSolid(dc, place, ColourValue(VariantToLong(cell.value)));
    FrameRect(dc, &place, GetSysColorBrush(COLOR_WINDOWTEXT));
}

}  // namespace

void DrawColourSample(const ClosedEditor& cell, HDC dc, RECT& room) {
    constexpr int Size = 13;
    DrawColourIn(Cut(cell, DPIScaleSize(Size, Size), room), cell, dc);
}

// Unless it shows names, the colour is all there is to see.
void DrawColourOfList(const ClosedEditor& cell, HDC dc, RECT& room) {
    constexpr int Size = 14;
    const bool hasName = cell.settings.options.GetBool(ovColorListShowName);
    RECT place = hasName ? Cut(cell, DPIScaleSize(Size, Size), room) : room;
    if (!hasName) {
        InflateRect(&place, -Margin, -Margin);
        room.right = room.left;
    }
    // The place has been cut even for an empty value, so that texts line up; drawing it would show
    // a colour that the cell doesn't hold.
    if (cell.value.vt != VT_EMPTY) DrawColourIn(place, cell, dc);
}

void DrawFontSample(const ClosedEditor& cell, HDC dc, RECT& room) {
    constexpr int BoxWidth = 24, Points = 8, PointsOfInch = 72;
    RECT place = Cut(cell, {DPIScaleX(BoxWidth), Height(room)}, room);
    if (!dc) return;
    const ListSettings& settings = cell.list.Settings();
    DrawColour(cell.list.Elements(), settings.selBackColor, dc, place);

    const std::wstring name = VariantToText(cell.value);
    LOGFONTW font = {};
    // A negative height measures the characters without their internal leading. At 96 DPI, 8
    // points are 10.67 pixels, which MulDiv rounds to 11.
    font.lfHeight = -MulDiv(Points, ProcessDPI().CurrentY(), PointsOfInch);
    font.lfCharSet = DEFAULT_CHARSET;
    // Longer names are cut to leave the last element, which is still zero, as the terminator.
    name.copy(font.lfFaceName, std::size(font.lfFaceName) - 1);
    const CGdiFont sample(CreateFontIndirectW(&font));
    // Declared after the font, so it is destroyed before it: a font mustn't be deleted while a
    // context has it selected.
    const CSelectObject selected(dc, sample);
    const int mode = SetBkMode(dc, TRANSPARENT);
    const COLORREF before = SetTextColor(dc, ColourValue(settings.selForeColor));
    DrawTextW(dc, L"abc", 3, &place, DT_SINGLELINE | DT_VCENTER | DT_CENTER);
    SetTextColor(dc, before);
    SetBkMode(dc, mode);
}

void DrawPictureSample(const ClosedEditor& cell, HDC dc, RECT& room) {
    const bool hasText = cell.settings.options.GetBool(ovShowPictureType);
    const bool hasPicture = !PictureValueName(cell.value).empty();
    const RECT whole = room;
    RECT place = room;
    if (!hasText) {
        room.right = room.left;
    } else if (hasPicture) {
        // A square as large as the shorter side allows. Its side follows the alignment of the
        // text, not the reading direction as in the other samples. A cell without a picture cuts
        // nothing and leaves its text the whole room.
        const long side = std::min(Width(whole), Height(whole));
        place = Cut({side, side}, cell.alignment == RightAlignment, room);
    }
    if (!dc || !hasPicture) return;
    // Where stamps are kept they do the drawing; otherwise a picture is made from the value for
    // this one call.
    if (cell.pictures) {
        cell.pictures->Draw(dc, place, cell.value, cell.origin);
    } else {
        CPictureValue(cell.value, cell.origin).Draw(dc, place);
    }
    if (hasText) FrameRect(dc, &place, GetSysColorBrush(COLOR_WINDOWTEXT));
}
