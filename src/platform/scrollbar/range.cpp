/*
 * Holds the limits, page and position of a bar and clamps the position again after each change
 * that could leave it outside.
 */
#include "platform/scrollbar/range.h"

#include <algorithm>

namespace OVSCROLLBAR {

int CScrollRange::MaxPosition() const {
    if (m_reachesMaximum || m_page == 0) return m_maximum;
    // From 0 to 100 with a page of 10, the last position is 91. The sum is done in long long,
    // since it could overflow an int.
    return static_cast<int>(std::max<long long>(m_minimum, static_cast<long long>(m_maximum) - m_page + 1));
}

int CScrollRange::Clamp(long long position) const {
    return static_cast<int>(std::clamp<long long>(position, m_minimum, MaxPosition()));
}

void CScrollRange::SetRange(int minimum, int maximum) {
    m_minimum = minimum;
    m_maximum = std::max(minimum, maximum);
    KeepWithinRange();
}

void CScrollRange::SetPage(int page) {
    m_page = std::max(page, 0);
    if (!m_reachesMaximum) KeepWithinRange();
}

void CScrollRange::SetReachesMaximum(bool reaches) {
    m_reachesMaximum = reaches;
    m_position = Clamp(m_position);
}

bool CScrollRange::SetPosition(long long position) {
    const int before = m_position;
    m_position = Clamp(position);
    return m_position != before;
}

void CScrollRange::KeepWithinRange() {
    // A page is no longer than the range, counted with both ends: 101 for 0 to 100.
    m_page = static_cast<int>(std::min<long long>(m_page, static_cast<long long>(m_maximum) - m_minimum + 1));
    m_position = Clamp(m_position);
}

}  // namespace OVSCROLLBAR
