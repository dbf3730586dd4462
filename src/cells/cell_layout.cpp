/*
 * Computes the rectangles of a cell's parts within the cell less its padding. Parts are placed
 * from left to right first, in one of two ways: around a caption that takes the remaining room, or
 * in a row that is then shifted as a whole. Vertical alignment comes next and cuts the caption to
 * the box, and the place of the text is derived from that caption last. The caption's size comes
 * from ICellCaption, which is asked with the width that the other parts leave.
 */
#include "cells/cell_layout.h"

#include <algorithm>

#include "platform/drawing/gdi.h"
#include "typelib/ovtrovel.h"

namespace {

constexpr long Gap = 2;            // between two parts
constexpr long CaptionMargin = 4;  // left and right of a caption together, as above and below it
constexpr long LeastCaptionWidth = 8;

// Calls with the rectangle of each part that the cell has.
template <class Change>
void ForEachImage(CellLayout& layout, Change change) {
    for (RECT* part : {&layout.check, &layout.icon, &layout.icons, &layout.picture}) {
        if (!IsRectEmpty(part)) change(*part);
    }
}

RECT ClampedInto(const RECT& rect, const RECT& box) {
    // The lower bound wins where padding leaves a box of negative size: 5 between 10 and 3 gives
    // 10.
    const auto clamp = [](long value, long from, long to) { return std::max(from, std::min(value, to)); };
    return {clamp(rect.left, box.left, box.right), clamp(rect.top, box.top, box.bottom),
            clamp(rect.right, box.left, box.right), clamp(rect.bottom, box.top, box.bottom)};
}

class CCellLayouter {
public:
    CCellLayouter(const CellParts& parts, const RECT& cell, ICellCaption& caption)
        : m_parts(parts),
          m_caption(caption),
          m_box{cell.left + parts.padding.left, cell.top + parts.padding.top, cell.right - parts.padding.right,
                cell.bottom - parts.padding.bottom} {}

    CellLayout LayOut() {
        if (m_parts.hasMarkup) {
            // Keeps the same gap at the right edge as PlaceAroundCaption leaves at the left one.
            m_box.right -= Gap;
            PlaceAroundCaption();
        } else {
            PlaceInFlow();
            AlignHorizontally();
        }
        AlignVertically();
        // Needs the final caption, and m_textWidth from PlaceCaption.
        m_layout.text = TextIn(m_layout.caption);
        return m_layout;
    }

private:
    struct Part {
        RECT CellLayout::*place;
        // Place takes the gap off again.
        long width;  // with the gap behind it; 0 for a part that the cell doesn't have
        long height;
    };
    Part PartOf(long id) const {
        const long image = m_parts.image.cx + Gap;
        const long height = m_parts.image.cy;
        switch (id) {
            case CCellDrawPartsOrder::Check:
                return {&CellLayout::check, m_parts.hasCheck ? image : 0, height};
            case CCellDrawPartsOrder::Icon:
                return {&CellLayout::icon, m_parts.hasIcon ? image : 0, height};
            case CCellDrawPartsOrder::Icons:
                // Three icons of 16 pixels count as 54 here and get a rectangle of 52: three
                // images and the two gaps between them.
                return {&CellLayout::icons, image * m_parts.iconCount, height};
            default:
                break;
        }
        const SIZE picture = m_parts.picture;
        return {&CellLayout::picture, picture.cx > 0 ? picture.cx + Gap : 0, picture.cy};
    }
    void Place(const Part& part, long left) {
        // Centred in the box; a part that is higher than the box sticks out above and below.
        const long top = m_box.top + (Height(m_box) - part.height) / 2;
        m_layout.*part.place = {left, top, left + part.width - Gap, top + part.height};
    }
    void PlaceCaption(long left, long right, const CaptionSize& caption) {
        m_textWidth = caption.size.cx + CaptionMargin;
        // An empty caption still gets the height of a line.
        const long height = std::max(caption.size.cy, caption.lineHeight) + CaptionMargin;
        // Reckoned from below, so an odd pixel goes above the caption: one of 15 pixels in a box
        // of 20 has 2 below it and 3 above.
        const long bottom = m_box.bottom - (Height(m_box) - height) / 2;
        m_layout.caption = {left, bottom - height, right, bottom};
    }

