/*
 * Turns parsed lines of runs into measured and aligned lines, then finds rectangles for the runs
 * that have room. LayOutCaption settles the fonts first, then measures, wraps and splits by
 * direction, and only after that sums widths and aligns heights, because wrapping and splitting
 * change the runs that are counted. SpotRuns works from the finished layout and can serve other
 * rectangles without measuring again. Runs point to elements and fonts, and spots point to runs,
 * so the parsed lines must outlive the layout and the layout its spots.
 */
#include "appearance/caption/caption_layout.h"

#include <algorithm>
#include <numeric>

#include "appearance/caption/caption_host.h"
#include "appearance/caption/reading_order.h"
#include "appearance/caption/word_wrap.h"
#include "platform/drawing/gdi.h"

namespace {

// The run's own font over the caption's. A link looks as all links do, except for colours set inside it.
TextFontInfo FontOf(const CHTMLElement& run, const CaptionLook& look) {
    TextFontInfo own = run.font;
    if (const TextFontInfo* format = run.link && look.host ? look.host->GetAnchorFormat(run.link->id) : nullptr) {
        MergeTextFontInfo(own, *format);
        // A colour set on the run stays, and the link's only fills a gap. Below, the colours found
        // here are written last over the caption's font and so win.
        if (!own.foreColour) own.foreColour = format->foreColour;
        if (!own.backColour) own.backColour = format->backColour;
    }
    if (!look.baseFont) return own;

    TextFontInfo font = *look.baseFont;
    MergeTextFontInfo(font, own);
    if (own.foreColour) font.foreColour = own.foreColour;
    if (own.backColour) font.backColour = own.backColour;
    return font;
}

bool HasOwnFont(const TextFontInfo& font) { return font.font || font.pointSize; }

bool IsSimple(const PlacedRun& run) { return !run.element->IsImage() && !run.element->offset && !run.hasOwnHeight; }

// Puts the runs on one baseline, images on the middle of the text.
void AlignLine(PlacedLine& line, const TextHeight& defaultHeight) {
    line.height = defaultHeight.height;
    // Simple runs keep a top of 0 and the caption's height. An empty line passes this test too, so
    // it still takes up a row, and front() below has a run to return.
    if (std::all_of(line.runs.begin(), line.runs.end(), IsSimple)) return;

    // Runs are placed against the first one. Unless it has a font of its own, only their differences count: an offset
    // that all of them have moves nothing.
    const PlacedRun& first = line.runs.front();
    const int firstAscent = HasOwnFont(*first.font) ? first.textHeight.Ascent() : 0;
    const int reference = first.element->offset;
    // Starting from the first run's offset lets that run keep it if it has its own font: an ascent
    // of 20 and an offset of 3 give a top of 6, of which 3 remain after the subtraction below.
    int highest = reference;
    for (PlacedRun& run : line.runs) {
        // With no font on the first run, ascents of 12 and 20 give tops of -12 and -20. Taking off
        // the highest, -20, leaves 8 and 0, so both baselines lie at 20.
        run.top = reference + firstAscent - run.textHeight.Ascent() + run.element->offset;
        // An image 32 high beside text of 16 moves up by 8 and so stands out equally above and
        // below the text.
        if (run.element->IsImage()) run.top -= (run.height - run.textHeight.height) / 2;
        highest = std::min(highest, run.top);
    }
    line.height = 0;
    for (PlacedRun& run : line.runs) {
        run.top -= highest;
        line.height = std::max(line.height, run.top + run.height);
    }
}

void MeasureRun(PlacedRun& run, const TextHeight& defaultHeight, ICaptionMeasure& measure) {
    const TextFontInfo& font = *run.font;
    run.hasOwnHeight = HasOwnFont(font) || font.bold || font.italic;
    run.textHeight = run.hasOwnHeight ? measure.HeightOf(font) : defaultHeight;
    run.height = run.textHeight.height;
    // An image keeps its text height besides its own height, since AlignLine needs both to centre
    // it.
    if (run.element->IsImage()) {
        const SIZE size = measure.SizeOf(*run.element);
        run.width = size.cx;
        run.height = size.cy;
    } else if (!run.text.empty()) {
        run.width = measure.WidthOf(run.text, font);
    }
}

// Runs in the caption's own font come first: to change between fonts costs more than to measure.
void MeasureRuns(std::vector<PlacedLine>& lines, const TextHeight& defaultHeight, ICaptionMeasure& measure) {
    for (const bool hasFontChange : {false, true}) {
        for (PlacedLine& line : lines) {
            for (PlacedRun& run : line.runs) {
                if (run.font->HasFontChange() == hasFontChange) MeasureRun(run, defaultHeight, measure);
            }
        }
    }
}

// Those of odd levels are turned around, with all that stands within them.
std::vector<RunSpot*> FromLeftToRight(std::span<RunSpot> spots) {
    // Reverses stretches of runs from the highest level down to 1. Levels 1 2 2 1 for A B C D give
    // A C B D after level 2 and D B C A after level 1, so B and C read forwards again inside text
    // that runs leftwards. The pointers hold only until the vector behind the spots grows.
    std::vector<RunSpot*> seen;
    int highest = 0;
    for (RunSpot& spot : spots) {
        seen.push_back(&spot);
        highest = std::max(highest, spot.run->level);
    }
    for (int level = highest; level > 0; --level) {
        const auto isWithin = [level](const RunSpot* spot) { return spot->run->level >= level; };
        for (auto from = seen.begin(); from != seen.end();) {
            from = std::find_if(from, seen.end(), isWithin);
            const auto to = std::find_if_not(from, seen.end(), isWithin);
            std::reverse(from, to);
            from = to;
        }
    }
    return seen;
}

int WidthOf(std::span<const PlacedRun> runs) {
    return std::accumulate(runs.begin(), runs.end(), 0, [](int sum, const PlacedRun& run) { return sum + run.width; });
}

// The leading runs stand where the line begins, the last ones where it ends, the others between them.
void SpotLine(const PlacedLine& line, const RECT& place, bool isFromRight, std::vector<RunSpot>& spots) {
    const int room = place.right - place.left;  // counted from where the line begins, as all below
    // Measures a group out in reading order, then places its spots from left to right. Both begin
    // and the returned end are distances from where the line begins, whichever side that is.
    const auto spotGroup = [&](std::span<const PlacedRun> group, int begin) {
        const size_t before = spots.size();
        int end = begin;
        for (const PlacedRun& run : group) {
            // In a room of 100, runs of 60 and 70 get widths of 60 and 40, and a third run gets no
            // spot.
            if (end >= room) break;
            const int width = std::min(run.width, room - end);
            spots.push_back({.run = &run, .rect = {0, place.top, width, place.bottom}});
            end += width;
        }
        int left = isFromRight ? place.right - end : place.left + begin;
        for (RunSpot* spot : FromLeftToRight(std::span(spots).subspan(before))) {
            OffsetRect(&spot->rect, left, 0);
            spot->lineStart = left;
            left = spot->lineEnd = spot->rect.right;
            // A cut run must stop at its edge, while the letters of a whole one may lean out as
            // far as the row goes.
            spot->textEnd = spot->run->width > Width(spot->rect) ? left : place.right;
        }
        return end;
    };
    // A line under the last run goes on to the end, unless others stand there.
    const auto drawLineOn = [&](size_t first) {
        if (first == spots.size()) return;
        RunSpot& last = spots.back();
        // With mixed directions the run read last need not stand outermost, and a line drawn on
        // from it would cross its neighbours.
        const auto isInTheWay = [&](const RunSpot& other) {
            return isFromRight ? other.rect.left < last.rect.left : other.rect.right > last.rect.right;
        };
        if (std::any_of(spots.begin() + first, spots.end(), isInTheWay)) return;
        (isFromRight ? last.lineStart : last.lineEnd) = isFromRight ? place.left : place.right;
    };

    const auto [leading, centre, last] = GroupsOf(line);
    const size_t first = spots.size();
    const int afterLeading = spotGroup(leading, 0);
    drawLineOn(first);
    const size_t others = spots.size();
    const int widthOfCentre = WidthOf(centre), widthOfLast = WidthOf(last);
    // Centres in the gap between the outer groups: with a room of 200 and widths of 40, 60 and 30,
    // the centre begins at 75 and leaves 35 on both sides. When room is short, the lower bounds
    // here and below keep the groups in order, and spotGroup cuts what passes the edge.
    spotGroup(centre, std::max(afterLeading, (room - widthOfLast - widthOfCentre + afterLeading) / 2));
    spotGroup(last, std::max(afterLeading + widthOfCentre, room - widthOfLast));
    drawLineOn(others);
}

}  // namespace

