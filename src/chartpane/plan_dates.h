// How far the plan reaches: from the first bar to the last one.
#pragma once

#include <optional>
#include <set>
#include <utility>
#include <vector>

#include "bars/item/bar_dates.h"
#include "model/handle_table.h"

class CWindowListItem;
class CWindowPane;

class CPlanDates {
public:
    explicit CPlanDates(CWindowPane& chart) : m_chart(chart) {}

    // None without bars. Time that the chart hides at the ends doesn't count.
    std::optional<BarDates> OfAllRows();  // that no closed parent hides
    std::optional<BarDates> OfRowsInView() const;

    std::optional<BarDates> InWholeUnits();  // of the time scale, around all of these rows

    void RowChanged(const CWindowListItem& item);  // so that not all of them are asked again

private:
    // The few rows that begin first, or end last: when one of them changes, the next is known.
    class CFirstRows {
    public:
        void Add(HITEM item, DATE date);
        void Remove(HITEM item);
        std::optional<DATE> GetFirst() const;
        bool IsLost() const { return m_rows.empty() && m_others; }  // only a look at all rows can tell

    private:
        std::set<std::pair<DATE, HITEM>> m_rows;
        std::optional<DATE> m_others;  // which aren't before this
    };

    void Include(const CWindowListItem& item);
    bool IncludeChanged();  // false where all must be asked again
    BarDates ShownPartOf(const BarDates& dates) const;

    CWindowPane& m_chart;
    uint64_t m_learned = 0;        // when; 0 is never
    std::vector<HITEM> m_changed;  // rows, since then
    CFirstRows m_starts;
    CFirstRows m_ends;  // their dates are negative, so that the last comes first
};
