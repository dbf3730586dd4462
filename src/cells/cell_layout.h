// Where the parts of a cell stand in it: check box, icons, picture and caption.
#pragma once

#include <windows.h>

#include "model/draw_parts_order.h"

constexpr long TextMargin = 2;  // on each side of a caption's text, and of an editor's: none jumps when it opens

// What a cell shows beside its caption, and how it is aligned.
struct CellParts {
    CCellDrawPartsOrder::Order order = CCellDrawPartsOrder::Default;
    SIZE image = {16, 16};  // of the check box and of each icon
    bool hasCheck = false;  // or a radio button
    bool hasIcon = false;
    long iconCount = 0;      // of the further icons
    SIZE picture = {};       // no width is no picture
    bool hasMarkup = false;  // its caption takes the room that the other parts leave
    long hAlignment = 0;
    long vAlignment = 1;
    bool staysAtTree = false;  // isn't centred: it belongs to the lines before it
    RECT padding = {};
};

struct CaptionSize {
    SIZE size;
    long lineHeight;  // what the caption is given at least
};

struct ICellCaption {
    virtual ~ICellCaption() = default;
    virtual CaptionSize Measure(long width) = 0;
};

// Parts that the cell doesn't have are empty.
struct CellLayout {
    RECT caption = {};  // two pixels around the text included
    RECT text = {};     // what the text takes of a caption that has more room
    RECT check = {};
    RECT icon = {};
    RECT icons = {};
    RECT picture = {};
};

CellLayout LayOutCell(const CellParts& parts, const RECT& cell, ICellCaption& caption);
