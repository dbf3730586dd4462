// How the column header and the sort bar look, as the host set them. Sizes are pixels at 96 DPI.
#pragma once

#include <string>

#include "platform/drawing/system_colour.h"
#include "typelib/ovtrovel.h"

struct SortBarSettings {
    bool isVisible = false;
    long height = 18;
    long columnWidth = -96;  // negative: of each key; positive: at most, where its header is narrower; 0 shows none
    std::wstring caption = L"Drag a <b>column</b> header here to sort by that column.";  // while there are no keys
    OLE_COLOR backColor = SystemColour(COLOR_BTNSHADOW);
    OLE_COLOR foreColor = SystemColour(COLOR_BTNSHADOW);
    OLE_COLOR captionBackColor = SystemColour(COLOR_BTNFACE);  // of the links between keys too
};

struct HeaderSettings {
    bool isVisible = true;
    long height = 18;          // of one level, or the most that wrapped captions may take
    bool isSingleLine = true;  // otherwise captions wrap, and the header is as high as they need
    long levelCount = 0;       // 0: as many as the columns' levels need
    AppearanceEnum appearance = Raised;
    OLE_COLOR backColor = SystemColour(COLOR_BTNFACE);
    OLE_COLOR foreColor = SystemColour(COLOR_WINDOWTEXT);
    OLE_COLOR levelBackColor = SystemColour(COLOR_BTNFACE);  // where a header of several levels has no captions

    SortBarSettings sortBar;
};
