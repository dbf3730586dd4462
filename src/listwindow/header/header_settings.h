// How the column header and the sort bar look, as the host set them. Sizes are pixels at 96 DPI.
#pragma once

#include <string>

#include "typelib/ovtrovel.h"

struct SortBarSettings {
    bool isVisible = false;
    long height = 18;
    long columnWidth = -96;  // negative: of each key; positive: at most, where its header is narrower; 0 shows none
    std::wstring caption = L"Drag a <b>column</b> header here to sort by that column.";  // while there are no keys
    OLE_COLOR backColor = 0x80000010;
    OLE_COLOR foreColor = 0x80000010;
    OLE_COLOR captionBackColor = 0x8000000F;  // of the links between keys too
};

struct HeaderSettings {
    bool isVisible = true;
    long height = 18;          // of one level, or the most that wrapped captions may take
    bool isSingleLine = true;  // otherwise captions wrap, and the header is as high as they need
    long levelCount = 0;       // 0: as many as the columns' levels need
    AppearanceEnum appearance = Raised;
    OLE_COLOR backColor = 0x8000000F;
    OLE_COLOR foreColor = 0x80000008;
    OLE_COLOR levelBackColor = 0x8000000F;  // where a header of several levels has no captions

    SortBarSettings sortBar;
};
