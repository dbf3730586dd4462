/*
 * Puts together how a single bar looks and paints a bar that is broken up by days off. LooksOf
 * copies the looks of the type and lays the bar's own colours, pattern and frame over them, so the
 * type itself stays unchanged. FinishedPart and PaintBarInPieces then work with these looks on a
 * span in pixels.
 */
#include "bars/row/bar_looks.h"

#include <algorithm>

#include "bars/item/item_bar.h"
#include "bars/types/view_bar.h"
#include "platform/drawing/gdi.h"

namespace {

// A bar that its type draws with a skin keeps the skin, tinted.
void SetColour(BarLook& look, OLE_COLOR colour) {
    // Zero means that no colour was given; plain black has the same value and so leaves the type's
    // colour too.
    if (!colour) return;
    // With the top byte empty, the colour is combined with the identifier in the type's colour. A
    // colour with a top byte of its own, such as 0x02000000, replaces the whole.
    const bool isPlain = (colour >> 24) == 0;
    look.SetColour(isPlain ? MakeColour(ColourIdentifier(look.colour), colour) : colour);
}

std::optional<BarLook> PartLook(const CViewBar* type, OLE_COLOR colour) {
    if (!type) return std::nullopt;
    BarLook look = type->look;
    SetColour(look, colour);
    return look;
}

}  // namespace

BarLooks LooksOf(const CViewBar& type, const CItemBar& bar, OLE_COLOR colour) {
    const CViewItemBar& values = bar.Values();
    BarLooks looks = {type.look, PartLook(type.GetProgressType(), values.GetLong(ovBarPercentColor)),
                      PartLook(type.GetNonWorkingType(), values.GetLong(ovBarNonWorkingColor))};
    SetColour(looks.bar, colour);
    if (const long pattern = values.GetLong(ovBarPattern)) looks.bar.pattern = pattern;
    // A frame with an identifier is kept apart, to be drawn over the finished bar; a plain colour
    // just becomes the frame colour of the bar's look.
    if (const OLE_COLOR frame = values.GetLong(ovBarFrameColor)) {
        (ColourIdentifier(frame) ? looks.frame : looks.bar.frameColour) = frame;
    }
    return looks;
}

RECT FinishedPart(const BarLooks& looks, const RECT& span, long right, long vAlign) {
    RECT part = span;
    // If the bar's band goes from 4 to 16 and the progress look is 5 high, the part is 4 to 9 at
    // the top and 11 to 16 at the bottom. In the middle it keeps the height of the span.
    if (vAlign != ovMiddle && looks.progress) {
        part = BandOf(looks.bar, span);
        const long height = std::min<long>(Height(part), HeightOf(*looks.progress));
        (vAlign == ovTop ? part.bottom : part.top) = vAlign == ovTop ? part.top + height : part.bottom - height;
    }
    part.right = right;
    return part;
}

void PaintBarInPieces(const BarSurface& surface, const RECT& span, const BarLooks& looks, const Stretches& daysOff) {
    const auto pieceOf = [&](long left, long right) { return RECT{left, span.top, right, span.bottom}; };
    // Collected first, since which piece is the last is known only at the end. A span from 0 to
    // 100 with days off at 20 to 30 and 60 to 70 gives First 0 to 20, Inner 30 to 60 and Last 70
    // to 100.
    std::vector<RECT> working;
    long from = span.left;
    for (const auto& [left, right] : daysOff) {
        if (left > from) working.push_back(pieceOf(from, left));
        // The caller must make sure that there is a look for days off.
        PaintBar(surface, pieceOf(left, right), *looks.nonWorking);
        from = right;
    }
    if (from < span.right) working.push_back(pieceOf(from, span.right));
    for (size_t i = 0; i < working.size(); i++) {
        const BarPiece piece = working.size() == 1       ? BarPiece::Whole
                               : i == 0                  ? BarPiece::First
                               : i + 1 == working.size() ? BarPiece::Last
                                                         : BarPiece::Inner;
        PaintBar(surface, working[i], looks.bar, piece);
    }
}