    // The parts stand side by side, the caption among them as wide as its text. It wraps where the others end, or
    // begin.
    void PlaceInFlow() {
        long left = m_box.left, besides = 0;
        // The caption must know what all the others take, even those behind it. In a box of 100
        // with a check box and an icon of 18 each, it is measured for 64.
        for (const long id : m_parts.order) besides += id == CCellDrawPartsOrder::Caption ? 0 : PartOf(id).width;
        for (const long id : m_parts.order) {
            if (id == CCellDrawPartsOrder::Caption) {
                const CaptionSize caption = m_caption.Measure(std::max(Width(m_box) - besides, 0L));
                // A caption without text takes no room in the row.
                const long width = caption.size.cx ? caption.size.cx + CaptionMargin : 0;
                PlaceCaption(left, left + width, caption);
                left += width;
            } else if (const Part part = PartOf(id); part.width) {
                Place(part, left);
                left += part.width;
            }
        }
        m_used = left - m_box.left;
    }

    // What is named before the caption stands at the left edge, the rest at the right one, the last outermost.
    void PlaceAroundCaption() {
        // With a box from 0 to 98, a check box of 16 before the caption stands at 2 to 18 and a
        // picture of 30 behind it at 68 to 98. The caption gets 18 to 66.
        long left = m_box.left;
        long right = m_box.right;
        const auto caption = std::find(m_parts.order.begin(), m_parts.order.end(), CCellDrawPartsOrder::Caption);
        for (auto id = m_parts.order.begin(); id != caption; ++id) {
            const Part part = PartOf(*id);
            if (part.width) Place(part, left + Gap);
            left += part.width;
        }
        // Goes backwards, from the outermost part to the caption, which the order has to contain.
        for (auto id = m_parts.order.end(); id != caption + 1;) {
            const Part part = PartOf(*--id);
            right -= part.width;
            if (part.width) Place(part, right + Gap);
        }
        // Where the parts leave no room, the caption has no width instead of a negative one.
        right = std::max(left, right);
        PlaceCaption(left, right, m_caption.Measure(right - left));
    }

    RECT TextIn(RECT caption) const {
        const long alignment = m_parts.hAlignment & 3;
        const long free = std::max(Width(caption) - m_textWidth, 0L);
        // The text of a centred caption gives an odd pixel to the right: 35 in a caption from 0 to
        // 60 leaves 25, so it stands at 12 to 47.
        const long before = alignment == RightAlignment ? free : alignment == CenterAlignment ? free / 2 : 0;
        caption.left += before;
        caption.right -= free - before;
        return caption;
    }

    void AlignHorizontally() {
        const long alignment = m_parts.hAlignment & 3;
        const long free = Width(m_box) - m_used;
        long shift = 0;
        // A row that is too long isn't centred, so its beginning stays in sight.
        if (alignment == CenterAlignment && free > 0 && !m_parts.staysAtTree) shift = free / 2;
        // May be negative: a row of 120 in a box of 100 moves left by 20, and its end stays in
        // sight.
        if (alignment == RightAlignment) shift = free;
        if (!shift) return;
        OffsetRect(&m_layout.caption, shift, 0);
        ForEachImage(m_layout, [shift](RECT& part) { OffsetRect(&part, shift, 0); });
    }

    void AlignVertically() {
        const RECT inside = ClampedInto(m_layout.caption, m_box);
        m_layout.caption.left = inside.left;  // a text that is longer than the cell is shortened
        m_layout.caption.right = inside.right;
        // Any other value means centred, which the parts are already; just the caption has to be
        // cut at top and bottom.
        if (m_parts.vAlignment != ovTop && m_parts.vAlignment != ovBottom) {
            m_layout.caption = inside;
            return;
        }
        const bool isTop = m_parts.vAlignment == ovTop;
        // The check box and the icons move as far as the caption does and so stay level with it,
        // while the picture goes to the edge by itself.
        const long shift = isTop ? m_box.top - m_layout.caption.top : m_box.bottom - m_layout.caption.bottom;
        OffsetRect(&m_layout.caption, 0, shift);
        ForEachImage(m_layout, [&](RECT& part) {
            // Comparing addresses works because ForEachImage passes the members of m_layout
            // themselves.
            const bool isPicture = &part == &m_layout.picture;
            OffsetRect(&part, 0, !isPicture ? shift : isTop ? m_box.top - part.top : m_box.bottom - part.bottom);
        });
    }

    const CellParts& m_parts;
    ICellCaption& m_caption;
    RECT m_box;
    CellLayout m_layout;
    // Width of the whole row, with the gap behind its last part.
    long m_used = 0;
    // Text and margin as measured, before the caption is cut to the box.
    long m_textWidth = 0;
};

}  // namespace

CellLayout LayOutCell(const CellParts& parts, const RECT& cell, ICellCaption& caption) {
    return CCellLayouter(parts, cell, caption).LayOut();
}
