// How a colour changes a skin: the low bytes of a colour value tint the element that its highest byte names.
#pragma once

#include <windows.h>

#include <compare>

namespace APPEARANCE {

struct Tint {
    enum Kind { None, Blend, Lighten, Darken };

    Kind kind = None;
    COLORREF colour = 0;
    int percent = 0;  // how much of the colour shows when blended

    auto operator<=>(const Tint&) const = default;
};

// `renderType` is the host's RenderType: 0 blends half and half, -1 darkens what lies below, -2 lightens the skin, -3
// never tints. Any other value is 0xAABBGGRR: how strongly, and with which colour in place of the given one.
Tint TintOf(long renderType, COLORREF colour);

// Tints whatever the clip region of the context lets through.
void ApplyTint(HDC dc, SIZE size, const Tint& tint);

}  // namespace APPEARANCE
