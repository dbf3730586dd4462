// A whole view that is scaled onto a grid of pages. It is recorded once: what changes afterwards concerns no page.
#pragma once

#include "exchange/pictures/metafile.h"
#include "exchange/print/page_grid.h"

class CFittedPages {
public:
    CFittedPages(IViewPicture& view, const PageGrid& grid);

    // From left to right, then downwards. False when it was the last one.
    bool DrawNext(HDC dc, const RECT& page);

private:
    CMetafile m_picture;
    SIZE m_size;
    PageGrid m_grid;
    int m_next = 0;
};
