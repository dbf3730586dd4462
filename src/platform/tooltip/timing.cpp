/*
 * Decides when a tooltip appears and disappears, without a clock or window of its own. Request
 * starts the wait for a place, and the caller then passes the time and cursor to Step repeatedly,
 * carrying out the action it returns. A shown tooltip goes when the cursor leaves the hot
 * rectangle, when it is no longer allowed, or when its time is up.
 */
#include "platform/tooltip/timing.h"

namespace {
bool AreEqual(POINT one, POINT other) { return one.x == other.x && one.y == other.y; }
}  // namespace

void CToolTipTiming::Request(const RECT& hotRect, const ToolTipMoment& moment) {
    const bool isSamePlace = EqualRect(&hotRect, &m_hotRect);
    m_hotRect = hotRect;
    // Repeated requests for the same place mustn't restart the wait, nor bring back a tooltip that
    // has popped down.
    if (isSamePlace && m_state != State::Idle) return;
    // After Dismiss, nothing starts until the mouse has moved from that spot.
    if (m_dismissedAt && AreEqual(*m_dismissedAt, moment.cursor)) return;
    m_dismissedAt.reset();
    m_state = State::Waiting;
    m_rest = moment.cursor;
    m_since = moment.now;
}

void CToolTipTiming::ShowAtOnce(const RECT& hotRect, ULONGLONG now) {
    m_state = State::Shown;
    m_hotRect = hotRect;
    m_since = now;
    m_dismissedAt.reset();
}

void CToolTipTiming::Dismiss(POINT cursor) {
    m_state = State::Idle;
    m_dismissedAt = cursor;
}

ToolTipAction CToolTipTiming::Step(const ToolTipMoment& moment, const ToolTipDelays& delays) {
    const bool isInside = PtInRect(&m_hotRect, moment.cursor);
    switch (m_state) {
        case State::Idle:
            break;
        case State::Waiting:
            if (!isInside || !moment.isAllowed || !delays.AreOn()) {
                m_state = State::Idle;
            } else if (!AreEqual(m_rest, moment.cursor)) {
                // Every movement restarts the wait: with a delay of 500, a cursor that last moved
                // at 1300 gets its tooltip at 1800.
                m_rest = moment.cursor;
                m_since = moment.now;
            } else if (moment.now >= m_since + delays.show) {
                m_state = State::Shown;
                m_since = moment.now;
                return ToolTipAction::Show;
            }
            break;
        case State::Shown:
            if (!isInside || !moment.isAllowed || !delays.AreOn()) {
                m_state = State::Idle;
                return ToolTipAction::Hide;
            }
            if (moment.now < m_since + delays.hide) break;
            if (moment.isHeldOpen) {
                m_since = moment.now;
                break;
            }
            // Unlike Idle, this lasts until the cursor leaves or another place is requested.
            m_state = State::PoppedDown;
            return ToolTipAction::Hide;
        case State::PoppedDown:
            if (!isInside) m_state = State::Idle;
            break;
    }
    return ToolTipAction::None;
}
