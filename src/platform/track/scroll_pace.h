// When something scrolls again while the mouse stays beside it during a drag: at once, then after pauses.
#pragma once

#include <windows.h>

namespace track {

class CScrollPace {
public:
    // True when it's time. `pause` tells for how many milliseconds it rests then, from the number of scrolls so far and
    // the milliseconds since the first.
    template <class Pause>
    bool Step(ULONGLONG now, const Pause& pause) {
        if (now < m_next) return false;
        if (!m_scrolls++) m_first = now;
        m_next = now + pause(m_scrolls, now - m_first);
        return true;
    }
    void CountAnew() { m_scrolls = 0; }  // a pause that has begun lasts on; a new pace has none

private:
    int m_scrolls = 0;
    ULONGLONG m_first = 0;
    ULONGLONG m_next = 0;
};

}  // namespace track
