// A window scrolls by itself while something is dragged beyond its edges, faster the further away the mouse is.
#pragma once

#include <windows.h>

#include <functional>
#include <optional>

#include "platform/track/scroll_pace.h"

namespace track {

// On which sides of a rectangle a point lies.
enum OutCode : unsigned { OutLeft = 1, OutAbove = 2, OutRight = 4, OutBelow = 8 };
unsigned GetOutCode(POINT point, const RECT& rect);  // 0 inside, and for an empty rectangle
// Beside a part of the window, in client pixels. The screen's edge counts as well: the mouse can't leave a maximised
// window.
unsigned GetSidesBeyond(HWND window, POINT point, const RECT& part);

struct ScrollSpeed {
    int steps = 5;        // how often it gets faster
    int unit = 16;        // after how many pixels each time
    DWORD stepTime = 64;  // by how many milliseconds less between two scrolls
};

// The mouse scrolls outside of this. A window that reaches to the screen's edge leaves room for its full speed.
RECT GetScrollZone(const RECT& window, const RECT& screen, const ScrollSpeed& speed);
DWORD GetScrollDelay(POINT point, const RECT& zone, const ScrollSpeed& speed);

// The numbers of the scroll bars among a window's children; they accompany what the window is told.
constexpr int HorizontalBarIdentifier = 0x8000;
constexpr int VerticalBarIdentifier = 0x8001;

struct AutoScroll {
    bool horizontal = true;
    bool vertical = false;
    ScrollSpeed speed = {};
    std::optional<RECT> within = {};  // the part of the screen outside of which it scrolls; none: all of the window
    std::function<bool(bool down)> mayScroll = {};  // asked before each step up or down; none: as far as it goes
};

// Sends the window WM_HSCROLL and WM_VSCROLL, as a scroll bar would. The window may be destroyed by that.
class CAutoScroll {
public:
    CAutoScroll(HWND window, const AutoScroll& settings) : m_window(window), m_settings(settings) {}

    bool Step(POINT cursor, ULONGLONG now);  // true when it scrolled
    bool OnKey(WPARAM key) const;            // arrows and pages
    unsigned Sides() const { return m_sides; }

private:
    bool ScrollSideways(WORD code) const;
    bool ScrollUpDown(WORD code) const;

    HWND m_window;
    AutoScroll m_settings;
    unsigned m_sides = 0;
    CScrollPace m_pace;
};

}  // namespace track
