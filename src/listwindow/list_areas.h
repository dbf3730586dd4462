// Which part of the list's window each band takes: sizes and settings in, all rectangles out.
#pragma once

#include <windows.h>

// Pixels of the screen. What is hidden has no size.
struct BandSizes {
    SIZE client = {};
    bool rightToLeft = false;  // the rows' scroll bar stands on the left
    bool chartOnLeft = false;

    int verticalBar = 0;    // width of the rows' scroll bar
    int horizontalBar = 0;  // height of the strip at the bottom, whether the list scrolls there, the chart or both
    int chart = 0;          // width; the chart leaves no more than the window to the list

    // Heights
    int overview = 0;
    int sortBar = 0;
    int header = 0;
    int lockedTop = 0;
    int lockedBottom = 0;
    int filterBar = 0;
    int histogram = 0;
};

// In client coordinates. A hidden band is an empty rectangle at its place.
struct ListAreas {
    RECT drawing;   // without the scroll bars
    RECT list;      // the part of it that the chart leaves, and the bands of this part from top to bottom:
    RECT overview;  // above the chart too, to the far edge of the window
    RECT sortBar;
    RECT header;
    RECT lockedTop;
    RECT rows;
    RECT lockedBottom;
    RECT filterBar;
    RECT histogram;

    RECT chart;  // with the strip of its own scroll bar
    RECT verticalBar;
    RECT horizontalBar;
    RECT sizeBox;  // where both bars meet
};

ListAreas LayOutAreas(const BandSizes& sizes);
