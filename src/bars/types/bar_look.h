// How one bar looks: its middle part and the icons at its ends. A plain value: a bar takes its type's look, changes
// what the bar has of its own, and is painted with the outcome.
#pragma once

#include <windows.h>

#include <optional>

#include "typelib/ovtrovel.h"

struct CornerLook {
    long shape = ovShapeIconEmpty;  // a key of the corner icons
    OLE_COLOR colour = 0;           // of what is black in the icon
};

struct BarLook {
    long pattern = ovPatternSolid;  // a hatch and the flags of PatternEnum
    long shape = ovShapeSolid;      // of ShapeBarEnum
    OLE_COLOR colour = 0;           // or a skin element
    OLE_COLOR frameColour = 0;
    long height = 11;  // pixels at 96 DPI; below 1 as high as the row
    CornerLook start, end;

    // Everything but the frame.
    void SetColour(OLE_COLOR all) { colour = start.colour = end.colour = all; }
};

int HeightOf(const BarLook& look);    // in pixels of the screen
bool HasMiddle(const BarLook& look);  // false for milestones and their like

// Where a bar stands whose dates span a rectangle as high as the row.
RECT BandOf(const BarLook& look, const RECT& span);                   // as high as the look, in the middle of the row
std::optional<RECT> BoundsOf(const BarLook& look, const RECT& span);  // the band with the icons; none when unseen

struct BarParts {
    RECT start, end;  // of the icons; empty without one
    RECT middle;
};
BarParts PartsOf(const BarLook& look, const RECT& span);
