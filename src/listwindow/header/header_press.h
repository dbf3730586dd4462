// What a press on the header of a column leads to, in the column header as in the sort bar.
#pragma once

#include <windows.h>

#include <functional>

#include "listwindow/header/header_surroundings.h"

struct IListBand;

struct HeaderPress {
    SharedColumn column;
    RECT rect;                                 // where it went down, in client pixels of the list
    bool addsKey;                              // the column is one more to sort by
    std::function<void(bool isPressed)> show;  // as it looks while the button is down over it
    std::function<void()> drag;                // when the mouse pulls it away
    bool isSortBarVisible = false;
};

SharedColumn Share(const HeaderSurroundings& list, const CWindowListColumnInfo& column);
bool CanBePressed(const CWindowListColumnInfo& column);  // still: hosts may have removed it

// Follows the mouse. A release on the header is a click: it sorts, and the host is told.
void TrackHeader(const HeaderSurroundings& list, const HeaderPress& press);

// At once, also while the refresh of the list waits.
void RepaintBand(const HeaderSurroundings& list, IListBand& band, const RECT& rect);
