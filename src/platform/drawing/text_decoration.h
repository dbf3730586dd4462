// What can adorn a text: a colour gradient, an outline and a soft shadow.
#pragma once

#include <windows.h>

#include <optional>

namespace gdiplus {

enum class GradientMode { Horizontal, Vertical, ForwardDiagonal, BackwardDiagonal };

struct DrawStringDecoration {
    COLORREF textColour = 0;
    std::optional<COLORREF> backColour;

    std::optional<COLORREF> gradientColour;  // the text runs from its colour to this one
    GradientMode gradientMode = GradientMode::Vertical;
    bool gradientBlend = false;  // there and back: the second colour stands in the middle

    std::optional<COLORREF> outlineColour;
    int outlineWidth = 1;

    std::optional<COLORREF> shadowColour;
    int shadowOffset = 2;  // pixels right and down, may be negative
    int shadowWidth = 4;

    bool HasOutline() const { return outlineColour && outlineWidth > 0; }
    bool HasShadow() const { return shadowColour && shadowWidth > 1; }
    bool HasEffect() const { return gradientColour || HasOutline() || HasShadow(); }

    bool operator==(const DrawStringDecoration&) const = default;
};

}  // namespace gdiplus
