// The rows as they stand on the screen, and who measures and draws them.
#pragma once

#include <windows.h>

#include <vector>

class CWindowListItem;
struct ColumnArea;

struct ShownRow {
    CWindowListItem* item;
    long index;  // among the rows of its area, from 0
    long top;    // client pixels of the list
    long height;

    long Bottom() const { return top + height; }
};

// The rows that scroll, and those locked above and below them.
struct RowArea {
    RECT rect = {};  // in client pixels of the list, across all columns
    bool locked = false;
    std::vector<ShownRow> rows = {};  // from top to bottom, those in view
};

struct IRowsPainter {
    virtual ~IRowsPainter() = default;

    // The height that the item's cells need, which the item keeps. Cheap for items that need no more than they have.
    virtual long MeasureRow(CWindowListItem& item) = 0;
    virtual long MeasureCell(CWindowListItem& item, long column) = 0;  // the width of what the cell shows

    // Each call draws one row, or the room below the last one, over one area of columns: every pixel of it. The
    // context has the list's font, and is clipped to where both areas meet.
    virtual void PaintRow(HDC dc, const ShownRow& row, const ColumnArea& columns) = 0;
    virtual void PaintFreeRoom(HDC dc, const RECT& room, const ColumnArea& columns) = 0;
};
