// A colour value is a plain colour or, in its bits 24 to 30, the number of a skin element drawn in its place.
#pragma once

#include <windows.h>
#include <ole2.h>
#include <olectl.h>

#include <optional>
#include <string>

// The elements that colour values can name. Windows are given one, or null where there are no skins.
struct IColourElements {
    virtual ~IColourElements() = default;

    virtual bool HasElement(OLE_COLOR colour) const = 0;
    // Draws the element that the colour names; without one, fills the rectangle with the colour proper.
    virtual void DrawByColour(OLE_COLOR colour, HDC dc, const RECT& rect) = 0;
    // The region that the element covers within the rectangle, or null for all of it. The caller owns it.
    virtual HRGN RegionOf(OLE_COLOR colour, const RECT& rect) = 0;
    // The width and height that the element declares, "17" in pixels or "50%"; empty when it declares none.
    virtual std::wstring WidthOf(OLE_COLOR colour) const = 0;
    virtual std::wstring HeightOf(OLE_COLOR colour) const = 0;
    // What the element leaves free in the rectangle for what it frames; nothing when it can't be a frame.
    virtual std::optional<RECT> ClientRectOf(OLE_COLOR, const RECT&) const { return std::nullopt; }
};

int ColourIdentifier(OLE_COLOR colour);  // 1 to 127 names an element, 0 is a plain colour
COLORREF ColourValue(OLE_COLOR colour);  // the colour proper, system colours translated
OLE_COLOR MakeColour(int identifier, OLE_COLOR colour);
COLORREF MixColours(COLORREF colour, COLORREF other, int percentOfOther);

// What every painter calls for a background.
void DrawColour(IColourElements* elements, OLE_COLOR colour, HDC dc, const RECT& rect);
// The same where nothing was drawn yet: the colour beneath shows where an element is transparent.
void DrawGround(IColourElements* elements, OLE_COLOR colour, OLE_COLOR beneath, HDC dc, const RECT& rect);
void FillSolid(HDC dc, const RECT& rect, COLORREF colour);
