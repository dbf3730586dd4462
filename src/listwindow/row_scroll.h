// Which row stands first in the list, and how far the rows can be scrolled.
#pragma once

// The rows in display order, from 0. Only those near the view are asked for their heights, however many there are.
struct IRowHeights {
    virtual ~IRowHeights() = default;
    virtual long Count() = 0;
    virtual long HeightOf(long row) = 0;
};

enum class ScrollEnd {
    FirstRow,  // the rows don't scroll
    LastPage,  // the last row ends at the bottom
    LastRow    // it stands first
};

class CRowScroll {
public:
    explicit CRowScroll(IRowHeights& rows) : m_rows(rows) {}

    long Top() const { return m_top; }
    long Offset() const { return m_offset; }  // 0, or negative while the top row is scrolled out in part

    void SetView(long height, ScrollEnd end);

    bool DoAllFit();
    long MaxTop();
    long CountFitting();       // from the top row on, wholly in view; at least 1
    long TopToShow(long row);  // with the least scrolling

    void MoveTo(long row, long offset = 0);   // as near as the rows go
    void Renumber(long top) { m_top = top; }  // rows came or went above the top one
    void StepRow(bool down);                  // past those without a height
    // Through rows taller than one and a half lines in steps of a line, else by rows.
    void StepDown(long line);
    void StepUp(long line);
    bool Pull(long distance);  // in pixels, above 0 downwards; false where the rows end

private:
    long FirstFitting(long last);  // the row from which on all up to the last one fit
    long FindSeen(long row, long step);

    IRowHeights& m_rows;
    long m_top = 0;
    long m_offset = 0;
    long m_view = 0;
    ScrollEnd m_end = ScrollEnd::LastPage;
};
