/*
 * Writes and reads what a chart has beyond its items: calendar, non-working time, bar types,
 * levels, the first visible date, and the relations between bars. Saving is one pass, but loading
 * has two halves: LoadChartSettings prepares the scale and the types before rows exist, and
 * LoadRelations attaches links, ties, summaries and notes once the rows can be looked up. Both
 * halves pick their child elements by name, so their order of work is fixed by the calls here.
 */
#include "exchange/documents/chart.h"

#include "exchange/documents/attributes.h"
#include "exchange/documents/bar_types.h"
#include "exchange/documents/levels.h"
#include "exchange/documents/links.h"
#include "exchange/documents/notes.h"
#include "exchange/documents/summary_bars.h"
#include "exchange/documents/tied_bars.h"
#include "platform/com/variant_text.h"

namespace documents {

namespace {

// For calendar texts that have a getter and a setter. Both are template arguments, so the lambdas
// need no capture and fit a plain table row.
template <std::wstring (CCalendar::*get)() const, void (CCalendar::*set)(std::wstring_view)>
Attribute<const Plan> Names(const wchar_t* name) {
    // The plan is const, yet the setter changes the calendar: the plan only refers to the parts of
    // the chart, and its constness doesn't extend to them.
    return {name, Text, [](const Plan& plan) { return CVariant((plan.time.scale.calendar.*get)()); },
            [](const Plan& plan, const CVariant& value) { (plan.time.scale.calendar.*set)(VariantToText(value)); }};
}

// These rows have no usual value, and SaveChart puts them one by one without comparing. The
// document thus states these settings even where they are the common ones.
const Attribute<const Plan> ChartAttributes[] = {
    Names<&CCalendar::GetAMPM, &CCalendar::SetAMPM>(L"AMPM"),
    {L"FirstWeekDay", Number,
     [](const Plan& plan) { return CVariant(static_cast<long>(plan.time.scale.calendar.weeks.firstDay)); },
     [](const Plan& plan, const CVariant& value) {
         plan.time.scale.calendar.weeks.firstDay = static_cast<WeekDayEnum>(VariantToLong(value));
     }},
    Names<&CCalendar::GetMonthNames, &CCalendar::SetMonthNames>(L"MonthNames"),
    Names<&CCalendar::GetWeekDays, &CCalendar::SetWeekDays>(L"WeekDays"),
    {L"NonworkingDays", Number, [](const Plan& plan) { return CVariant(plan.time.scale.nonworking.GetDays()); },
     [](const Plan& plan, const CVariant& value) { plan.time.scale.nonworking.SetDays(VariantToLong(value)); }},
    {L"ShowNonworkingDates", Number, [](const Plan& plan) { return FlagValue(plan.time.scale.shown.showDates); },
     [](const Plan& plan, const CVariant& value) { plan.time.scale.shown.showDates = VariantToBool(value); }},
    {L"NonworkingHours", Number, [](const Plan& plan) { return CVariant(plan.time.scale.nonworking.GetHours()); },
     [](const Plan& plan, const CVariant& value) { plan.time.scale.nonworking.SetHours(VariantToLong(value)); }},
    {L"ShowLinks", Number, [](const Plan& plan) { return CVariant(plan.chart.links.settings.show); },
     [](const Plan& plan, const CVariant& value) { plan.chart.links.settings.show = VariantToLong(value); }},
    {L"ToolTip", Text, [](const Plan& plan) { return CVariant(plan.chartSettings.toolTip); },
     [](const Plan& plan, const CVariant& value) { plan.chartSettings.toolTip = VariantToText(value); }},
    {L"OverviewToolTip", Text, [](const Plan& plan) { return CVariant(plan.chartSettings.overview.toolTip); },
     [](const Plan& plan, const CVariant& value) { plan.chartSettings.overview.toolTip = VariantToText(value); }},
    {L"AllowNonworkingBars", Number, [](const Plan& plan) { return FlagValue(plan.chartSettings.allowNonworkingBars); },
     [](const Plan& plan, const CVariant& value) { plan.chartSettings.allowNonworkingBars = VariantToBool(value); }},
};

}  // namespace

void SaveChart(DocumentText& document, const Plan& plan, const SavedRows& rows) {
    CElementWriter element(document, L"Chart");
    // Kept out of the table because loading has to apply it last, when calendar and levels are in
    // place.
    element.Put(L"FirstVisibleDate", CVariant::Date(plan.time.scale.GetFirstVisibleDate()));
    for (const auto& row : ChartAttributes) element.Put(row.name, row.get(plan));
    SaveBarTypes(document, plan.barTypes);
    SaveLevels(document, plan.time);
    // From here on the rows are passed along, as relations have to say which row they belong to.
    SaveLinks(document, plan.chart.links, rows);
    SaveTies(document, plan.chart.bars, rows);
    SaveSummaries(document, rows);
    SaveNotes(document, plan.chart.notes, rows);
}

void LoadChartSettings(const CElementReader& element, const Plan& plan) {
    LoadAttributes(element, plan, ChartAttributes);
    // Types and levels are loaded in this half, so they are there by the time the rows bring their
    // bars.
    element.ForEach(L"Bars", [&](const CElementReader& of) { LoadBarTypes(of, plan.barTypes); });
    element.ForEach(L"Levels", [&](const CElementReader& of) { LoadLevels(of, plan.time); });
    // The setters above write straight into fields of the scale, such as the first day of the
    // week, so the scale is told once when attributes and levels are complete. Called earlier, it
    // would work from half of the new settings.
    plan.time.scale.Changed();
    plan.time.now.Update();
    const CVariant first = element.Value(L"FirstVisibleDate", Date);
    // Without this test an absent date would still pass through VariantToDateOrNow and move the
    // chart; as it is, the view stays where it was.
    if (element.Has(L"FirstVisibleDate")) plan.time.SetFirstVisibleDate(VariantToDateOrNow(first));
}

// Each loader gets the loaded rows to find what its element refers to, so calling this before the
// rows are complete would leave references without a target. Ties are stored under the name
// Groups.
void LoadRelations(const CElementReader& element, const Plan& plan, const CLoadedRows& rows) {
    element.ForEach(L"Links", [&](const CElementReader& of) { LoadLinks(of, plan.chart.links, rows); });
    element.ForEach(L"Groups", [&](const CElementReader& of) { LoadTies(of, plan.chart.bars, rows); });
    element.ForEach(L"SummaryBars", [&](const CElementReader& of) { LoadSummaries(of, rows); });
    element.ForEach(L"Notes", [&](const CElementReader& of) { LoadNotes(of, plan.chart.notes, rows); });
}

}  // namespace documents
