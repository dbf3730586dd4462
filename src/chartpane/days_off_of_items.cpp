/*
 * Joins two sources of an item's days off into one answer: its own nonworking units, and a
 * condition that counts only for dates inside a zoomed part of the scale. Without a usable
 * condition the first source is handed on as it is, null included.
 */
#include "chartpane/days_off_of_items.h"

#include "chartpane/chart_settings.h"
#include "chartpane/time_axis.h"
#include "model/item.h"

namespace {

struct DaysOff final : IOwnWorkingTime {
    std::unique_ptr<IOwnWorkingTime> units;  // null without a formula for them
    std::shared_ptr<const CDateCondition> insideZooms;
    const CViewTimeScaleLevels* scale;
    // Borrowed, as the scale is: the result must not be asked once the budget given to Of is gone.
    EXPR::CBudget* budget;

    // The line break keeps "ab" with "c" apart from "a" with "bc".
    std::wstring Key() const override { return (units ? units->Key() : L"") + L'\n' + insideZooms->GetText(); }
    bool IsNonworking(DATE date) const override {
        return (units && units->IsNonworking(date)) ||
               (scale->InsideZoomAt(date) && insideZooms->IsTrue(date, *budget));
    }
};

}  // namespace

CDaysOffOfItems::CDaysOffOfItems(CTimeAxis& time, const ChartSettings& settings)
    : m_time(time), m_settings(settings), m_units(time.workingTime) {}

std::unique_ptr<IOwnWorkingTime> CDaysOffOfItems::Of(const CWindowListItem& item, EXPR::CBudget& budget) {
    m_units.allowNonworkingBars = m_settings.allowNonworkingBars;
    auto units = m_units.FindOwn(item, budget);
    const std::wstring& text = item.Row().nonworkingUnitsInsideZoom;
    if (text.empty()) return units;
    const auto insideZooms =
        m_insideZooms.Get(text, [](std::wstring_view formula) { return CDateCondition(std::wstring(formula)); });
    if (!insideZooms->IsValid()) return units;

    auto daysOff = std::make_unique<DaysOff>();
    daysOff->units = std::move(units);
    daysOff->insideZooms = insideZooms;
    daysOff->scale = &m_time.scale;
    daysOff->budget = &budget;
    return daysOff;
}
