/*
 * Turns a row's line style and alignment into the room left for its caption and the strips to
 * fill. Both come from the same table of shapes, so a new style needs its thickness and its strips
 * there. The caption is laid out between the two steps, as the line in the middle has to know
 * where it stands.
 */
#include "cells/divider.h"

#include <algorithm>
#include <span>

#include "model/row_info.h"
#include "platform/drawing/gdi.h"
#include "typelib/ovtrovel.h"

namespace {

struct LineShape {
    long thickness;
    std::vector<long> strips;  // from the middle of the line
};

const LineShape& ShapeOf(const CWindowListRowInfo& row) {
    // By DividerLineEnum.
    static const LineShape Shapes[] = {
        {0, {}}, {1, {0}}, {2, {-1, 1}}, {1, {0}}, {2, {-1, 1}}, {3, {-1, 0, 1}}, {9, {-4, -3, -2, 2, 3, 4}}};
    // A negative value becomes a huge one here, so it too falls back to the single line.
    const size_t line = static_cast<size_t>(row.dividerLine);
    return line < std::size(Shapes) ? Shapes[line] : Shapes[SingleLine];
}

}  // namespace

long DividerThickness(const CWindowListRowInfo& row) { return ShapeOf(row).thickness; }

bool HasDottedLine(const CWindowListRowInfo& row) {
    return row.dividerLine == DotLine || row.dividerLine == DoubleDotLine;
}

RECT DividerCaptionRoom(const CWindowListRowInfo& row, const RECT& rect) {
    const long thickness = DividerThickness(row);
    RECT room = rect;
    // An alignment that isn't known is treated as a line below, the same as in the default case of
    // LayOutDividerLine.
    if (row.dividerLineAlignment != DividerCenter && row.dividerLineAlignment != DividerTop) room.bottom -= thickness;
    if (row.dividerLineAlignment == DividerTop || row.dividerLineAlignment == DividerBoth) room.top += thickness;
    return room;
}

std::vector<RECT> LayOutDividerLine(const CWindowListRowInfo& row, const RECT& rect, const RECT& caption) {
    constexpr long Margin = 3;
    const LineShape& shape = ShapeOf(row);
    const long left = rect.left + Margin;
    const long right = rect.right - 2 * Margin;

    std::vector<RECT> strips;
    const auto add = [&](long from, long to, long middle) {
        for (const long offset : shape.strips) {
            // A run without length is dropped, as when the caption reaches to the end of the row.
            if (from < to) strips.push_back({from, middle + offset, to, middle + offset + 1});
        }
    };
    const long above = rect.top + 1 + shape.thickness / 2;
    // The middle of a line at the bottom edge. With thickness 3 in a row from 0 to 20 it is 18, so
    // the strips fill 17, 18 and 19, and the caption's room ends at 17.
    const long below = rect.bottom - 1 - shape.thickness / 2;
    switch (row.dividerLineAlignment) {
        case DividerCenter: {
            const long middle = rect.top + Height(rect) / 2;
            if (IsRectEmpty(&caption)) {
                add(left, right, middle);
            } else {
                // Two runs, each 3 pixels away from the caption. The limits keep a caption wider
                // than the row from pushing them beyond its margins.
                add(left, std::min(right, caption.left - Margin), middle);
                add(std::max(left, caption.right + Margin), right, middle);
            }
            break;
        }
        case DividerTop:
            add(left, right, above);
            break;
        case DividerBoth:
            add(left, right, above);
            [[fallthrough]];
        default:
            add(left, right, below);
    }
    return strips;
}
