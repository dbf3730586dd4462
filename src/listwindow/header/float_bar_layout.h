// Where the entries of the Columns float bar stand, and its scroll buttons where not all have room.
#pragma once

#include <windows.h>

#include <vector>

struct FloatBarSizes {
    RECT area = {};
    long count = 0;  // of all entries
    long entry = 0;  // heights
    long button = 0;
};

struct FloatBarLayout {
    long top = 0;               // the entry that stands first: no room is left below the last one
    std::vector<RECT> entries;  // from there on
    RECT up = {};               // empty where there is nothing more
    RECT down = {};
};

FloatBarLayout LayOutFloatBar(const FloatBarSizes& sizes, long top);
long FloatBarPage(const FloatBarSizes& sizes);  // entries that one page scrolls
