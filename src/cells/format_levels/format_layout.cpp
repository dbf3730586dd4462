/*
 * Lays out a format: lines stacked from the top and the bottom, units in them from the left and
 * the right, and groups that hold lines again. ShareRoom divides both heights and widths, so
 * placing and measuring agree on who gets how much. CFormatPlacing goes down through the groups
 * and appends parts to a flat list, while HeightOf walks the same structure to find the height
 * that the fields need. Searches for fields, hits and neighbours then work on the flat list alone.
 */
#include "cells/format_levels/format_layout.h"

#include <algorithm>
#include <array>
#include <cstdlib>

#include "platform/dpi.h"
#include "platform/drawing/gdi.h"

namespace {

struct Span {
    long start;
    long size;
};

struct Spans {
    std::vector<Span> front;
    std::vector<Span> back;  // from the last one on
};

// Shares out a width or a height. Sizes of 0 are flexible. Those at the back take their room first; what has none left
// gets no span.
Spans ShareRoom(const std::vector<long>& front, const std::vector<long>& back, long room) {
    // Wider than the sizes, so that a long row of large ones can't overflow the sum.
    long long fixed = 0;
    long flexibleCount = 0;
    for (const auto* sizes : {&front, &back}) {
        for (const long size : *sizes) {
            fixed += size;
            flexibleCount += size == 0;
        }
    }
    // Fixed sizes that use up the room leave the flexible ones 0, not a negative size.
    const long flexible = flexibleCount ? static_cast<long>(std::max(room - fixed, 0LL) / flexibleCount) : 0;

    Spans spans;
    long end = room;
    for (auto size = back.rbegin(); size != back.rend() && end > 0; ++size) {
        const long taken = *size ? *size : flexible;
        // May fall below 0, and the span then starts before the room: in a room of 50, sizes 40
        // and 30 at the back give {20, 30} and {-20, 40}. CFormatPlacing cuts off what sticks out.
        end -= taken;
        spans.back.push_back({end, taken});
    }
    long used = 0;
    Span* lastFlexible = nullptr;
    // lastFlexible points into this vector, so it must not grow into new memory during the loop.
    spans.front.reserve(front.size());
    for (const long size : front) {
        if (used >= end) break;
        const long taken = std::min(size ? size : flexible, end - used);
        spans.front.push_back({used, taken});
        used += taken;
        if (!size && taken) lastFlexible = &spans.front.back();
    }
    // Without a flexible size at the front, what is left over stays as a gap between front and
    // back.
    if (!lastFlexible || used >= end) return spans;
    const long rest = end - used;  // of the division
    lastFlexible->size += rest;
    // What follows moves along. Sizes 0, 0 and 10 in a room of 101 first give 45, 45 and 10. The
    // pixel left over makes the second 46, and the third starts at 91 instead of 90.
    for (Span* span = lastFlexible + 1; span <= &spans.front.back(); span++) span->start += rest;
    return spans;
}

// More than any screen has; keeps sums of them small.
constexpr long MostPixels = 1 << 20;

template <class Parts>
std::vector<long> SizesOf(const std::vector<Parts>& parts, long Parts::*size, int (*scale)(int)) {
    std::vector<long> sizes;
    // Limited before scaling, as the scale takes an int and the results are added up.
    for (const Parts& part : parts) sizes.push_back(scale(std::min(part.*size, MostPixels)));
    return sizes;
}

// Calls visit(unit, span) for those that have room in a line of that width.
template <class Visit>
void ForEachUnit(const FormatLine& line, long width, const Visit& visit) {
    const Spans spans = ShareRoom(SizesOf(line.left, &FormatUnit::size, DPIScaleX),
                                  SizesOf(line.right, &FormatUnit::size, DPIScaleX), width);
    // Spans at the back are listed from the last one on, so the units are walked backwards to
    // match. They are visited before those at the front.
    for (size_t i = 0; i < spans.back.size(); i++) visit(*(line.right.rbegin() + i), spans.back[i]);
    for (size_t i = 0; i < spans.front.size(); i++) visit(line.left[i], spans.front[i]);
}

class CFormatPlacing {
public:
    explicit CFormatPlacing(std::vector<FormatPart>& parts) : m_parts(parts) {}

    void Place(const FormatLines& lines, const RECT& rect) {
        const Spans spans = ShareRoom(SizesOf(lines.top, &FormatLine::height, DPIScaleY),
                                      SizesOf(lines.bottom, &FormatLine::height, DPIScaleY), Height(rect));
        const auto place = [&](const FormatLine& line, const Span& span) {
            const long top = rect.top + span.start;
            // The bottom is taken from the uncut top: a span of {-20, 40} becomes 0 to 20, not 0
            // to 40.
            Place(line, {rect.left, std::max(top, rect.top), rect.right, top + span.size});
        };
        for (size_t i = 0; i < spans.back.size(); i++) place(*(lines.bottom.rbegin() + i), spans.back[i]);
        for (size_t i = 0; i < spans.front.size(); i++) place(lines.top[i], spans.front[i]);
    }

private:
    void Place(const FormatLine& line, const RECT& rect) {
        if (IsRectEmpty(&rect)) return;
        ForEachUnit(line, Width(rect), [&](const FormatUnit& unit, const Span& span) {
            const long left = rect.left + span.start;
            Place(unit, {std::max(left, rect.left), rect.top, left + span.size, rect.bottom});
        });
    }

