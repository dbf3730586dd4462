// The list scrolls by itself while dragged data waits over one of its edges, faster the longer it waits.
#pragma once

#include <windows.h>

class CWindowList;

class CHoverScroll {
public:
    // For every sign of life of a drag, however often these come. `now` is in milliseconds.
    void Follow(CWindowList& list, POINT point, DWORD now);

private:
    static constexpr DWORD Slowest = 256;

    POINT m_point = {-1, -1};
    DWORD m_delay = Slowest;  // between two steps
    DWORD m_halved = 0;
    DWORD m_scrolled = 0;
};
