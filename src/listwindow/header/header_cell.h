// The header of one column, in the column header as in the sort bar: where its parts lie, and how it looks.
#pragma once

#include <windows.h>

#include <optional>
#include <string>

#include "typelib/ovtrovel.h"

class CWindowListColumnInfo;
struct HeaderSettings;
struct IListLook;

// What a header shows beside its caption.
struct HeaderContent {
    bool hasExpandButton = false;
    bool hasFilterButton = false;
    bool hasImage = false;
    AlignmentEnum imageAlignment = LeftAlignment;
    AlignmentEnum captionAlignment = LeftAlignment;
    long captionWidth = 0;  // pixels; told only where the image stands in the middle, for both shall be seen
    bool hasSortMark = false;
    bool hasSortNumber = false;  // beside the mark
};

// Rectangles are empty where there is nothing, or no room for it.
struct HeaderParts {
    RECT expandButton = {};
    RECT filterButton = {};
    RECT image = {};
    RECT sortMark = {};
    RECT caption = {};
};
HeaderParts LayOutHeader(RECT rect, const HeaderContent& content);

enum class HeaderState { Normal, Hot, Pressed };

struct HeaderStyle {
    IListLook& look;
    const HeaderSettings& settings;
};

struct HeaderCell {
    const CWindowListColumnInfo& column;
    RECT rect;
    HeaderState state = HeaderState::Normal;
    bool showsFilterButton = true;        // if the column has one
    std::optional<bool> isExpanded = {};  // none: there is nothing to expand
    OLE_COLOR backColour = 0;             // where the column has none of its own
};

// The context has the list's font and the colour of header texts.
void PaintHeaderCell(HDC dc, const HeaderStyle& style, const HeaderCell& cell);
void PaintFreeHeaderRoom(HDC dc, const HeaderStyle& style, RECT rect);  // beside the last column
bool ShowsHotHeader(const HeaderStyle& style);                          // under the mouse it looks different

HeaderParts PartsOf(const HeaderStyle& style, const HeaderCell& cell);
bool IsOnExpandButton(const HeaderStyle& style, const HeaderCell& cell, POINT point);
bool IsOnFilterButton(const HeaderStyle& style, const HeaderCell& cell, POINT point);
bool IsCaptionCut(HDC dc, const HeaderStyle& style, const HeaderCell& cell);
// What the caption needs when it wraps in a column of that width; 0 where there is no caption or no room.
long MeasureHeaderHeight(HDC dc, const HeaderStyle& style, const CWindowListColumnInfo& column, long width);
