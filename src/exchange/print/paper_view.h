// A view that is printed on pages, which should end between its rows, columns and units of time.
#pragma once

#include "exchange/pictures/view_picture.h"

class IPaperView : public IViewPicture {
public:
    virtual int HeaderHeight() const = 0;  // above the rows, for every page
    virtual int ListWidth() const = 0;     // the chart stands right of it
    virtual int ColumnStart(int position) const = 0;
    virtual bool IsRightToLeft() const = 0;  // the columns are read from the list's right edge on

    virtual bool IsOnePage() const { return false; }  // whatever its size

    // The last edge that isn't beyond `end`: of a row, and of a column or unit of time.
    virtual int RowEdge(int end) const = 0;
    virtual int ColumnEdge(int end) const = 0;
};
