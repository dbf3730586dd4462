// The small icons and the cursors that the control brings along. The module owns them: nobody destroys one.
#pragma once

#include <windows.h>

enum class SharedIcon : WORD {
    DropArrowUp = 201,
    DropArrowDown = 202,
    MonthNext = 206,
    MonthPrevious = 209,
    CheckOn = 250,
    CheckOff = 251,
    RadioOff = 252,
    RadioOn = 253,
    SortDescending = 254,
    CheckPartial = 255,
    SortAscending = 256,
    ListDefault = 262,
};

enum class SharedCursor : WORD {
    Hand = 6,
    CreateBar = 211,
    CreateLink = 212,
    BarPercent = 213,
    DragMove = 1002,
    SplitColumns = 1103,
    SplitRows = 1104,
};

// 16 by 16 pixels at 96 DPI.
HICON GetSharedIcon(SharedIcon icon);
void DrawSharedIcon(HDC dc, const RECT& rect, SharedIcon icon);  // in the middle; fast enough for every row
HCURSOR GetSharedCursor(SharedCursor cursor);
