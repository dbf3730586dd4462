// How far the list is scrolled down its rows and along its columns, and how far it can be.
#pragma once

#include "listwindow/column_scroll.h"
#include "listwindow/row_scroll.h"
#include "model/handle_table.h"
#include "platform/scrollbar/bar_state.h"

class CWindowListColumnInfo;
class CWindowListItem;
struct ColumnAreas;
struct IListLook;

struct ScrollPlace {
    long row;     // the number of the one that stands first
    long offset;  // its pixels that are scrolled out, negative
    long column;  // the pixels of the columns that are scrolled out on the left

    bool operator==(const ScrollPlace&) const = default;
};

using OVSCROLLBAR::BarState;

class CScrollPosition {
public:
    CScrollPosition(IRowHeights& rows, const IListLook& look) : m_look(look), m_heights(rows), m_rows(rows) {}

    // For the layout: what there is to scroll now, and the room for it. The row that stands first stays there,
    // whatever rows come and go above it.
    void FindTopRow();
    void KeepTopRow(bool doRowsScroll);
    void SetRowRoom(long height);
    void SetColumns(const ColumnAreas& columns, long listWidth);

    ScrollPlace Here() const { return {m_rows.Top(), m_rows.Offset(), m_column}; }
    BarState RowBar();
    BarState ColumnBar() const;
    bool DoRowsFit() { return m_rows.DoAllFit(); }

    CWindowListItem* TopItem() const;
    long CountFittingRows() { return m_rows.CountFitting(); }  // from the top row on
    void MoveTo(const ScrollPlace& place);
    void SetTopRow(long row) { m_rows.MoveTo(row); }
    bool StayAtTop();          // whatever comes before the first row; false when the list is scrolled
    void ShowRow(long row);    // with the least scrolling; below 0 is no row
    void StepRows(bool down);  // through a tall row line by line, as the settings have it
    bool PullRows(long distance) { return m_rows.Pull(distance); }  // as CRowScroll does

    void SetColumn(long position);  // as the settings have it, the nearest column's edge
    // A part of it alone, from its left edge on, where one is given.
    void ShowColumn(const CWindowListColumnInfo& column, const ColumnAreas& columns, const RECT& part = {});

private:
    long MaxColumn() const;

    const IListLook& m_look;
    IRowHeights& m_heights;
    CRowScroll m_rows;
    HITEM m_topItem = 0;

    CColumnScroll m_columns{{}};  // those that aren't locked
    long m_column = 0;
    long m_columnsWidth = 0;  // of all
    long m_listWidth = 0;
};
