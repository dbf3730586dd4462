/*
 * Computes the geometry of a note without drawing anything. The sizes of the parts come first,
 * then their rectangles around the tied point; the boxes within them, the line and its arrows are
 * all derived from those rectangles. Numbers from the host are limited before they are scaled or
 * added up.
 */
#include "chartpane/notes/note_places.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdlib>

#include "bars/links/link_route.h"
#include "platform/dpi.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/window/drop_shadow.h"

namespace {

constexpr long Largest = 1 << 14;  // no screen shows more, whatever a host sets

// Bounded on both sides, such values can be scaled, doubled and added without overflowing a long.
long Limited(long pixels) { return std::clamp(pixels, -Largest, Largest); }

POINT OffsetOf(const NotePart& part) { return {DPIScaleX(Limited(part.offset.x)), DPIScaleY(Limited(part.offset.y))}; }

POINT CentreOf(const RECT& rect) { return {(rect.left + rect.right) / 2, (rect.top + rect.bottom) / 2}; }

// Of one side: before, behind or in the middle of the start.
long PlaceBeside(long first, long last, long size, long offset) {
    // The offset is the gap between the two. For a start from 100 to 140 and a size of 20, an
    // offset of -5 gives 75, 5 gives 145, and 0 centres it at 110.
    if (offset < 0) return first - size + offset;
    return offset > 0 ? last + offset : (first + last) / 2 - size / 2;
}

// Where the way from the middle of a rectangle to a point leaves it.
POINT EdgeTowards(const RECT& rect, POINT target) {
    const POINT centre = CentreOf(rect);
    // The products below could exceed 32 bits.
    const int64_t x = target.x - centre.x, y = target.y - centre.y;
    if (x == 0 && y == 0) return centre;
    const int64_t width = x > 0 ? rect.right - centre.x : centre.x - rect.left;
    const int64_t height = y > 0 ? rect.bottom - centre.y : centre.y - rect.top;
    // The way leaves through the left or right side if it is still within half the height there.
    // With half a width of 20, half a height of 10 and a target 40 to the right and 10 down, it
    // leaves 5 below the middle.
    if (x != 0 && std::abs(width * y / x) <= height) {
        const bool isRight = target.x > rect.right - 1;
        const long aside = static_cast<long>(width * y / x);
        // On the left x is negative and has turned the sign of the quotient, so it is turned back.
        return {isRight ? rect.right - 1 : rect.left, centre.y + (isRight ? aside : -aside)};
    }
    // Here y is not zero: a level way was handled by the case above.
    const long aside = static_cast<long>(height * x / y);
    return target.y < rect.top ? POINT{centre.x - aside, rect.top} : POINT{centre.x + aside, rect.bottom};
}

}  // namespace

SIZE SizeOfPart(const NotePart& part, SIZE text) {
    constexpr long AroundText = 4;
    if (!part.isVisible) return {};
    const auto sizeOf = [&](long needed, std::optional<long> own, int (*scale)(int)) {
        const long size =
            own ? scale(Limited(*own)) : needed + (needed ? AroundText : 0) + 2 * Limited(part.borderSize);
        return Limited(size + (part.hasShadow ? CDropShadow::Depth : 0));
    };
    return {sizeOf(text.cx, part.width, DPIScaleX), sizeOf(text.cy, part.height, DPIScaleY)};
}

NotePlaces PlaceParts(const NoteSettings& note, POINT tiedTo, SIZE start, SIZE end) {
    const auto rectAt = [](POINT corner, SIZE size) {
        return RECT{corner.x, corner.y, corner.x + size.cx, corner.y + size.cy};
    };
    const POINT offset = OffsetOf(note.Start()), away = OffsetOf(note.End());
    const RECT first = rectAt({tiedTo.x - start.cx / 2 + offset.x, tiedTo.y - start.cy / 2 + offset.y}, start);
    // For an end that can move, the offset leads from the middle of the start to the corner of the
    // end. Otherwise it is a gap beside the start's edges.
    if (note.End().canMove) {
        const POINT centre = CentreOf(first);
        return {first, rectAt({centre.x + away.x, centre.y + away.y}, end)};
    }
    return {first, rectAt({PlaceBeside(first.left, first.right, end.cx, away.x),
                           PlaceBeside(first.top, first.bottom, end.cy, away.y)},
                          end)};
}

PartBox BoxOfPart(const NotePart& part, const RECT& place) {
    constexpr int SmallestWithShadow = 8, BesideText = 2;
    PartBox box = {.frame = place};
    // A smaller part has no room to give away and goes without its shadow.
    if (part.hasShadow && Width(place) > SmallestWithShadow && Height(place) > SmallestWithShadow) {
        box.frame.right -= CDropShadow::Depth;
        box.frame.bottom -= CDropShadow::Depth;
    }
    const bool isSkinned = part.backColour && ColourIdentifier(*part.backColour);
    if (part.borderColour && !isSkinned) {
        // At most half the shorter side, rounded up: a frame 5 high gets no more than 3, which
        // already fills it.
        box.border = std::min<int>(Limited(part.borderSize), (std::min(Width(box.frame), Height(box.frame)) + 1) / 2);
    }
    box.ground = box.frame;
    InflateRect(&box.ground, -box.border, -box.border);
    box.text = box.ground;
    InflateRect(&box.text, -BesideText, -BesideText);
    return box;
}

long LineWidthOf(const NoteSettings& note) { return Limited(note.linkWidth); }

std::optional<NoteLine> LineBetween(const NotePlaces& places) {
    const auto& [start, end] = places;
    const POINT from = CentreOf(start), to = CentreOf(end);
    RECT common;
    // An empty rectangle intersects nothing, so the tests of the centres are what catches a hidden
    // part that lies within the other one.
    if (IntersectRect(&common, &start, &end) || PtInRect(&end, from) || PtInRect(&start, to)) return std::nullopt;
    return NoteLine{EdgeTowards(start, to), EdgeTowards(end, from)};
}

std::vector<POINT> ArrowOf(const NoteSettings& note, POINT from, POINT tip) {
    // The arrow grows with the line but keeps a least size: a width of 1 gives 7, a width of 5
    // gives 11.
    const int size = std::max<int>(2 * LineWidthOf(note) + 1, 7);
    return std::hypot(tip.x - from.x, tip.y - from.y) < size ? std::vector<POINT>() : ArrowAlong(from, tip, size);
}
