// Paints the rows of the chart, one layer after the other: each lies over those before it.
#pragma once

#include <optional>

#include "chartpane/pulled_bar.h"
#include "chartpane/shown_rows.h"

class CPictureDisplay;
class CRowBars;
class CShownLinks;
class CViewTimeScaleLevels;
struct ChartSetup;

// What is painted, and where: the window has one picture, each sheet of paper another. Whoever paints protects the
// items from being deleted: owners that draw their bars may remove some.
struct ChartPicture {
    IChartHost& host;  // how it looks, and the data; no place is asked of it
    ChartSetup& setup;
    CViewTimeScaleLevels& scale;  // begins at the left edge of the body
    const ChartSurroundings& list;
    const RECT& body;
    const CShownRows& rows;
    CRowBars& bars;  // of these rows, arranged before
    CShownLinks& links;
    CPictureDisplay* background = nullptr;
    std::optional<PulledBar> pulled = {};
};

void PaintChartBody(HDC dc, const ChartPicture& picture);
