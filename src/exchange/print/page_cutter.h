// Cuts a view into printed pages: the same rows until all dates are printed, then the next rows.
#pragma once

#include <windows.h>

#include <vector>

class IPaperView;

// A part of the view and the point of the page that its corner comes to.
struct PagePart {
    RECT part;
    POINT place;
};

class CPageCutter {
public:
    // `columnsOnEveryPage`: for 0 the columns are only on the first page of their rows. Up to 0.75 it is the share of
    // each page that they have. -3 gives them 0.75, from the third column on.
    CPageCutter(const IPaperView& view, double columnsOnEveryPage);

    std::vector<PagePart> CutPage(SIZE page);  // and moves on
    bool IsDone() const { return m_isDone; }

private:
    const IPaperView& m_view;
    double m_shareOfColumns = 0;
    int m_firstColumn = 0;  // where it begins in the view
    POINT m_start;          // of the first page
    POINT m_next;
    bool m_isDone = false;
};
