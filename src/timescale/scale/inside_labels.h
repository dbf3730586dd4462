// Where the labels inside a magnified unit go: as many as have room.
#pragma once

#include <windows.h>

#include "timescale/scale/scale_layout.h"

class CCalendar;
struct CInsideZoomLevel;
struct IHTMLCaptionHost;

// The context holds the font of the header. The width is that of the magnified unit, of which the chart may show less.
std::vector<InsideLabel> PlaceInsideLabels(const CInsideUnits& inside, int width, int seen,
                                           const CInsideZoomLevel& format, HDC dc, const CCalendar& calendar,
                                           IHTMLCaptionHost* host);
