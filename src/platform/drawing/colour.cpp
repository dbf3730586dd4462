#include "platform/drawing/colour.h"

namespace {
constexpr OLE_COLOR IdentifierMask = 0x7F000000;
}

int ColourIdentifier(OLE_COLOR colour) { return static_cast<int>((colour & IdentifierMask) >> 24); }

COLORREF ColourValue(OLE_COLOR colour) {
    COLORREF value = 0;
    OleTranslateColor(colour & ~IdentifierMask, nullptr, &value);
    return value;
}

OLE_COLOR MakeColour(int identifier, OLE_COLOR colour) {
    return (static_cast<OLE_COLOR>(identifier) << 24 & IdentifierMask) | (colour & ~IdentifierMask);
}

void DrawColour(IColourElements* elements, OLE_COLOR colour, HDC dc, const RECT& rect) {
    if (elements && ColourIdentifier(colour)) {
        elements->DrawByColour(colour, dc, rect);
    } else {
        FillSolid(dc, rect, ColourValue(colour));
    }
}

void DrawGround(IColourElements* elements, OLE_COLOR colour, OLE_COLOR beneath, HDC dc, const RECT& rect) {
    if (ColourIdentifier(colour)) {
        FillSolid(dc, rect, ColourIdentifier(beneath) ? GetSysColor(COLOR_WINDOW) : ColourValue(beneath));
    }
    DrawColour(elements, colour, dc, rect);
}

COLORREF MixColours(COLORREF colour, COLORREF other, int percentOfOther) {
    const auto mix = [=](int a, int b) { return a + (b - a) * percentOfOther / 100; };
    return RGB(mix(GetRValue(colour), GetRValue(other)), mix(GetGValue(colour), GetGValue(other)),
               mix(GetBValue(colour), GetBValue(other)));
}

void FillSolid(HDC dc, const RECT& rect, COLORREF colour) {
    // An empty opaque text fills without making a brush.
    COLORREF before = SetBkColor(dc, colour);
    ExtTextOutW(dc, 0, 0, ETO_OPAQUE, &rect, L"", 0, nullptr);
    SetBkColor(dc, before);
}
