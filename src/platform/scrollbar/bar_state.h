// What one of a window's scroll bars shows right now, and where.
#pragma once

#include <windows.h>

namespace OVSCROLLBAR {

class CWindowScrollBar;

struct BarState {
    bool isShown = false;
    bool isEnabled = true;
    long last = 0;  // the end of the last page
    long page = 1;
    long position = 0;
    long maxPosition = 0;

    bool operator==(const BarState&) const = default;
};

// A bar that shows the same already is neither moved nor painted again: each step of scrolling comes by here.
void ShowRange(CWindowScrollBar& bar, const BarState& state);
void PlaceBar(CWindowScrollBar& bar, const RECT& place, bool show);

}  // namespace OVSCROLLBAR
