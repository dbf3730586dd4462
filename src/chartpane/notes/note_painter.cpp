#include "chartpane/notes/note_painter.h"

#include "appearance/caption/html_caption.h"
#include "appearance/look.h"
#include "bars/links/link_painter.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/gdiplus/graphics.h"
#include "platform/window/drop_shadow.h"
#include "timescale/labels/date_caption.h"

namespace {

CHTMLCaption CaptionOf(const NotePart& part, ILook& look) {
    CHTMLCaption caption(&look.CaptionHost());
    caption.SetText(part.text);
    caption.SetFormat(TextFormatOf(part.alignment));
    return caption;
}

void PaintPart(HDC dc, const NotePart& part, const RECT& place, ILook& look) {
    if (!part.isVisible || IsRectEmpty(&place)) return;
    const PartBox box = BoxOfPart(part, place);
    DrawThrough(dc, place, AlphaOf(part.transparency), [&](HDC layer) {
        if (!EqualRect(&box.frame, &place)) PaintDropShadow(layer, place);
        RECT line = box.frame;
        const CGdiBrush border(box.border ? CreateSolidBrush(ColourValue(*part.borderColour)) : nullptr);
        for (int i = 0; i < box.border; i++, InflateRect(&line, -1, -1)) FrameRect(layer, &line, border);
        if (part.backColour) DrawColour(look.Elements(), *part.backColour, layer, box.ground);
        const COLORREF before = SetTextColor(layer, ColourValue(part.foreColour));
        CaptionOf(part, look).Draw(layer, box.text);
        SetTextColor(layer, before);
    });
}

void PaintLine(HDC dc, const DrawnNote& note, bool isSmooth) {
    const NoteSettings& settings = note.settings;
    const auto line = settings.link && settings.linkWidth > 0 ? LineBetween(note.places) : std::nullopt;
    if (!line) return;
    const COLORREF colour = ColourValue(settings.linkColour);
    gdiplus::CGraphics graphics(dc, isSmooth ? Gdiplus::SmoothingModeAntiAlias : Gdiplus::SmoothingModeNone);
    if (settings.link & ovNoteLinkVisible) {
        gdiplus::CPen pen(colour, static_cast<float>(settings.linkWidth));
        pen.SetDashStyle(static_cast<Gdiplus::DashStyle>(PenStyleOf(settings.linkStyle)));
        graphics.DrawPolyline(pen, std::array{line->start, line->end});
    }
    const gdiplus::CSolidBrush brush(colour);
    const auto paintArrow = [&](POINT from, POINT tip) {
        const auto corners = gdiplus::ToPoints(ArrowOf(settings, from, tip));
        if (!corners.empty()) graphics.FillPolygon(&brush, corners.data(), static_cast<INT>(corners.size()));
    };
    if (settings.link & ovNoteLinkShowDirStartToEnd) paintArrow(line->start, line->end);
    if (settings.link & ovNoteLinkShowDirEndToStart) paintArrow(line->end, line->start);
}

}  // namespace

void PlaceNote(HDC dc, DrawnNote& note, ILook& look) {
    const auto sizeOf = [&](const NotePart& part) {
        return SizeOfPart(part, part.isVisible ? CaptionOf(part, look).GetSize(dc) : SIZE{});
    };
    note.places = PlaceParts(note.settings, note.tiedTo, sizeOf(note.settings.Start()), sizeOf(note.settings.End()));
}

void PaintNote(HDC dc, const DrawnNote& note, ILook& look, bool isSmooth) {
    for (size_t part : {ovNoteStart, ovNoteEnd}) PaintPart(dc, note.settings.parts[part], note.places[part], look);
    PaintLine(dc, note, isSmooth);
}

std::optional<CaptionLink> FindCaptionLink(const DrawnNote& note, size_t part, ILook& look, POINT point) {
    const CScreenContext dc;
    const CSelectObject font(dc, look.Font());
    const NotePart& drawn = note.settings.parts[part];
    CHTMLCaption caption = CaptionOf(drawn, look);
    const CaptionLink* found = caption.AnchorFromPoint(dc, BoxOfPart(drawn, note.places[part]).text, point);
    return found ? std::optional(*found) : std::nullopt;
}
