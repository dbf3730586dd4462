/*
 * Works out where the parts of a bar go within its span: the start corner, the middle and the end
 * corner. PartsOf cuts the middle back to make room for corners, and BoundsOf gives the area that
 * all visible parts cover. Both rely on the scaled height, where 0 hides everything and a negative
 * value fills the height of the span.
 */
#include "bars/types/bar_look.h"

#include <algorithm>

#include "bars/types/corner_art.h"
#include "bars/types/corner_icons.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"

namespace {

bool IsShape(long shape) {
    return (shape >= ovShapeSolid && shape <= ovShapeSolidDown) ||
           (shape >= ovShapeSolidFrameless && shape <= ovShapeThinDown);
}

bool HasCorner(const BarLook& look, const CornerLook& corner) {
    return HeightOf(look) != 0 && CornerIcons().Has(corner.shape);
}

// Its middle stands on the bar's end, or its outer edge does.
RECT CornerBox(const BarLook& look, const CornerLook& corner, const RECT& span, bool isStart) {
    const long end = isStart ? span.left : span.right;
    // An empty box on the bar's end, by which PartsOf knows that there is nothing to make room
    // for.
    if (!HasCorner(look, corner)) return {end, span.top, end, span.bottom};
    const int size = HeightOf(look) > 0 ? HeightOf(look) : Height(span);
    const int top = span.top + (Height(span) - size) / 2;
    const int inwards = StandsOnEnd(corner.shape) ? 0 : size / 2;
    // On a span from 100 to 200 with a size of 12, a start corner covers 100 to 112, or 94 to 106
    // if it stands on the end.
    const int left = end + (isStart ? inwards : -inwards) - size / 2;
    return {left, top, left + size, top + size};
}

}  // namespace

int HeightOf(const BarLook& look) { return DPIScaleY(look.height); }

RECT BandOf(const BarLook& look, const RECT& span) {
    const int height = HeightOf(look);
    if (height <= 0) return span;
    const int top = span.top + (Height(span) - height) / 2;
    return {span.left, top, span.right, top + height};
}

bool HasMiddle(const BarLook& look) {
    // Only the low five bits choose the hatch; the others don't matter here.
    const long hatch = look.pattern & 0x1F;
    return IsShape(look.shape) && hatch <= ovPatternYard && HeightOf(look) != 0;
}

BarParts PartsOf(const BarLook& look, const RECT& span) {
    BarParts parts = {CornerBox(look, look.start, span, true), {}, span};
    if (!IsRectEmpty(&parts.start) && !StandsOnEnd(look.start.shape)) parts.middle.left = parts.start.right;
    parts.end = CornerBox(look, look.end, parts.middle, false);
    // Two corners of 12 leave 112 to 188 of a span from 100 to 200. On a span narrower than its
    // corners the left side passes the right one, which counts as an empty middle.
    if (!IsRectEmpty(&parts.end) && !StandsOnEnd(look.end.shape)) parts.middle.right = parts.end.left;
    return parts;
}

// None if no part is visible. Corners that stand on the ends widen the bounds beyond the span, by
// 6 on each side for a size of 12.
std::optional<RECT> BoundsOf(const BarLook& look, const RECT& span) {
    const BarParts parts = PartsOf(look, span);
    std::optional<RECT> bounds;
    const auto add = [&](const RECT& part) {
        if (!bounds) bounds = {part.left, span.top, part.right, span.bottom};
        bounds->left = std::min(bounds->left, part.left);
        bounds->right = std::max(bounds->right, part.right);
    };
    if (HasMiddle(look)) add(span);
    if (HasCorner(look, look.start)) add(parts.start);
    if (HasCorner(look, look.end)) add(parts.end);
    if (bounds) bounds = BandOf(look, *bounds);
    return bounds;
}
