// The places where a drag inside the control can end, and the marker that shows where exactly.
//
//     CTrackTargets targets(GetWindow());
//     targets.Add(headerBar);
//     … .move = [&](POINT& point, ULONGLONG) { return Place{.cancels = !targets.MoveTo(point)}; } …
//     if (drag.isDropped) targets.Drop(drag.point);
#pragma once

#include <windows.h>

#include <optional>
#include <vector>

#include "platform/track/drag_widget.h"

namespace track {

// All points and rectangles are those of the screen.
struct ITrackTarget {
    virtual ~ITrackTarget() = default;
    virtual RECT Area() const = 0;
    virtual std::optional<RECT> MarkerAt(POINT point) const = 0;  // nothing where it takes no drop
    virtual void DrawMarker(HDC dc, const RECT& rect) = 0;        // the rest of the rectangle can't be seen
    virtual void Drop(POINT point) = 0;
};

class CTrackTargets {
public:
    explicit CTrackTargets(HWND owner);

    void Add(ITrackTarget& target) { m_targets.push_back(&target); }  // where two overlap, the first counts
    bool MoveTo(POINT point);                                         // false where no target takes a drop
    void Drop(POINT point);

private:
    ITrackTarget* TargetAt(POINT point) const;

    std::vector<ITrackTarget*> m_targets;
    ITrackTarget* m_current = nullptr;
    CDragWidget m_marker;
};

}  // namespace track