std::array<std::span<const PlacedRun>, 3> GroupsOf(const PlacedLine& line) {
    const auto isLeft = [](const PlacedRun& run) { return run.element->align == RunAlign::Left; };
    const auto isRight = [](const PlacedRun& run) { return run.element->align == RunAlign::Right; };
    const auto begin = line.runs.begin(), end = line.runs.end();
    const auto centre = std::find_if_not(begin, end, isLeft);
    const auto right = std::find_if(centre, end, isRight);
    return {std::span(begin, centre), std::span(centre, right), std::span(right, end)};
}

// The start moves along with the text, so a search mark still finds its place. Heights are copied,
// so the run must have been measured before.
PlacedRun PieceOf(const PlacedRun& run, size_t from, size_t count, ICaptionMeasure& measure) {
    PlacedRun piece = run;
    piece.text = run.text.substr(from, count);
    piece.start += from;
    piece.width = measure.WidthOf(piece.text, *piece.font);
    return piece;
}

// A cut run hides its end, which lies at the left when it is read from the right: a width of 70 in
// a rectangle from 0 to 40 gives -30 to 40, otherwise 0 to 70.
RECT RunSpot::Whole() const {
    if (IsFromRight()) return {rect.right - run->width, rect.top, rect.right, rect.bottom};
    return {rect.left, rect.top, rect.left + run->width, rect.bottom};
}

