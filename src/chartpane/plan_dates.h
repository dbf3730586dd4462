// How far the plan reaches: from the first bar to the last one.
#pragma once

#include <optional>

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
    struct Edge {
        DATE date;
        HITEM item;
    };
    struct Edges {
        Edge start, end;
    };

    void Include(const CWindowListItem& item);
    BarDates ShownPartOf(const BarDates& dates) const;

    CWindowPane& m_chart;
    unsigned m_layout = 0;  // that they were learned from; 0 is none
    std::optional<Edges> m_edges;
};
