/*
 * Keeps the spans ordered by start, so a search can stop at the first one that begins after the
 * value.
 */
#include "expression/format_range.h"

#include <algorithm>
#include <cmath>

#include "platform/com/date.h"

namespace EXPR {

void CFormatRange::Add(double start, double end) {
    if (std::isnan(start)) return;  // it has no place in any order
    const auto [range, isNew] = m_ends.emplace(start, end);
    if (!isNew) range->second = std::max(range->second, end);
}

bool CFormatRange::Contains(double value) const {
    for (const auto& [start, end] : m_ends) {
        if (DateLess(value, start)) return false;
        // Spans may overlap: 5 lies in 1 to 9 although 2 to 3 follows.
        if (DateLess(value, end)) return true;
    }
    return false;
}

}  // namespace EXPR
