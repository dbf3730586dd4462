/*
 * TintOf turns the host's number and a colour into a Tint, and ApplyTint paints that Tint over a
 * context that already holds the picture. Lighten and Darken combine the colour with each pixel
 * bit by bit, while Blend lays a translucent layer of it on top.
 */
#include "appearance/skin/tint.h"

#include "platform/drawing/blend.h"
#include "platform/drawing/colour.h"

namespace APPEARANCE {
namespace {

constexpr long DarkenBelow = -1;
constexpr long LightenSkin = -2;
constexpr long NeverTint = -3;

// Raster operations that combine the brush with what is there.
constexpr DWORD BrushAndTarget = 0x00A000C9;
constexpr DWORD BrushOrTarget = 0x00FA0089;

void Combine(HDC dc, SIZE size, COLORREF colour, DWORD operation) {
    const CGdiBrush brush(CreateSolidBrush(colour));
    const CSelectObject selected(dc, brush);
    PatBlt(dc, 0, 0, size.cx, size.cy, operation);
}

}  // namespace

Tint TintOf(long renderType, COLORREF colour) {
    if (renderType < NeverTint || renderType > 0) {
        const DWORD packed = static_cast<DWORD>(renderType);
        const COLORREF own = packed & 0xFFFFFF;
        // 0x80FF0000 gives 128 * 100 / 255 = 50 percent of 0xFF0000. With low bytes of 0 the given
        // colour is used at that strength.
        return {Tint::Blend, own ? own : colour, static_cast<int>((packed >> 24) * 100 / 255)};
    }
    // Only the given colour is tested here: a white in the low bytes of renderType still blends.
    if (renderType == NeverTint || colour == 0 || colour == 0xFFFFFF) return {};
    if (renderType == DarkenBelow) return {Tint::Darken, colour};
    if (renderType == LightenSkin) return {Tint::Lighten, colour};
    return {Tint::Blend, colour, 50};
}

void ApplyTint(HDC dc, SIZE size, const Tint& tint) {
    switch (tint.kind) {
        case Tint::None:
            break;
        case Tint::Lighten:
            Combine(dc, size, tint.colour, BrushOrTarget);
            break;
        case Tint::Darken:
            Combine(dc, size, tint.colour, BrushAndTarget);
            break;
        case Tint::Blend: {
            // 50 percent gives 50 * 255 / 100 = 127 for the skin, so the layer gets 128.
            const int skinAlpha = (100 - tint.percent) * 255 / 100;
            const CAlphaBlend blend(dc, {0, 0, size.cx, size.cy}, static_cast<BYTE>(255 - skinAlpha));
            FillSolid(blend.Context(), blend.Rect(), tint.colour);
        }
    }
}

}  // namespace APPEARANCE
