// What one press of a mouse button does to a scroll bar, from the first click to the release.
#pragma once

#include <windows.h>

#include <memory>
#include <optional>

#include "platform/scrollbar/model.h"
#include "platform/window/input.h"

namespace OVSCROLLBAR {

// Hears what the press asks for. The bar doesn't move itself: whoever hears this sets the new position.
struct IScrollListener {
    virtual ~IScrollListener() = default;
    virtual void OnScroll(WORD code) = 0;        // SB_LINEUP, SB_THUMBTRACK, …
    virtual void OnClicking(unsigned part) = 0;  // after each action while the button is down
    virtual void OnClick(unsigned part) = 0;     // the button went up over the part that it went down on
    virtual void OnLookChanged() = 0;
};

// Points are in client coordinates. The listener may destroy the bar, so the press shares the bar's model.
class CScrollPress {
public:
    CScrollPress(std::shared_ptr<ScrollBarModel> model, IScrollListener& listener, const IInput& input)
        : m_model(std::move(model)), m_listener(listener), m_input(input) {}

    // False when nothing there answers to the button. The secondary one always grabs the thumb, at its centre.
    bool Begin(POINT point, MouseButton button);
    // Called again and again while the button is down; true ends the press.
    bool Step(POINT point);
    void End(bool completed);

private:
    bool IsDelayOver(DWORD delay);
    bool RepeatButton(POINT point);
    void RepeatPage(POINT point);
    void TrackThumb(POINT point);
    void DragThumbTo(int position);

    std::shared_ptr<ScrollBarModel> m_model;
    IScrollListener& m_listener;
    const IInput& m_input;
    unsigned m_part = 0;
    std::optional<ULONGLONG> m_firstAction;
    POINT m_lastPoint = {};

    // While the thumb is dragged.
    bool m_isTracking = false;
    int m_startPosition = 0;
    std::optional<int> m_restingPlace;  // where the mouse leaves the position as it was
    int m_grab = 0;                     // from the thumb's start to the mouse
};

}  // namespace OVSCROLLBAR
