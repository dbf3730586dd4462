#include "platform/track/targets.h"

#include <algorithm>
#include <utility>

namespace track {
namespace {
constexpr COLORREF Unseen = RGB(254, 2, 1);  // no marker is painted in this
}

CTrackTargets::CTrackTargets(HWND owner)
    : m_marker(owner,
               [this](HDC dc, const RECT& rect) {
                   if (m_current) m_current->DrawMarker(dc, rect);
               },
               {.transparentColour = Unseen}) {}

ITrackTarget* CTrackTargets::TargetAt(POINT point) const {
    const auto found = std::find_if(m_targets.begin(), m_targets.end(), [point](const ITrackTarget* target) {
        const RECT area = target->Area();
        return PtInRect(&area, point);
    });
    return found != m_targets.end() ? *found : nullptr;
}

bool CTrackTargets::MoveTo(POINT point) {
    ITrackTarget* const before = std::exchange(m_current, TargetAt(point));
    const std::optional<RECT> marker = m_current ? m_current->MarkerAt(point) : std::nullopt;
    if (!marker || before != m_current) m_marker.Hide();
    if (marker) m_marker.ShowAt(*marker);
    return marker.has_value();
}

void CTrackTargets::Drop(POINT point) {
    m_marker.Hide();
    if (ITrackTarget* const target = TargetAt(point)) target->Drop(point);
}

}  // namespace track
