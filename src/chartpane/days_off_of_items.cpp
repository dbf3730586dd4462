#include "chartpane/days_off_of_items.h"

#include <algorithm>
#include <vector>

#include "bars/chart_bars.h"
#include "chartpane/chart_settings.h"
#include "chartpane/time_axis.h"
#include "model/item.h"

namespace {

class CDaysOff final : public IOwnWorkingTime {
public:
    CDaysOff(const CTimeAxis& time, const CDateCondition* units, const CDateCondition* insideZooms)
        : m_time(time), m_units(units), m_insideZooms(insideZooms) {}

    void AddBar(const BarDates& dates) { m_bars.push_back(dates); }

    std::wstring Key() const override {
        std::wstring key;
        for (const CDateCondition* formula : {m_units, m_insideZooms}) {
            if (formula) key += formula->GetText();
            key += L'\n';
        }
        for (const BarDates& bar : m_bars) key += std::to_wstring(bar.start) + L' ' + std::to_wstring(bar.end) + L'\n';
        return key;
    }

    bool IsNonworking(DATE date) const override {
        const auto holds = [date](const BarDates& bar) { return bar.start <= date && date < bar.end; };
        return std::ranges::any_of(m_bars, holds) || (m_units && m_units->IsTrue(date)) ||
               (m_insideZooms && m_time.scale.InsideZoomAt(date) && m_insideZooms->IsTrue(date));
    }

private:
    const CTimeAxis& m_time;
    const CDateCondition* m_units;
    const CDateCondition* m_insideZooms;
    std::vector<BarDates> m_bars;
};

}  // namespace

const CDateCondition* CDaysOffOfItems::FindCondition(const std::wstring& formula) {
    if (formula.empty()) return nullptr;
    const CDateCondition& found = m_conditions.try_emplace(formula, formula).first->second;
    return found.IsValid() ? &found : nullptr;
}

std::unique_ptr<IOwnWorkingTime> CDaysOffOfItems::Of(const CWindowListItem& item) {
    const CDateCondition* units = FindCondition(item.Row().nonworkingUnits);
    const CDateCondition* insideZooms = FindCondition(item.Row().nonworkingUnitsInsideZoom);
    if (!units && !insideZooms) return nullptr;
    auto daysOff = std::make_unique<CDaysOff>(m_time, units, insideZooms);
    CItemBars* bars = m_settings.allowNonworkingBars ? CChartBars::FindBars(item) : nullptr;
    for (CItemBar* bar = bars ? bars->GetFirst() : nullptr; bar; bar = bars->GetNext(*bar)) {
        if (bar->IsTreatedAsNonworking()) daysOff->AddBar(bar->GetChart().GetShownDates(bar->GetDates()));
    }
    return daysOff;
}
