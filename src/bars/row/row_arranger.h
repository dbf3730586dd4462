// Arranges the bars of a row before it is painted: writes offsets and transparencies into those that overlap, and gives
// the row the height that they need.
#pragma once

#include <vector>

#include "bars/row/bar_geometry.h"

struct ILook;

// Where two bars cover each other, and what is painted there.
struct BarCrossing {
    RECT rect;
    BarLook look;
    bool hidesBars;
};

struct ArrangedRow {
    bool hasNewHeight = false;  // rows are to be laid out, and arranged again, before anything is painted
    std::vector<BarCrossing> crossings;
};

struct ArrangeSettings {
    const CItemBar* operated = nullptr;  // that the user moves or resizes
    bool keepsHeight = false;            // while the user sizes the row
    bool isForPaper = false;             // bars beside the visible dates take part too
};

// Bars that it hid itself come back when there is room. The height that they need stands in `bars`.
ArrangedRow ArrangeRow(CItemBars& bars, const RECT& row, const CBarGeometry& places, ILook& look,
                       const ArrangeSettings& settings = {});
