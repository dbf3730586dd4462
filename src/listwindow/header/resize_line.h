// The lines that run down the rows while a column is resized: one where its edge will stand, one where it begins.
#pragma once

#include "platform/track/drag_widget.h"

// In client pixels of the list.
class CResizeLine {
public:
    CResizeLine(HWND list, const RECT& rows, long beginning);

    void ShowEdge(long x);

private:
    void Show(track::CDragWidget& line, long x);

    HWND m_list;
    RECT m_rows;
    track::CDragWidget m_edge;
    track::CDragWidget m_beginning;
};
