// Working time as an item has it: by the calendar of the chart, or by a formula of its own, and by its bars.
#pragma once

#include <memory>

#include "bars/item/bars_owner.h"
#include "expression/text_cache.h"
#include "timescale/calendar/date_condition.h"

class CItemWorkingTime final : public IWorkingTime {
public:
    explicit CItemWorkingTime(CWorkingTime& calendar) : m_calendar(calendar) {}

    // AllowNonworkingBars: bars that are treated as non-working are time off for their item.
    bool allowNonworkingBars = false;

    // Null for an item that follows the calendar: it has no formula, or one that can't be used. The budget is for all
    // that is asked of it.
    std::unique_ptr<IOwnWorkingTime> FindOwn(const CWindowListItem& item, EXPR::CBudget& budget);

    std::optional<DATE> Add(const CWindowListItem& item, DATE from, double duration) override;
    double Between(const CWindowListItem& item, const BarDates& dates) override;
    std::vector<DateSpan> WorkingSpans(const CWindowListItem& item, const BarDates& dates) override;
    std::vector<DateSpan> NonworkingSpans(const CWindowListItem& item, const BarDates& dates) override;

private:
    // The same, or the calendar with the item's bars; null where it alone counts.
    std::unique_ptr<IOwnWorkingTime> FindTime(const CWindowListItem& item, EXPR::CBudget& budget);

    CWorkingTime& m_calendar;
    CTextCache<CDateCondition> m_formulas;
};
