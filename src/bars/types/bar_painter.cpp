/*
 * Paints a bar onto a device context in layers. PaintBar splits the span into a middle and the
 * boxes of two icons and paints the middle first, so that the icons lie over it; where a skin also
 * covers both icons, one solid piece takes the place of all three. The middle is first narrowed to
 * the band that its shape fills. Then either a skin element is drawn alone, or gradient, hatch,
 * frames and shadow follow in that order. The colours of the two icons serve as the ends of the
 * gradient too.
 */
#include "bars/types/bar_painter.h"

#include <algorithm>

#include "bars/types/corner_art.h"
#include "bars/types/corner_icons.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/hatch.h"

namespace {

constexpr long HasGradient = ovPatternBox;  // with another hatch or none

// The part of the band that a shape fills.
RECT ShapeBand(long shape, RECT band) {
    // A band 11 pixels high gives 11 / 2 + 1 = 6, so the upper half takes rows 0 to 5 and the
    // lower one rows 5 to 10: both include the middle row. The min and max below keep a very low
    // band from growing.
    const int half = Height(band) / 2 + 1;
    const int thin = DPIScaleY(2);
    const auto centred = [&](int height) {
        // The top must be set first, since the bottom is counted from it.
        band.top = (band.top + band.bottom - height) / 2;
        band.bottom = band.top + height;
    };
    switch (shape) {
        case ovShapeSolidUp:
            band.bottom = std::min<long>(band.bottom, band.top + half);
            break;
        case ovShapeSolidCenter:
            centred(2 * thin);
            break;
        case ovShapeSolidDown:
            band.top = std::max<long>(band.top, band.bottom - half);
            break;
        case ovShapeThinUp:
            band.bottom = std::min<long>(band.bottom, band.top + thin);
            break;
        case ovShapeThinCenter:
            centred(thin);
            break;
        case ovShapeThinDown:
            band.top = std::max<long>(band.top, band.bottom - thin);
            break;
    }
    return band;
}

// Relies on the order of the enumeration: the shapes with a frame have the numbers up to
// ovShapeSolidDown.
bool IsFramed(long shape) { return shape <= ovShapeSolidDown; }

// Hides the skin's edge where a bar is cut: the skin is drawn wider by the thickness of its edge
// on that side, and the clipping cuts this off. With a band from 100 to 200 and an inside from 103
// to 197, an inner piece is drawn from 97 to 203.
void PaintSkin(const BarSurface& surface, const RECT& band, OLE_COLOR colour, BarPiece piece) {
    const std::optional<RECT> inside = surface.skins->ClientRectOf(colour, band);
    if (piece == BarPiece::Whole || !inside) return surface.skins->DrawByColour(colour, surface.dc, band);
    RECT whole = band;
    if (piece != BarPiece::First) whole.left -= inside->left - band.left;
    if (piece != BarPiece::Last) whole.right += band.right - inside->right;
    const CIntersectClipRect clipped(surface.dc, band);
    surface.skins->DrawByColour(colour, surface.dc, whole);
}

void PaintGradient(HDC dc, const RECT& rect, COLORREF from, COLORREF to, bool isVertical) {
    const int length = isVertical ? Height(rect) : Width(rect);
    // Only what is seen: a bar may be as long as the plan.
    RECT seen;
    // An empty clip box leaves the loop below without a step, while a failed query falls back to
    // one flat fill.
    if (from == to || GetClipBox(dc, &seen) == ERROR) return FillSolid(dc, rect, from);
    const int first = std::max<int>(0, isVertical ? seen.top - rect.top : seen.left - rect.left);
    const int last = std::min<int>(length, isVertical ? seen.bottom - rect.top : seen.right - rect.left);
    for (int i = first; i < last; i++) {
        // Wide enough for the product of a colour difference and a position in a very long bar.
        // The first line has exactly the first colour, the last one stops a step short of the
        // other.
        const auto mix = [&](long long one, long long other) {
            return static_cast<BYTE>(one + (other - one) * i / length);
        };
        const COLORREF colour = RGB(mix(GetRValue(from), GetRValue(to)), mix(GetGValue(from), GetGValue(to)),
                                    mix(GetBValue(from), GetBValue(to)));
        RECT line = rect;
        (isVertical ? line.top : line.left) += i;
        (isVertical ? line.bottom : line.right) = (isVertical ? line.top : line.left) + 1;
        FillSolid(dc, line, colour);
    }
}

}  // namespace

