// The list with its chart on paper: any rows and any dates, into any device context.
//
//     CSheet sheet(view, {.rows = RowRange{i, j}, .dates = BarDates{a, b}});
//     sheet.Paint(dc, {0, 0, sheet.Size().cx, sheet.Size().cy});
//
// Or any part of it, so that a plan of any length needs the memory of one page. With .size it is a picture of that
// size, which begins where the screen does and is cut off where it ends.
//
// It has a layout of its own: nothing on the screen moves, and no event is fired but those that give content. So it
// works without a window, while refreshing is locked and beside an open editor.
#pragma once

#include <windows.h>

#include <climits>
#include <memory>
#include <optional>
#include <vector>

#include "bars/item/bar_dates.h"
#include "model/handle_table.h"

class CListWithChart;

// Of the rows that can be scrolled to, counted from 0.
struct RowRange {
    long first = 0;
    long last = LONG_MAX;
};

struct SheetContent {
    std::optional<RowRange> rows = {};   // none: all, with those that are locked
    std::vector<HITEM> items = {};       // these alone, below the column header: such as those that are dragged
    std::optional<BarDates> dates = {};  // none: as many as the screen shows, from the same date on
    std::optional<SIZE> size = {};       // none: as large as rows, columns and dates are
    bool beginsAsScrolled = false;       // leaves out the columns that are scrolled out before the first one in view
    bool hasBands = true;                // the column header and the others around the rows
    bool hasWholeNotes = false;          // also those that hang down below the last row
    bool hasList = true;
    bool hasChart = true;
    bool showsSelection = false;
    long levelsDeeper = 0;                   // than the rows stand in the tree
    OLE_COLOR backColor = 0, foreColor = 0;  // 0: those of the list
};

class CSheet {
public:
    explicit CSheet(CListWithChart& view, const SheetContent& content = {});
    ~CSheet();

    SIZE Size() const;  // in pixels of the screen; empty where there is nothing to show, or more than GDI can count
    // The part's upper left corner comes to the context's origin. False when a handler has removed rows of it since.
    bool Paint(HDC dc, const RECT& part);

    // Where pages may end.
    int HeaderHeight() const;             // of all that stands above the rows
    int ListWidth() const;                // the chart stands right of it
    int ColumnStart(int position) const;  // of the next one for a hidden column; the list's width beyond the last
    int RowEdge(int end) const;           // the last edge of a row that isn't beyond `end`
    int ColumnEdge(int end) const;        // the last edge of a column or a unit of time

private:
    struct Parts;
    const std::unique_ptr<Parts> m_parts;
};
