// List and chart scroll by themselves while dragged data waits over one of their edges, faster the longer it waits.
// Over a closed parent it waits until that opens.
#pragma once

#include <windows.h>

#include "model/handle_table.h"

class CListWithChart;
class CWindowList;

class CHoverScroll {
public:
    // For every sign of life of a drag, however often these come. `now` is in milliseconds.
    void Follow(CListWithChart& view, POINT point, DWORD now);

private:
    static constexpr DWORD Slowest = 256;

    void Open(CWindowList& list, POINT point);
    static void ScrollList(CWindowList& list, POINT point);
    static void ScrollChart(CListWithChart& view, POINT point);

    POINT m_point = {-1, -1};
    DWORD m_delay = Slowest;  // between two steps
    DWORD m_halved = 0;
    DWORD m_scrolled = 0;
    HITEM m_opened = 0;  // asked once: the host may refuse
};
