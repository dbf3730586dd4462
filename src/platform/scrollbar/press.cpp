/*
 * Turns one press of the mouse into scroll codes and clicks for a listener. Begin settles which
 * part is held, Step is then called repeatedly and drags the thumb, pages the track or repeats the
 * button, and End reports the outcome. What the press shows is kept in the shared model, so
 * painting and layout see it. Positions are only proposed: the thumb's goes into trackingPosition
 * before the listener is told, and the listener moves the range.
 */
#include "platform/scrollbar/press.h"

#include <algorithm>
#include <cmath>

#include "platform/scrollbar/layout.h"

namespace OVSCROLLBAR {
namespace {

constexpr DWORD PageDelay = 250;  // milliseconds until a held track goes on paging

// Extra buttons have no code: what they do is their owner's affair.
std::optional<WORD> ScrollCodeOf(unsigned part) {
    switch (part) {
        case ovLeftBPart:
            return SB_LINEUP;
        case ovRightBPart:
            return SB_LINEDOWN;
        case ovLowerBackPart:
            return SB_PAGEUP;
        case ovUpperBackPart:
            return SB_PAGEDOWN;
        case ovThumbPart:
            return SB_THUMBTRACK;
    }
    return std::nullopt;
}

}  // namespace

bool CScrollPress::Begin(POINT point, MouseButton button) {
    if (m_model->kind == Kind::SizeBox) return false;
    const CScrollLayout layout(*m_model);
    m_part = layout.PartAt(point);
    // A centring press takes the thumb by its middle, wherever the mouse is. The secondary button
    // does so on the usual parts, the primary one anywhere on the track of a filled bar.
    bool centres = button == MouseButton::Secondary;
    if (centres) {
        if (m_part == ovPartNone || !Contains(UsualParts, m_part)) return false;
    } else if (m_model->isFilled) {
        const RECT track = layout.Track();
        centres = PtInRect(&track, point);
    }
    if (centres) m_part = ovThumbPart;
    if (m_part == ovPartNone || !m_model->IsPartEnabled(m_part)) return false;

    m_lastPoint = point;
    m_model->press = {};
    m_model->press.pressedPart = m_part;
    if (m_part == ovThumbPart) {
        const RECT thumb = layout.Thumb();
        m_startPosition = m_model->range.Position();
        // Left empty for a centring press, whose thumb has to jump to the mouse.
        if (!centres) m_restingPlace = layout.Along(point);
        if (!m_model->isFilled) {
            // With the thumb from 60 to 80, a mouse at 65 holds it at 5, and a centring press at
            // 10.
            m_grab =
                centres ? (layout.End(thumb) - layout.Start(thumb)) / 2 : layout.Along(point) - layout.Start(thumb);
        }
    }
    m_listener.OnLookChanged();
    return true;
}

bool CScrollPress::Step(POINT point) {
    const bool hasMoved = point.x != m_lastPoint.x || point.y != m_lastPoint.y;
    m_lastPoint = point;
    if (m_part == ovThumbPart) {
        // The first step counts even without a movement, so that a centring press takes effect at
        // once.
        if (hasMoved || !m_isTracking) TrackThumb(point);
        return false;
    }
    if (IsTrack(m_part)) {
        RepeatPage(point);
        return false;
    }
    return RepeatButton(point);
}

void CScrollPress::End(bool completed) {
    if (m_part == ovThumbPart) {
        // A cancelled drag proposes the old position again before the final SB_THUMBPOSITION. Both
        // go out before the press is cleared, while the listener can still read trackingPosition.
        if (!completed) DragThumbTo(m_startPosition);
        m_listener.OnScroll(SB_THUMBPOSITION);
    }
    const bool isClick = completed && CScrollLayout(*m_model).PartAt(m_lastPoint) == m_part;
    m_model->press = {};
    m_listener.OnLookChanged();
    if (ScrollCodeOf(m_part)) m_listener.OnScroll(SB_ENDSCROLL);
    if (isClick) m_listener.OnClick(m_part);
}

// The first action comes at once, the next after the delay, and from then on one with each step.
bool CScrollPress::IsDelayOver(DWORD delay) {
    const ULONGLONG now = m_input.Ticks();
    // Measured from the first action, which is never renewed: with a delay of 250 and a first
    // action at 1000, steps are refused up to 1250 and all accepted from 1251.
    if (m_firstAction) return now > *m_firstAction + delay;
    m_firstAction = now;
    return true;
}

// The button pops up while the mouse is off it, and then does nothing.
bool CScrollPress::RepeatButton(POINT point) {
    const unsigned pressed = CScrollLayout(*m_model).PartAt(point) == m_part ? m_part : 0;
    if (pressed != m_model->press.pressedPart) {
        m_model->press.pressedPart = pressed;
        m_listener.OnLookChanged();
    }
    if (pressed && IsDelayOver(m_model->repeatDelay)) {
        if (const auto code = ScrollCodeOf(m_part)) m_listener.OnScroll(*code);
        m_listener.OnClicking(m_part);
    }
    // Ends the press once scrolling has brought the bar to its limit and the held button is
    // disabled.
    return m_model->disablesAtLimits && !m_model->IsPartEnabled(m_part);
}

// Pages until the thumb has reached the mouse.
void CScrollPress::RepeatPage(POINT point) {
    if (!IsDelayOver(PageDelay)) return;
    // Laid out anew with each step, because the listener may have moved the thumb after the last
    // page.
    const CScrollLayout layout(*m_model);
    const RECT thumb = layout.Thumb();
    const bool isBeyond =
        m_part == ovLowerBackPart ? layout.Start(thumb) > layout.Along(point) : layout.End(thumb) < layout.Along(point);
    if (!isBeyond) return;
    m_listener.OnScroll(*ScrollCodeOf(m_part));
    m_listener.OnClicking(m_part);
}

void CScrollPress::TrackThumb(POINT point) {
    const CScrollLayout layout(*m_model);
    const RECT track = layout.Track();
    const RECT thumb = layout.Thumb();
    const int thumbLength = m_model->isFilled ? 0 : layout.End(thumb) - layout.Start(thumb);
    const int travel = layout.End(track) - layout.Start(track) - thumbLength;
    if (travel <= 0) return;

    m_isTracking = true;
    const int offset = std::clamp(layout.Along(point) - layout.Start(track) - m_grab, 0, travel);
    if (offset != m_model->press.thumbOffset) {
        m_model->press.thumbOffset = offset;
        m_listener.OnLookChanged();
    }
    // One pixel may stand for many positions: a thumb that is only clicked must not jump to the first of them.
    if (m_restingPlace == layout.Along(point)) {
        DragThumbTo(m_startPosition);
    } else {
        const CScrollRange& range = m_model->range;
        // On a track from 100 to 300 a thumb of 40 can travel 160. A mouse at 200 that grabbed it
        // at 10 gives offset 90 and share 0.5625; with 91 positions to travel from 0, that rounds
        // to 51.
        const double share = static_cast<double>(offset) / travel;
        DragThumbTo(range.Clamp(range.Minimum() + std::llround(share * range.Travel())));
    }
}

void CScrollPress::DragThumbTo(int position) {
    // The first call always counts as new, as trackingPosition is still empty.
    const bool isNew = m_model->press.trackingPosition != position;
    m_model->press.trackingPosition = position;
    if (isNew) m_listener.OnScroll(SB_THUMBTRACK);
    m_listener.OnClicking(ovThumbPart);
}

}  // namespace OVSCROLLBAR
