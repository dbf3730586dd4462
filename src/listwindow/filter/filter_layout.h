// Where the parts of a drop-down filter stand, from top to bottom: the line to exclude by, the rows, a calendar, and
// the line with the field.
#pragma once

#include <windows.h>

constexpr int FilterLineEdges = 4;  // above and below the text of a line, together; pixels at 96 DPI

struct FilterLayoutSettings {
    bool rightToLeft = false;  // the lines begin at the right
    bool hasExclude = false;
    bool hasField = false;
    bool isDate = false;  // the field's text; without a calendar a button drops one down
    int entryCount = 0;   // of the rows; there are none without entries
    int specialCount = 0;

    // Pixels
    SIZE month = {};       // of the calendar, nothing without one
    int line = 0;          // the height of a row, and of each other line
    int captionWidth = 0;  // in front of the field
    int gripWidth = 0;     // in the left corner at the bottom
};

// Empty where there is none.
struct FilterLayout {
    RECT exclude = {}, excludeRule = {}, excludeBox = {}, excludeCaption = {};  // the rule goes on behind the others
    RECT rows = {}, calendar = {};
    RECT fieldLine = {}, fieldRule = {}, fieldCaption = {}, field = {}, button = {};
};

FilterLayout LayOutFilter(const FilterLayoutSettings& settings, SIZE room);
SIZE GetLeastFilterSize(const FilterLayoutSettings& settings);
int GetFilterHeight(const FilterLayoutSettings& settings, int rows);  // with so many of them, and one month
