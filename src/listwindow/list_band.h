// A strip across the list above or below its rows, such as the column header, the sort bar or the filter bar.
#pragma once

#include "platform/window/mouse_target.h"

struct ColumnAreas;

struct IListBand : IMouseTarget {
    virtual IMouseTarget& Mouse() { return *this; }  // what takes the mouse there
    virtual int GetHeight() = 0;  // pixels of the screen, 0 while it is hidden; asked after the columns have widths
    // Every pixel of the rectangle. The context has the list's font.
    virtual void Paint(HDC dc, const RECT& band, const ColumnAreas& columns) = 0;

    // On paper it has nothing that only the mouse needs.
    virtual int GetPaperHeight() { return GetHeight(); }
    virtual void PaintOnPaper(HDC dc, const RECT& band, const ColumnAreas& columns) { Paint(dc, band, columns); }
};
