// The dates of the bars that a summary spans, in their order: what they span is known without a look at each.
#pragma once

#include <set>
#include <vector>

#include "bars/item/bar_dates.h"

class CChildDates {
public:
    void Add(const BarDates& dates);
    void Remove(const BarDates& dates);
    void Move(const BarDates& from, const BarDates& to) noexcept;  // needs no memory, so it can't stop halfway

    // From the first start to the last end. There must be a child.
    BarDates GetSpan() const { return {*m_starts.begin(), *m_ends.rbegin()}; }
    // The same once some of them, whose dates were `before`, lie elsewhere: `after` is the span of these.
    BarDates GetSpanAfter(const std::vector<BarDates>& before, const BarDates& after) const;

private:
    std::multiset<DATE, ComesFirst> m_starts;
    std::multiset<DATE, ComesFirst> m_ends;
};
