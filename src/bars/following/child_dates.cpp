/*
 * Keeps the starts and the ends of spans in two sorted multisets, so that the earliest start and
 * the latest end are found at their edges. Add, Remove and Move keep both sets in step, while
 * GetSpanAfter works out the span with some entries replaced and leaves the sets alone.
 */
#include "bars/following/child_dates.h"

#include <algorithm>

namespace {

// The first of the dates that remains without the others; null when none does. Both are in the same order.
template <class Iterator>
const DATE* FirstWithout(Iterator at, Iterator end, const std::vector<DATE>& others) {
    for (const DATE other : others) {
        // Equal dates pair off one by one: 2, 2, 5 without 2 leaves the second 2.
        if (at == end || *at != other) break;
        ++at;
    }
    return at == end ? nullptr : &*at;
}

template <class Order>
std::vector<DATE> Sorted(const std::vector<BarDates>& spans, DATE BarDates::*which, Order order) {
    std::vector<DATE> dates;
    for (const BarDates& span : spans) dates.push_back(span.*which);
    std::ranges::sort(dates, order);
    return dates;
}

}  // namespace

void CChildDates::Add(const BarDates& dates) {
    std::multiset<DATE, ComesFirst> start{dates.start}, end{dates.end};  // without memory for both, neither comes
    m_starts.merge(start);
    m_ends.merge(end);
}

void CChildDates::Remove(const BarDates& dates) {
    // By iterator, so that one of several equal dates goes, not all.
    m_starts.erase(m_starts.find(dates.start));
    m_ends.erase(m_ends.find(dates.end));
}

void CChildDates::Move(const BarDates& from, const BarDates& to) noexcept {
    const auto move = [](std::multiset<DATE, ComesFirst>& dates, DATE before, DATE after) {
        // The node is reused, so nothing has to be allocated for the new date.
        auto node = dates.extract(dates.find(before));
        node.value() = after;
        dates.insert(std::move(node));
    };
    move(m_starts, from.start, to.start);
    move(m_ends, from.end, to.end);
}

BarDates CChildDates::GetSpanAfter(const std::vector<BarDates>& before, const BarDates& after) const {
    const auto comesLast = [](DATE one, DATE other) { return ComesFirst()(other, one); };
    const DATE* start = FirstWithout(m_starts.begin(), m_starts.end(), Sorted(before, &BarDates::start, ComesFirst()));
    const DATE* end = FirstWithout(m_ends.rbegin(), m_ends.rend(), Sorted(before, &BarDates::end, comesLast));
    // With 2 to 4 and 3 to 5 held, replacing the first by 6 to 9 gives 3 to 9.
    return {start ? InOrder(*start, after.start).start : after.start, end ? InOrder(*end, after.end).end : after.end};
}
