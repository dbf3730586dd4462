// Paints what explains the loads, beside the chart: a scale for each type of bars, and the names of what is stacked.
#pragma once

#include <string>
#include <vector>

#include "chartpane/histogram/load_slices.h"

class CWindowListItems;
struct IHTMLCaptionHost;

struct ScalesLook {
    bool isChartOnLeft = false;  // the scales stand next to it
    OLE_COLOR lineColour = 0;    // between groups
    IHTMLCaptionHost* captions = nullptr;
};
struct LegendEntry {
    std::wstring text;
    RECT rect;  // with its box
};
// The context has the font and the text colour. The answer is all texts: the numbers of the scales, from below, and the
// names of what is stacked.
std::vector<LegendEntry> PaintLoadScales(HDC dc, const Loads& loads, const RECT& area, const ScalesLook& look,
                                         CWindowListItems& items);