// With three colours the band is cut in the middle and both halves share that edge, so no gap is
// left. The result compares the ends alone; PaintMiddle decides by it whether a frame is needed.
bool PaintGradients(HDC dc, const RECT& band, const BarLook& look) {
    const COLORREF start = ColourValue(look.start.colour), end = ColourValue(look.end.colour);
    const bool isVertical = look.pattern & ovPatternGradientVBox;
    if (!(look.pattern & ovPatternGradient3Colors)) {
        PaintGradient(dc, band, start, end, isVertical);
        return start != end;
    }
    const COLORREF middle = ColourValue(look.colour);
    RECT first = band, second = band;
    if (isVertical) {
        first.bottom = second.top = (band.top + band.bottom) / 2;
    } else {
        first.right = second.left = (band.left + band.right) / 2;
    }
    PaintGradient(dc, first, start, middle, isVertical);
    PaintGradient(dc, second, middle, end, isVertical);
    return start != end;
}

namespace {

constexpr int ShadowDepth = 4;

// How dark the shadow of a band makes a pixel outside of it: the less the further away, and nothing where it begins.
int ShadowPercent(int x, int y, int width, int height) {
    // Takes positions from the band's upper left corner, and only those to the right of the band
    // or below it: elsewhere the index could fall below 0. In the first column to the right, row
    // 20 is 1 away and gets 38 percent; row 5 is 1 + (8 - 5) = 4 away and gets 2, and row 4 gets
    // nothing. In the corner the two distances add up less 1, so that its first pixel is 1 away as
    // well.
    constexpr int Percents[ShadowDepth] = {38, 26, 14, 2};
    const int right = std::max(0, x - width + 1), below = std::max(0, y - height + 1);
    const int along = right && below ? 2 * ShadowDepth : right ? y : x;  // from where the edge begins
    const int away = right + below - (right && below) + std::max(0, 2 * ShadowDepth - along);
    return away <= ShadowDepth ? Percents[away - 1] : 0;
}

// To the right of the band and below it.
void PaintShadow(HDC dc, const RECT& band) {
    const int width = Width(band), height = Height(band);
    const auto paint = [&](int left, int top, int right, int bottom) {
        CMemoryContext shadow(right - left, bottom - top);
        if (!shadow) return;
        auto pixel = shadow.Pixels().begin();
        for (int y = top; y < bottom; y++) {
            // Black multiplied with its alpha stays 0, so the alpha alone makes the pixel: 38
            // percent gives 38 * 255 / 100 = 96.
            for (int x = left; x < right; x++) *pixel++ = ShadowPercent(x, y, width, height) * 255 / 100 << 24;
        }
        const BLENDFUNCTION over = {AC_SRC_OVER, 0, 255, AC_SRC_ALPHA};
        AlphaBlend(dc, band.left + left, band.top + top, right - left, bottom - top, shadow, 0, 0, right - left,
                   bottom - top, over);
    };
    // The right strip includes the corner and the lower one ends at the band's width. If they
    // overlapped, the corner would be darkened twice.
    paint(width, ShadowDepth, width + ShadowDepth, height + ShadowDepth);
    paint(ShadowDepth, height, width, height + ShadowDepth);
}

// Hatches of bars that overlap lie upon each other. But level lines, every fourth pixel, lie alike in all rows, and
// none next to the frame.
void PaintHatch(HDC dc, const RECT& band, long pattern, COLORREF colour) {
    constexpr int FirstLine[] = {0, 2, 3, 0};
    const long hatch = pattern & 0x1F;
    const int line = DPILineWidth();
    POINT before;
    GetBrushOrgEx(dc, &before);
    if (hatch == ovPatternHorizontal || hatch == ovPatternCross || hatch == ovPatternBrick) {
        // Only the vertical origin moves, so that upright and slanting lines still match those of
        // other bars. A band 11 high with lines of 1 pixel gives (11 - 1) & 3 = 2, and the origin
        // lies 3 pixels below its top.
        SetBrushOrgEx(dc, before.x, band.top + FirstLine[(Height(band) / line - 1) & 3] * line, nullptr);
    }
    FillHatch(dc, band, pattern, colour);
    SetBrushOrgEx(dc, before.x, before.y, nullptr);
}

void PaintMiddle(const BarSurface& surface, const RECT& span, const BarLook& look, BarPiece piece) {
    if (!HasMiddle(look) || IsRectEmpty(&span)) return;
    const HDC dc = surface.dc;
    const RECT band = ShapeBand(look.shape, BandOf(look, span));
    if (surface.skins && surface.skins->HasElement(look.colour)) return PaintSkin(surface, band, look.colour, piece);

    const bool isBox = look.pattern == ovPatternBox;
    bool isFramed = IsFramed(look.shape);
    if (look.pattern & HasGradient) {
        const bool hasColours = look.start.colour || look.end.colour;
        const bool isColourful = hasColours && PaintGradients(dc, band, look);
        // A gradient whose ends differ goes without the frame; one that is not painted or ends as
        // it began gets it, whatever the shape.
        if (!isBox) isFramed = !isColourful;
    }
    const COLORREF colour = ColourValue(look.colour), frameColour = ColourValue(look.frameColour);
    PaintHatch(dc, band, look.pattern, colour);
    // The frame colour is drawn over the same band, so this frame stays visible only where
    // isFramed is false, as for a box of a thin shape.
    if (isBox || (IsHatch(look.pattern) && IsFramed(look.shape))) DrawFrame(dc, band, colour);
    if (isFramed) DrawFrame(dc, band, frameColour);
    if (isFramed && look.pattern & ovPatternThickBox) {
        RECT inner = band;
        InflateRect(&inner, -DPILineWidth(), -DPILineWidth());
        DrawFrame(dc, inner, frameColour);
    }
    // The shadow starts a few pixels along each edge, so a smaller band would have hardly any of
    // it.
    if (look.pattern & ovPatternFrameShadow && std::min(Width(band), Height(band)) > 8) PaintShadow(dc, band);
}

// A skin covers the icons too, unless a host made them.
bool SkinCovers(long corner) { return corner == ovShapeIconEmpty || HasCornerArt(corner); }

}  // namespace

void PaintBar(const BarSurface& surface, const RECT& span, const BarLook& look, BarPiece piece) {
    const BarParts parts = PartsOf(look, span);
    if (ColourIdentifier(look.colour) && SkinCovers(look.start.shape) && SkinCovers(look.end.shape)) {
        BarLook solid = look;
        solid.shape = ovShapeSolid;
        // Spans the full height of the row, because PaintMiddle itself works out the band from it.
        const RECT whole = {std::min(parts.start.left, parts.end.left), span.top,
                            std::max(parts.start.right, parts.end.right), span.bottom};
        return PaintMiddle(surface, whole, solid, piece);
    }
    PaintMiddle(surface, parts.middle, look, piece);
    const auto paintCorner = [&](const CornerLook& corner, const RECT& box) {
        CornerIcons().Draw(surface.dc, box, corner.shape, ColourValue(corner.colour), surface.background);
    };
    paintCorner(look.start, parts.start);
    paintCorner(look.end, parts.end);
}
