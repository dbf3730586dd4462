// A larger thumb for a scroll bar that is hard to hit. It opens beside the bar where the mouse comes near: pulled, it
// scrolls, and a click on one of its ends scrolls by a line.
#pragma once

#include <memory>

#include "platform/window/input.h"
#include "platform/window/painted_window.h"
#include "platform/window/timer.h"

namespace OVSCROLLBAR {

class CWindowScrollBar;

// All on the screen.
struct BarSurroundings {
    RECT bar;
    RECT parent;  // its client area
    RECT screen;
    bool isHorizontal;

    // It stands at the left or at the upper edge of its parent.
    bool IsLeading() const;
};
// Outside of the parent, unless the screen ends there.
RECT PlaceFloatingThumb(const BarSurroundings& around, SIZE size, POINT centre);
// Where the mouse is near: as thick as a usual bar, from the outer edge of this one inwards.
RECT BandAlong(const BarSurroundings& around, SIZE usualBar);

class CFloatingThumb final : public CPaintedWindow, public std::enable_shared_from_this<CFloatingThumb> {
public:
    CFloatingThumb(CWindowScrollBar& bar, IInput& input);
    ~CFloatingThumb() override { End(); }

    void End();  // before the bar does

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    friend struct MouseWatch;

    void Follow(POINT cursor);  // wherever in the thread's windows it is
    bool CanOpen() const;
    BarSurroundings Around(POINT cursor) const;
    SIZE Size() const;
    void MoveTo(POINT centre);
    void Hide();
    bool IsShown() const { return GetWindow() && IsWindowVisible(GetWindow()); }
    bool IsUnder(POINT cursor) const;

    void OnPress(POINT cursor);
    void Pull(POINT cursor, MouseButton button);
    void Click(POINT cursor);
    unsigned Look() const;
    void Paint(HDC dc, const RECT& client) override;

    CWindowScrollBar& m_bar;
    IInput& m_input;
    CFloatingThumb* m_next = nullptr;  // of those that follow the mouse
    bool m_isPulled = false;
    unsigned m_look = 0;                                     // as painted last
    CTimer m_leaving{[this] { Follow(m_input.Cursor()); }};  // nobody tells when the mouse goes to another program
};

}  // namespace OVSCROLLBAR
