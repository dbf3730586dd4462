// Where the parts of the chart stand in its window.
#pragma once

#include <windows.h>

struct ChartSetup;
struct ChartSurroundings;
struct IChartHost;

struct ChartAreas {
    RECT splitter;   // pulled, it shares the control's width out anew
    RECT header;     // of the time scale
    RECT body;       // with the rows
    RECT histogram;  // below them
    RECT scrollBar;  // the chart's part of the strip at the bottom
};

ChartAreas PlaceChart(const ChartSurroundings& list);
// On the screen, where the rows end with the range that the chart may be scrolled in.
ChartAreas PlaceChart(IChartHost& host, ChartSetup& setup);
// In pixels of the screen. It takes no room where the user can neither pull it nor see a list beside it.
long SplitterWidth(long onResizeControl, bool isListSeen);
