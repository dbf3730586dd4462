/*
 * Measures, places and draws a note, and finds links in its texts. PlaceNote has to run first,
 * because painting and the search for links both read the places that it fills in. The line goes
 * over both parts and is handed to the painter of links between bars as a link of two points.
 */
#include "chartpane/notes/note_painter.h"

#include "appearance/caption/html_caption.h"
#include "appearance/look.h"
#include "bars/links/link_painter.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/window/drop_shadow.h"
#include "timescale/labels/date_caption.h"

namespace {

constexpr long StraightLink = 2;  // as ovLinkShowRound says it

void PaintPart(HDC dc, const NotePart& part, const RECT& place, ILook& look) {
    if (!part.isVisible || IsRectEmpty(&place)) return;
    const PartBox box = BoxOfPart(part, place);
    // Shadow, border, background and text are drawn in one call, so one transparency covers them
    // together.
    DrawThrough(dc, place, AlphaOf(part.transparency), [&](HDC layer) {
        // BoxOfPart makes the frame smaller than the place only for a shadow, so a difference
        // means that there is one.
        if (!EqualRect(&box.frame, &place)) PaintDropShadow(layer, place);
        RECT line = box.frame;
        // The colour is read only with a border, and BoxOfPart gives a border only where a colour
        // is set.
        const CGdiBrush border(box.border ? CreateSolidBrush(ColourValue(*part.borderColour)) : nullptr);
        // FrameRect draws one pixel thick, so a border of 3 becomes three frames, each one pixel
        // further in.
        for (int i = 0; i < box.border; i++, InflateRect(&line, -1, -1)) FrameRect(layer, &line, border);
        if (part.backColour) DrawColour(look.Elements(), *part.backColour, layer, box.ground);
        const COLORREF before = SetTextColor(layer, ColourValue(part.foreColour));
        CaptionOf(look, part.text, TextFormatOf(part.alignment)).Draw(layer, box.text);
        SetTextColor(layer, before);
    });
}

// As those between bars.
void PaintLine(HDC dc, const DrawnNote& note, ILook& look, bool isSmooth) {
    const NoteSettings& settings = note.settings;
    const auto line = settings.link && settings.linkWidth > 0 ? LineBetween(note.places) : std::nullopt;
    if (!line) return;
    DrawnLink link;
    link.look = {.colour = settings.linkColour,
                 .arrowColour = settings.linkColour,
                 .width = LineWidthOf(settings),
                 .style = settings.linkStyle};
    link.form.shape = StraightLink;
    link.route.points = {line->start, line->end};
    const bool needsSmooth = settings.linkWidth > 1 && settings.linkStyle != ovLinkSolid;  // only GDI+ has such dashes
    if (settings.link & ovNoteLinkVisible) PaintLinkLine(dc, link, isSmooth || needsSmooth);
    // Both directions share the one link, so tip and arrow are set anew before each is painted. An
    // arrow does not depend on the flag that shows the line.
    const auto paintArrow = [&](POINT from, POINT tip) {
        link.route.tip = tip;
        link.route.arrow = ArrowOf(settings, from, tip);
        PaintLinkArrow(dc, link, look, isSmooth);
    };
    if (settings.link & ovNoteLinkShowDirStartToEnd) paintArrow(line->start, line->end);
    if (settings.link & ovNoteLinkShowDirEndToStart) paintArrow(line->end, line->start);
}

}  // namespace

void PlaceNote(HDC dc, DrawnNote& note, ILook& look) {
    const auto sizeOf = [&](const NotePart& part) {
        return SizeOfPart(part, part.isVisible ? CaptionOf(look, part.text).GetSize(dc) : SIZE{});
    };
    note.places = PlaceParts(note.settings, note.tiedTo, sizeOf(note.settings.Start()), sizeOf(note.settings.End()));
}

void PaintNote(HDC dc, const DrawnNote& note, ILook& look, bool isSmooth) {
    // The end comes second and lies over the start where they overlap; CShownNotes::HitsAt tests
    // them in the opposite order to match.
    for (size_t part : {ovNoteStart, ovNoteEnd}) PaintPart(dc, note.settings.parts[part], note.places[part], look);
    PaintLine(dc, note, look, isSmooth);
}

std::shared_ptr<const CaptionLink> FindCaptionLink(const DrawnNote& note, size_t part, ILook& look, POINT point) {
    const CScreenContext dc;
    // No painting is under way here, so the font that PlaceNote expects in its context has to be
    // selected first, or the text would be laid out differently from what is on the screen.
    const CSelectObject font(dc, look.Font());
    const NotePart& drawn = note.settings.parts[part];
    const RECT place = BoxOfPart(drawn, note.places[part]).text;
    return CaptionOf(look, drawn.text, TextFormatOf(drawn.alignment)).AnchorFromPoint(dc, place, point);
}
