// What lies under a point of the rows: item, cell and part of the cell.
#pragma once

#include <windows.h>

#include <memory>

#include "cells/column_area.h"

class CCellTexts;
class CRowGeometry;
class CWindowListCell;
class CWindowListItem;
struct RowCell;
struct CaptionLink;

struct HitInfo {
    CWindowListItem* item = nullptr;  // null where no row is
    CWindowListCell* cell = nullptr;  // the inner cell of a split one, the master of merged ones
    long column = -1;
    long code = 0;                            // HitTestInfoEnum; of several icons the index stands in the high word
    std::shared_ptr<const CaptionLink> link;  // of the caption's words there
    RECT text = {};                           // that the caption shows
    bool isCut = false;                       // the caption doesn't fit
    RECT row = {};
    RECT rect = {};  // of the cell
};

// The point and all rectangles are client pixels of the list. The point lies in the area.
HitInfo HitTestRows(CCellTexts& texts, const CRowGeometry& rows, const ColumnArea& area, POINT point);
// What of the cell, or of a part of it, lies there: for an item that is known already.
void HitTestCell(CCellTexts& texts, const RowCell& cell, POINT point, HitInfo& hit);
