#include "platform/track/mouse_track.h"

#include <algorithm>

#include "platform/window/mouse_loop.h"
#include "platform/window/mouse_release.h"

namespace track {
namespace {

// Shows pointers, and at its end the one that was there before.
class CPointerScope {
public:
    CPointerScope() : m_before(GetCursor()) {}
    ~CPointerScope() { SetCursor(m_before); }
    CPointerScope(const CPointerScope&) = delete;
    CPointerScope& operator=(const CPointerScope&) = delete;

    void Show(const MousePointers& pointers, Operation operation) const {
        const auto found = pointers.find(operation);
        SetCursor(found != pointers.end() ? found->second : m_before);
    }

private:
    HCURSOR m_before;
};

class CMouseTrackRun {
public:
    CMouseTrackRun(const MouseTrack& track, IInput& input)
        : m_track(track),
          m_input(input),
          m_scroll(track.window, track.scroll),
          m_start(PlaceOfPressed(track.button, input)),
          m_startTime(input.Ticks()),
          m_arrived(m_startTime),
          m_seen(m_startTime),
          m_last(m_start),
          m_point(m_start) {
        if (track.imageSize.cx > 0 && track.drawImage) m_image.emplace(track.window, track.drawImage, track.imageLook);
        if (const auto& grabbed = track.grabbed; grabbed && !IsRectEmpty(&*grabbed)) {
            // A quick hand has left it already.
            const LONG x = std::clamp(m_start.x, grabbed->left, grabbed->right - 1);
            const LONG y = std::clamp(m_start.y, grabbed->top, grabbed->bottom - 1);
            m_grab = {x - (grabbed->left + grabbed->right) / 2, y - (grabbed->top + grabbed->bottom) / 2};
        }
    }

    TrackResult Run() {
        const MouseLoopResult loop = CaptureMouseLoop({.window = m_track.window,
                                                       .step = [this](POINT cursor) { return Step(cursor); },
                                                       .button = m_track.button,
                                                       .onKey = [this](WPARAM key) { return OnKey(key); }},
                                                      m_input);
        const bool isDropped = loop.completed && m_isActive && !m_cancels && !loop.windowGone;
        return {isDropped, CurrentOperation(!isDropped), m_point, m_seen - m_arrived, loop.windowGone};
    }

private:
    // True ends the drag.
    bool Step(POINT cursor) {
        const bool hasMoved = cursor.x != m_last.x || cursor.y != m_last.y;
        m_last = cursor;
        const bool isDown = m_input.IsButtonDown(m_track.button);
        const ULONGLONG now = m_input.Ticks(), rested = m_seen - m_arrived;
        if (hasMoved) m_arrived = m_seen = now;
        if (isDown && !FindWaitingRelease(m_track.button)) m_seen = now;
        const bool isFirst = !m_isActive;
        if (isFirst) {
            if (hasMoved && m_track.delay) return true;
            if (now < m_startTime + m_track.delay) return false;
            m_isActive = true;
        }
        const bool hasScrolled = isDown && m_scroll.Step(cursor, now);
        if (hasScrolled) m_arrived = now;  // somewhere else
        if (!IsWindow(m_track.window)) return true;
        if (isFirst || hasMoved || hasScrolled) Follow(cursor, hasMoved ? rested : 0);
        m_pointer.Show(m_track.pointers, CurrentOperation(m_cancels));
        return false;
    }

    // Every key is the drag's own while it lasts.
    bool OnKey(WPARAM key) {
        if (m_isActive && m_scroll.OnKey(key) && IsWindow(m_track.window)) Follow(m_last, 0);
        return true;
    }

    void Follow(POINT cursor, ULONGLONG rested) {
        POINT point = cursor;
        const Place place = m_track.move ? m_track.move(point, rested) : Place{};
        m_cancels = place.cancels;
        if (place.isRefused) return;
        m_point = point;
        if (!m_image) return;
        const SIZE size = m_track.imageSize;
        const LONG left = point.x - m_grab.x - size.cx / 2;
        const LONG top = point.y - m_grab.y - size.cy / 2;
        m_image->ShowAt({left, top, left + size.cx, top + size.cy});
        if (place.isImageNew) m_image->Repaint();
    }

    Operation CurrentOperation(bool isCancelled) const {
        return ChooseOperation(m_track.pointers, {.isCancelled = isCancelled,
                                                  .isShiftDown = m_input.IsKeyDown(VK_SHIFT),
                                                  .isCtrlDown = m_input.IsKeyDown(VK_CONTROL),
                                                  .scrollSides = m_scroll.Sides()});
    }

    const MouseTrack& m_track;
    IInput& m_input;
    CAutoScroll m_scroll;
    const CPointerScope m_pointer;
    std::optional<CDragWidget> m_image;
    const POINT m_start;
    const ULONGLONG m_startTime;
    ULONGLONG m_arrived, m_seen;  // where the mouse is: at first and last, while the button was down
    POINT m_grab = {};            // from the middle of what was grabbed to the mouse
    POINT m_last;
    POINT m_point;
    bool m_isActive = false;
    bool m_cancels = false;
};

}  // namespace

TrackResult TrackMouse(const MouseTrack& track, IInput& input) { return CMouseTrackRun(track, input).Run(); }

}  // namespace track