    void Place(const FormatUnit& unit, const RECT& rect) {
        if (IsRectEmpty(&rect)) return;
        const bool isGroup = unit.kind == FormatKind::Group;
        // A group becomes a part only if it has something to paint itself. It goes in before its
        // contents, so painting in the order of the list puts them over its background.
        if (!isGroup || unit.borders || unit.backColour) m_parts.push_back({&unit, rect});
        if (isGroup) Place(unit.group, rect);
    }

    std::vector<FormatPart>& m_parts;
};

using NeedOf = std::function<long(const FormatPart& field)>;

// Lines hold groups and groups hold lines, so the two overloads call each other.
long HeightOf(const FormatLines& lines, long width, const NeedOf& needOf);

long HeightOf(const FormatLine& line, long width, const NeedOf& needOf) {
    long highest = 0;
    const auto measure = [&](const FormatUnit& unit, const Span& span) {
        if (unit.kind == FormatKind::Group) highest = std::max(highest, HeightOf(unit.group, span.size, needOf));
        // The field is offered its real width and practically endless height. Units without room
        // in the line aren't visited and so need nothing.
        if (unit.kind == FormatKind::Field) highest = std::max(highest, needOf({&unit, {0, 0, span.size, MostPixels}}));
    };
    ForEachUnit(line, width, measure);
    return highest;
}

long HeightOf(const FormatLines& lines, long width, const NeedOf& needOf) {
    long fixed = 0, highest = 0, flexibleCount = 0;
    for (const auto* part : {&lines.top, &lines.bottom}) {
        for (const FormatLine& line : *part) {
            fixed = std::min(fixed + DPIScaleY(std::min(line.height, MostPixels)), MostPixels);
            // A line with a fixed height keeps it whatever its fields need, so they aren't asked.
            if (line.height) continue;
            flexibleCount++;
            highest = std::max(highest, HeightOf(line, width, needOf));
        }
    }
    // Flexible lines get equal shares, so each has to be as high as the neediest. A fixed 20 and
    // two flexible lines that need 15 and 30 make 20 + 2 * 30 = 80 pixels. The product is made in
    // 64 bits before it is limited.
    return static_cast<long>(std::min<long long>(fixed + 1LL * flexibleCount * highest, MostPixels));
}

using Distance = std::array<long, 3>;  // the first number that differs decides

// How far a field stands on that side. Nothing where it doesn't.
std::optional<Distance> DistanceOf(const RECT& from, const RECT& to, Towards side) {
    const bool isSideways = side == Towards::Left || side == Towards::Right;
    const long gap = side == Towards::Above   ? from.top - to.bottom
                     : side == Towards::Below ? to.top - from.bottom
                     : side == Towards::Left  ? from.left - to.right
                                              : to.left - from.right;
    // Negative when the field overlaps on that axis or stands on the other side.
    if (gap < 0) return std::nullopt;
    // Up and down, the nearest field wins, and among equally near ones that whose left edge is
    // closest.
    if (!isSideways) return Distance{0, gap, std::abs(from.left - to.left)};
    // Those beside it come first, then those that stand nearest to its height.
    const long away = std::max({to.top - from.bottom + 1, from.top - to.bottom + 1, 0L});
    return Distance{away, gap, std::abs(from.top - to.top)};
}

}  // namespace

const FormatPart* FormatLayout::FindField(long field) const {
    const auto found = std::ranges::find_if(
        parts, [&](const FormatPart& part) { return part.IsField() && part.unit->field == field; });
    return found == parts.end() ? nullptr : &*found;
}

const FormatPart* FormatLayout::At(POINT point) const {
    const auto found = std::ranges::find_if(parts, [&](const FormatPart& part) {
        // Groups are passed over, or one with a background would hide the units inside it, which
        // come later in the list.
        return part.unit->kind != FormatKind::Group && PtInRect(&part.rect, point);
    });
    return found == parts.end() ? nullptr : &*found;
}

FormatLayout LayOutFormatLevel(std::shared_ptr<const FormatLevel> level, SIZE size) {
    // The parts point at units inside the level, so the layout shares its ownership and they stay
    // valid as long as it lives.
    FormatLayout layout = {std::move(level), size};
    CFormatPlacing(layout.parts).Place(layout.level->lines, {0, 0, size.cx, size.cy});
    return layout;
}

long HeightOfFormat(const FormatLevel& level, long width, const NeedOf& needOf) {
    return HeightOf(level.lines, width, needOf);
}

const FormatPart* FindNeighbour(const FormatLayout& layout, const RECT& from, Towards side,
                                const std::function<bool(const FormatPart& field)>& accepts) {
    const FormatPart* nearest = nullptr;
    Distance least = {};
    for (const FormatPart& part : layout.parts) {
        const auto distance = part.IsField() ? DistanceOf(from, part.rect, side) : std::nullopt;
        // On a tie the earlier part stays. The caller's test comes last, so it is asked only about
        // fields that would be nearer than the best so far.
        if (!distance || (nearest && *distance >= least) || !accepts(part)) continue;
        nearest = &part;
        least = *distance;
    }
    return nearest;
}
