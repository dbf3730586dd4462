// The user takes hold of list or chart and pulls the view: rows follow the mouse up and down, and columns or time
// follow it sideways.
#pragma once

#include <windows.h>

#include <optional>

class CListWithChart;
struct MousePress;

// With `glides`, a view that is let go on the move runs on a little. The point of the press is in client pixels of the
// list. Escape leaves the view where it is by then.
void PullView(CListWithChart& view, const MousePress& press, bool glides);

// Whether the hand was on the move when it let go, and where to.
class CFlick {
public:
    CFlick(POINT start, ULONGLONG now) : m_first{start, now}, m_last(m_first) {}

    // Each with the milliseconds that the hand rested before.
    void Move(POINT point, ULONGLONG now, ULONGLONG rested);
    std::optional<POINT> Target(ULONGLONG rested) const;  // as far again as it came lately

private:
    struct Sample {
        POINT point;
        ULONGLONG time;
    };
    Sample m_first, m_last;
};
