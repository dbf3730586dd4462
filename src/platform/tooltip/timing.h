// When a tooltip appears and when it goes again.
#pragma once

#include <windows.h>

#include <optional>

struct ToolTipDelays {
    int show = 500;   // milliseconds that the mouse rests before
    int hide = 5000;  // and that the tooltip stays then; 0 for either means no tooltips at all

    bool AreOn() const { return show > 0 && hide > 0; }
};

struct ToolTipMoment {
    ULONGLONG now;
    POINT cursor;
    bool isAllowed;   // by the owner, and its window is in front
    bool isHeldOpen;  // it doesn't pop down by itself
};

enum class ToolTipAction { None, Show, Hide };

// It shows once the mouse rests inside a hot rectangle, and goes when the mouse leaves that, when the owner no longer
// allows it, or by itself after a while. Then it stays away until the mouse was elsewhere.
class CToolTipTiming {
public:
    // Something with a tooltip is under the mouse.
    void Request(const RECT& hotRect, const ToolTipMoment& moment);
    void ShowAtOnce(const RECT& hotRect, ULONGLONG now);
    // The owner has hidden it: not again before the mouse moves.
    void Dismiss(POINT cursor);
    void Cancel() { m_state = State::Idle; }
    void StayOpen(ULONGLONG now) { m_since = now; }  // the mouse moves over the tooltip itself

    ToolTipAction Step(const ToolTipMoment& moment, const ToolTipDelays& delays);
    bool IsIdle() const { return m_state == State::Idle; }  // no step is needed before the next request

private:
    enum class State { Idle, Waiting, Shown, PoppedDown };

    State m_state = State::Idle;
    RECT m_hotRect = {};
    POINT m_rest = {};  // where the mouse rests while it waits
    ULONGLONG m_since = 0;
    std::optional<POINT> m_dismissedAt;
};
