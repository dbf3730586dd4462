#include "appearance/caption/caption_layout.h"

#include <algorithm>
#include <numeric>

#include "appearance/caption/caption_host.h"
#include "appearance/caption/word_wrap.h"

namespace {

// The run's own font over the caption's. A link looks as all links do, except for colours set inside it.
TextFontInfo FontOf(const CHTMLElement& run, const CaptionLook& look) {
    TextFontInfo own = run.font;
    if (const TextFontInfo* format = run.link && look.host ? look.host->GetAnchorFormat(run.link->id) : nullptr) {
        MergeTextFontInfo(own, *format);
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

bool HasOwnFont(const TextFontInfo& font) {
    return font.font || font.pointSize;
}

bool IsSimple(const PlacedRun& run) {
    return !run.element->IsImage() && !run.element->offset && !run.hasOwnHeight;
}

// Puts the runs on one baseline, images on the middle of the text.
void AlignLine(PlacedLine& line, const TextHeight& defaultHeight) {
    line.height = defaultHeight.height;
    if (std::all_of(line.runs.begin(), line.runs.end(), IsSimple)) return;

    // Runs are placed against the first one. Unless it has a font of its own, only their differences count: an offset
    // that all of them have moves nothing.
    const PlacedRun& first = line.runs.front();
    const int firstAscent = HasOwnFont(*first.font) ? first.textHeight.Ascent() : 0;
    const int reference = first.element->offset;
    int highest = reference;
    for (PlacedRun& run : line.runs) {
        run.top = reference + firstAscent - run.textHeight.Ascent() + run.element->offset;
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

// The leading runs stand at the left, those from the first right-aligned one on at the right, the rest between them.
void SpotLine(const PlacedLine& line, RECT place, std::vector<RunSpot>& spots) {
    const auto isLeft = [](const PlacedRun& run) { return run.element->align == RunAlign::Left; };
    const auto isRight = [](const PlacedRun& run) { return run.element->align == RunAlign::Right; };
    const auto widthOf = [](auto from, auto to) {
        return std::accumulate(from, to, 0, [](int sum, const PlacedRun& run) { return sum + run.width; });
    };
    const auto centre = std::find_if_not(line.runs.begin(), line.runs.end(), isLeft);
    const auto right = std::find_if(centre, line.runs.end(), isRight);

    const auto spotGroup = [&](auto from, auto to) {
        const size_t before = spots.size();
        for (; from != to && place.left < place.right; ++from) {
            spots.push_back({&*from, place, place.left + from->width});
            place.left += from->width;
        }
        return spots.size() > before;
    };
    const int lineRight = place.right;
    if (spotGroup(line.runs.begin(), centre)) spots.back().lineEnd = lineRight;

    const int widthOfCentre = widthOf(centre, right);
    const int widthOfRight = widthOf(right, line.runs.end());
    const int afterLeft = place.left;
    place.left = std::max<int>(afterLeft, (place.right - widthOfRight - widthOfCentre + afterLeft) / 2);
    bool found = spotGroup(centre, right);
    place.left = std::max<int>(afterLeft + widthOfCentre, place.right - widthOfRight);
    found |= spotGroup(right, line.runs.end());
    if (found) spots.back().lineEnd = lineRight;
}

}  // namespace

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

    for (PlacedLine& line : layout.lines) {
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
    int top = rect.top + std::max<int>(0, (rect.bottom - rect.top - layout.size.cy) / 2);
    for (const PlacedLine& line : layout.lines) {
        if (top >= rect.bottom) break;
        RECT place = {rect.left, top, rect.right, top + line.height};
        const int free = std::max<int>(rect.right - rect.left - line.width, 0);  // a line too wide shows its beginning
        if (align == CaptionAlign::Centre) place.left += free / 2;
        if (align == CaptionAlign::Right) place.left += free;
        SpotLine(line, place, spots);
        top += line.height;
    }
    return spots;
}
