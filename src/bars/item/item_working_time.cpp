#include "bars/item/item_working_time.h"

#include "bars/chart_bars.h"
#include "expression/format_range.h"

namespace {

struct OwnTime final : IOwnWorkingTime {
    EXPR::CBudget* budget;
    std::shared_ptr<const CDateCondition> formula;
    EXPR::CFormatRange barsOff;
    std::wstring key;

    std::wstring Key() const override { return key; }
    bool IsNonworking(DATE date) const override { return barsOff.Contains(date) || formula->IsTrue(date, *budget); }
};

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
    own->budget = &budget;
    own->formula = formula;
    own->key = text;
    CItemBars* bars = allowNonworkingBars ? CChartBars::FindBars(item) : nullptr;
    for (CItemBar* bar = bars ? bars->GetFirst() : nullptr; bar; bar = bars->GetNext(*bar)) {
        if (!bar->IsTreatedAsNonworking()) continue;
        const BarDates dates = bar->GetChart().GetShownDates(bar->GetDates());
        own->barsOff.Add(dates.start, dates.end);
        own->key += L'\n' + std::to_wstring(dates.start) + L' ' + std::to_wstring(dates.end);
    }
    return own;
}

std::optional<DATE> CItemWorkingTime::Add(const CWindowListItem& item, DATE from, double duration) {
    EXPR::CBudget budget;
    return m_calendar.Add(from, duration, FindOwn(item, budget).get());
}

double CItemWorkingTime::Between(const CWindowListItem& item, const BarDates& dates) {
    EXPR::CBudget budget;
    return m_calendar.Between(dates.start, dates.end, FindOwn(item, budget).get());
}

std::vector<DateSpan> CItemWorkingTime::WorkingSpans(const CWindowListItem& item, const BarDates& dates) {
    EXPR::CBudget budget;
    return m_calendar.WorkingSpans(dates.start, dates.end, FindOwn(item, budget).get());
}

std::vector<DateSpan> CItemWorkingTime::NonworkingSpans(const CWindowListItem& item, const BarDates& dates) {
    EXPR::CBudget budget;
    return m_calendar.NonworkingSpans(dates.start, dates.end, FindOwn(item, budget).get());
}
