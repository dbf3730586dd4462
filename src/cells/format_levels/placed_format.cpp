/*
 * Paints a layout at its corner and finds the links in its captions. Parts are relative to the
 * layout, so PlaceOf moves them by the corner, and RoomOf also leaves out the border. PaintFormat
 * takes the parts in their order, which puts a group's colour beneath its contents, and then draws
 * borders and numbers over them. LinkAt places captions by the same function as painting does, so
 * that hits agree with what is seen.
 */
#include "cells/format_levels/placed_format.h"

#include <algorithm>
#include <string>

#include "cells/cell_layout.h"
#include "cells/cell_texts.h"
#include "cells/list_look.h"
#include "cells/shown_cell.h"
#include "platform/drawing/aligned.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/drawing_scopes.h"
#include "platform/drawing/pattern_line.h"

namespace {

// The caption is null where the margins leave no room.
struct PlacedCaption {
    std::shared_ptr<CHTMLCaption> caption;
    RECT rect;  // no larger than its text
};

PlacedCaption PlaceCaption(CCellTexts& texts, HDC dc, const FormatUnit& unit, RECT rect) {
    InflateRect(&rect, -TextMargin, -TextMargin);
    if (IsRectEmpty(&rect)) return {};
    const std::shared_ptr<CHTMLCaption> caption = texts.CaptionOf(unit.caption);
    // Has to come before GetSize, as wrapping decides how large the text is.
    unit.wrapsWords ? caption->WrapWords(Width(rect)) : caption->ShowLines();
    caption->SetFormat(DT_LEFT);
    const SIZE size = caption->GetSize(dc);
    // The low four bits of the alignment are horizontal, the next four vertical: 0x21 is 1,
    // centre, and 2, bottom. Text larger than its room has no space to share out, so it begins at
    // the left or upper edge and is cut off at the other.
    rect.left += Aligned(std::max(Width(rect) - size.cx, 0L), unit.alignment & 15);
    rect.top += Aligned(std::max(Height(rect) - size.cy, 0L), unit.alignment >> 4 & 15);
    rect.right = std::min(rect.right, rect.left + size.cx);
    rect.bottom = std::min(rect.bottom, rect.top + size.cy);
    return {caption, rect};
}

void PaintCaption(HDC dc, const PlacedCaption& placed) {
    if (!placed.caption) return;
    const CIntersectClipRect onlyThere(dc, placed.rect);
    placed.caption->Draw(dc, placed.rect);
}

// Right and bottom lines are drawn at rect.right and rect.bottom, just outside of the part, where
// its neighbour begins. Parts from 0 to 50 and from 50 to 90 thus share the line at 50.
void PaintBorders(HDC dc, const RECT& rect, int borders, COLORREF colour) {
    if (borders & 1) DrawLineH(dc, rect.left, rect.right + 1, rect.top, colour, LinePattern::Dots);
    if (borders & 2) DrawLineV(dc, rect.right, rect.top, rect.bottom + 1, colour, LinePattern::Dots);
    if (borders & 4) DrawLineH(dc, rect.left, rect.right + 1, rect.bottom, colour, LinePattern::Dots);
    if (borders & 8) DrawLineV(dc, rect.left, rect.top, rect.bottom + 1, colour, LinePattern::Dots);
}

// The opaque background keeps the number legible over the contents. Afterwards the mode is
// TRANSPARENT, whatever it was before.
void PaintNumber(HDC dc, RECT rect, int number) {
    SetBkMode(dc, OPAQUE);
    DrawTextW(dc, std::to_wstring(number).c_str(), -1, &rect, DT_CENTER | DT_VCENTER | DT_SINGLELINE);
    SetBkMode(dc, TRANSPARENT);
}

RECT PlaceOf(const PlacedFormat& format, const FormatPart& part) {
    RECT rect = part.rect;
    OffsetRect(&rect, format.corner.x, format.corner.y);
    return rect;
}

}  // namespace

// Left and top move by one pixel where there are borders. Right and bottom stay, as the lines
// there lie outside of the part.
RECT PlacedFormat::RoomOf(const FormatPart& part) const {
    RECT rect = PlaceOf(*this, part);
    rect.left += hasBorders;
    rect.top += hasBorders;
    return rect;
}

const FormatPart* PlacedFormat::At(POINT point) const {
    // Parts know nothing of the corner, so it is subtracted from the point.
    return layout ? layout->At({point.x - corner.x, point.y - corner.y}) : nullptr;
}

void PaintFormat(CCellTexts& texts, HDC dc, const PlacedFormat& format,
                 const std::function<void(const FormatPart& field)>& paintField) {
    if (!format.layout) return;
    const std::shared_ptr<const FormatLayout> layout = format.layout;  // handlers may change the text
    const IListLook& look = texts.Look();
    for (const FormatPart& part : layout->parts) {
        const FormatUnit& unit = *part.unit;
        // This skips the caption's colour too, though its borders are still drawn below.
        if (unit.kind == FormatKind::Caption && unit.caption.empty()) continue;
        if (unit.backColour) DrawColour(look.Elements(), *unit.backColour, dc, PlaceOf(format, part));
        const COLORREF before = GetTextColor(dc);
        if (unit.foreColour) SetTextColor(dc, ColourValue(*unit.foreColour));
        UseFont(dc, look.Font());  // the cell before may have left its own
        if (unit.kind == FormatKind::Caption) PaintCaption(dc, PlaceCaption(texts, dc, unit, format.RoomOf(part)));
        if (part.IsField()) paintField(part);
        // A unit's colour mustn't carry over to the next part.
        SetTextColor(dc, before);
    }
    // In a loop of its own because borders reach into the neighbours, whose colours would
    // otherwise be painted over them.
    if (format.hasBorders) {
        const COLORREF colour = ColourValue(look.Settings().gridLineColor);
        for (const FormatPart& part : layout->parts)
            PaintBorders(dc, PlaceOf(format, part), part.unit->borders, colour);
    }
    if (!layout->level->ShowsNumbers()) return;
    UseFont(dc, look.Font());
    for (const FormatPart& part : layout->parts) {
        // Groups are counted but show no number: "(0/1),2" shows 2, 3 and 4.
        if (part.unit->kind != FormatKind::Group) PaintNumber(dc, PlaceOf(format, part), part.unit->number);
    }
}

std::shared_ptr<const CaptionLink> LinkAt(CCellTexts& texts, const PlacedFormat& format, POINT point) {
    const FormatPart* part = format.At(point);
    if (!part || part->unit->kind != FormatKind::Caption) return nullptr;
    const CListMeasure dc(texts);
    // RoomOf includes the corner, so the caption and the point are in the same coordinates.
    const PlacedCaption placed = PlaceCaption(texts, dc, *part->unit, format.RoomOf(*part));
    const CHTMLElement* element = placed.caption ? placed.caption->ElementFromPoint(dc, placed.rect, point) : nullptr;
    return element ? element->link : nullptr;
}
