// Where the parts of the chart stand in its window.
#pragma once

#include <windows.h>

struct ChartSurroundings;

struct ChartAreas {
    RECT splitter;  // pulled, it shares the control's width out anew
    RECT header;    // of the time scale
    RECT body;      // with the rows
};

ChartAreas PlaceChart(const ChartSurroundings& list);