// Moving the result keeps the vectors' buffers and with them the pointers from runs to fonts; a
// copy's runs would still point into the layout it was copied from.
CaptionLayout LayOutCaption(const std::vector<HTMLLine>& lines, ICaptionMeasure& measure, const CaptionLook& look) {
    CaptionLayout layout;
    size_t count = 0;
    for (const HTMLLine& line : lines) count += line.size();
    layout.fonts.reserve(count);  // the runs keep pointers to them

    for (const HTMLLine& line : lines) {
        PlacedLine& placed = layout.lines.emplace_back();
        placed.runs.reserve(line.size());
        for (const CHTMLElement& element : line) {
            const TextFontInfo& font = layout.fonts.emplace_back(FontOf(element, look));
            placed.runs.push_back({&element, &font, element.text, element.start, {}});
        }
    }
    const TextHeight defaultHeight = measure.HeightOf(look.baseFont ? *look.baseFont : TextFontInfo());
    MeasureRuns(layout.lines, defaultHeight, measure);
    if (look.wrapWidth) layout.lines = WrapLines(layout.lines, *look.wrapWidth, measure);

    layout.isFromRight = look.isFromRight;
    for (PlacedLine& line : layout.lines) {
        if (look.isFromRight) SplitByDirection(line, measure);
        for (const PlacedRun& run : line.runs) line.width += run.width;
        AlignLine(line, defaultHeight);
        layout.size.cx = std::max<LONG>(layout.size.cx, line.width);
        layout.size.cy += line.height;
    }
    // A blank at the end of a line may stand out.
    if (look.wrapWidth) layout.size.cx = std::min<LONG>(layout.size.cx, std::max(*look.wrapWidth, 0));
    return layout;
}

std::vector<RunSpot> SpotRuns(const CaptionLayout& layout, const RECT& rect, CaptionAlign align) {
    std::vector<RunSpot> spots;
    const bool isFromRight = layout.isFromRight && align != CaptionAlign::Left;
    int top = rect.top + std::max<int>(0, (rect.bottom - rect.top - layout.size.cy) / 2);
    for (const PlacedLine& line : layout.lines) {
        if (top >= rect.bottom) break;
        RECT place = {rect.left, top, rect.right, top + line.height};
        const int free = std::max<int>(rect.right - rect.left - line.width, 0);  // a line too wide shows its beginning
        // Only the side where reading begins moves. With 101 pixels for a line of 50, 51 are free:
        // the left edge goes to 25, or the right edge to 75, which puts the line in the same
        // place.
        if (align == CaptionAlign::Centre) isFromRight ? place.right -= free - free / 2 : place.left += free / 2;
        if (align == CaptionAlign::Right && !isFromRight) place.left += free;
        SpotLine(line, place, isFromRight, spots);
        top += line.height;
    }
    return spots;
}
