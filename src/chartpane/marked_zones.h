// Stretches of time that the host marks from the top of the chart to its bottom, each under a key.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "timescale/calendar/date_units.h"

struct ZoneCaption {
    std::wstring text;    // with markup
    long horizontal = 1;  // 0 left, 1 middle, 2 right
    long vertical = 2;    // 0 top, 1 middle, 2 bottom
};

struct MarkedZone {
    DATE start = NoDate;
    DATE end = NoDate;
    OLE_COLOR color = 0;    // or a skin
    long transparency = 0;  // in percent
    PatternEnum pattern = ovPatternSolid;
    std::vector<ZoneCaption> captions;  // over the rows
    std::vector<ZoneCaption> captionsOfHistogram;
    std::wstring options;  // as the host gave them

    // "50;1;text;18;text;33;;text" is the transparency, the pattern, then texts with their places; after an empty text
    // come those of the histogram. Transparency, pattern and the first text stay as they are where it has none.
    void SetOptions(std::wstring_view text);

    bool IsShown() const { return start != NoDate && end != NoDate && start != end; }
    DATE First() const { return start < end ? start : end; }
    DATE Last() const { return start < end ? end : start; }
};

using MarkedZones = std::map<std::wstring, MarkedZone>;
