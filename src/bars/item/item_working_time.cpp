/*
 * Works out the time off of one item and lets the chart's calendar calculate with it. Each
 * calculation makes a budget, has FindTime put the item's formula or the calendar together with
 * its non-working bars, and passes the result on as a bare pointer, null where the calendar alone
 * counts. The budget is declared first and lasts for the whole calculation, because the formula's
 * test keeps a reference to it.
 */
#include "bars/item/item_working_time.h"

#include <functional>

#include "bars/chart_bars.h"
#include "expression/format_range.h"

namespace {

struct OwnTime final : IOwnWorkingTime {
    std::function<bool(DATE)> isNonworking;  // whatever the bars are
    EXPR::CFormatRange barsOff;
    std::wstring key;

    std::wstring Key() const override { return key; }
    // Bars are asked first, so a date that they cover costs nothing of the formula's budget.
    bool IsNonworking(DATE date) const override { return barsOff.Contains(date) || isNonworking(date); }
};

void AddBarsOff(OwnTime& own, const CWindowListItem& item) {
    CItemBars* bars = CChartBars::FindBars(item);
    if (!bars) return;
    for (const CItemBar& bar : bars->All()) {
        if (!bar.IsTreatedAsNonworking()) continue;
        const BarDates dates = bar.GetChart().GetShownDates(bar.GetDates());
        own.barsOff.Add(dates.start, dates.end);
        // The dates go into the key so that it differs when the bars do: a formula with one bar
        // gives the formula's text, a line break and the two dates. Bars in another order give
        // another key.
        own.key += L'\n' + std::to_wstring(dates.start) + L' ' + std::to_wstring(dates.end);
    }
}

}  // namespace

std::unique_ptr<IOwnWorkingTime> CItemWorkingTime::FindOwn(const CWindowListItem& item, EXPR::CBudget& budget) {
    const std::wstring& text = item.Row().nonworkingUnits;
    if (text.empty()) return nullptr;
    const auto formula = m_formulas.Get(text, [](std::wstring_view text) {
        CDateCondition condition{std::wstring(text)};
        condition.IsValid();  // compiled here and now
        return condition;
    });
    if (!formula->IsValid()) return nullptr;

    auto own = std::make_unique<OwnTime>();
    // The budget is held by reference: the result must not be asked once the caller's budget is
    // gone.
    own->isNonworking = [formula, &budget](DATE date) { return formula->IsTrue(date, budget); };
    own->key = text;
    if (allowNonworkingBars) AddBarsOff(*own, item);
    return own;
}

std::unique_ptr<IOwnWorkingTime> CItemWorkingTime::FindTime(const CWindowListItem& item, EXPR::CBudget& budget) {
    auto own = FindOwn(item, budget);
    // A usable formula replaces the calendar and has its bars already. Only an item without one
    // goes on, and only if bars may count.
    if (own || !allowNonworkingBars) return own;
    auto calendar = std::make_unique<OwnTime>();
    calendar->isNonworking = [this](DATE date) { return m_calendar.IsNonworking(date); };
    AddBarsOff(*calendar, item);
    // Without ranges the wrapper would only repeat the calendar, so null is returned.
    return calendar->barsOff.HasRanges() ? std::move(calendar) : nullptr;
}

std::optional<DATE> CItemWorkingTime::Add(const CWindowListItem& item, DATE from, double duration) {
    EXPR::CBudget budget;
    return m_calendar.Add(from, duration, FindTime(item, budget).get());
}

double CItemWorkingTime::Between(const CWindowListItem& item, const BarDates& dates) {
    EXPR::CBudget budget;
    return m_calendar.Between(dates.start, dates.end, FindTime(item, budget).get());
}

std::vector<DateSpan> CItemWorkingTime::WorkingSpans(const CWindowListItem& item, const BarDates& dates) {
    EXPR::CBudget budget;
    return m_calendar.WorkingSpans(dates.start, dates.end, FindTime(item, budget).get());
}

std::vector<DateSpan> CItemWorkingTime::NonworkingSpans(const CWindowListItem& item, const BarDates& dates) {
    EXPR::CBudget budget;
    return m_calendar.NonworkingSpans(dates.start, dates.end, FindTime(item, budget).get());
}
