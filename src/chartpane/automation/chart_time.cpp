/*
 * Answers what hosts ask about dates, and carries out their changes to the time axis, the days
 * off, the marked zones and the selected dates. Values from hosts are converted first and then
 * handed to the pane's own objects, where the state is kept. Questions run in Read and edits in
 * Change, which names the refresh: Scale for days off, Paint for zones and selected dates, Nothing
 * for scrolling and zooming.
 */
#include "chartpane/automation/chart_time.h"

#include "chartpane/chart_areas.h"
#include "chartpane/chart_hits.h"
#include "chartpane/chart_settings.h"
#include "chartpane/days_off_of_items.h"
#include "chartpane/plan_dates.h"
#include "chartpane/selected_dates.h"
#include "chartpane/time_axis.h"
#include "chartpane/zone_painter.h"
#include "model/automation/host_array.h"
#include "model/list_model.h"
#include "timescale/calendar/calendar.h"
#include "timescale/labels/date_caption.h"

namespace COM {

void CChartTime::SetFirstWeekDay(WeekDayEnum day) {
    Calendar().weeks.firstDay = day;
    // Has to follow the assignment, so that the update already sees the new first day.
    Time().now.Update();
}

STDMETHODIMP CChartTime::get_NextDate(DATE date, UnitEnum unit, VARIANT count, DATE* next) {
    // A missing count means one unit.
    return Read(next, [&] { return AddUnits(date, unit, VariantToLong(CHostValue(count), 1)); });
}

STDMETHODIMP CChartTime::get_FormatDate(DATE date, BSTR format, BSTR* text) {
    // Checked here because the next line can return before Read is reached.
    if (!text) return E_POINTER;
    if (date == 0) return S_OK;  // what the host passed stays as it is
    return Read(text, [&] {
        CDateCaption caption(Calendar());
        caption.SetText(ViewOf(format));
        return caption.PlainText(ClampDate(date));
    });
}

STDMETHODIMP CChartTime::ScrollTo(DATE date, VARIANT align) {
    return Change(Nothing, [&] {
        const long place = VariantToLong(CHostValue(align), LeftAlignment);
        // A missing alignment means left. Only left and center are compared, so every other number
        // ends up as right.
        Time().ScrollTo(date, place == LeftAlignment     ? CTimeAxis::Place::Left
                              : place == CenterAlignment ? CTimeAxis::Place::Middle
                                                         : CTimeAxis::Place::Right);
    });
}

STDMETHODIMP CChartTime::Zoom(DATE start, DATE end, VARIANT changeUnitWidth) {
    return Change(Nothing, [&] {
        const CHostValue change(changeUnitWidth);
        // A missing argument counts as true, so a plain call with two dates lets the unit width
        // change.
        Time().Zoom(start, end, change.IsMissing() || VariantToBool(change));
    });
}

STDMETHODIMP CChartTime::get_IsDateVisible(VARIANT date, VARIANT_BOOL* isVisible) {
    return Read(isVisible, [&] { return Time().IsVisible(VariantToDateOrNow(date)); });
}

STDMETHODIMP CChartTime::get_CountVisibleUnits(VARIANT start, VARIANT end, long* count) {
    return Read(count, [&] {
        const BarDates printed = GetPrintDates();
        // Each end falls back by itself: with only a start given, the count runs from there to the
        // end of the print dates.
        return Time().CountUnits(VariantToDate(start).value_or(printed.start),
                                 VariantToDate(end).value_or(printed.end));
    });
}

CVariant CChartTime::GetScrollRange(ScrollRangeEnum limit) const {
    // These two are read as they are kept, whereas the minimum and maximum below are worked out
    // for the unit that the scale shows.
    if (limit == ovStartDate || limit == ovEndDate) return Time().ScrollDates().Get(limit);
    const CScrollDates::Dates range = Time().ScrollDates().In(TimeScale().shown);
    const DATE date = limit == ovMinDate ? range.start : limit == ovMaxDate ? range.end : NoDate;
    // An unknown limit and a side without a date both end as NoDate, which hosts get as an empty
    // value.
    return date == NoDate ? CVariant() : CVariant::Date(date);
}

STDMETHODIMP CChartTime::get_DateFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, DATE* date) {
    return Read(date, [&]() -> DATE {
        // With y at -1, an x of 0 or 1 is a request and not a point, so both must be tested before
        // PointInChart. An x of -1 goes on to it and means the cursor.
        if (y == -1 && x == 0) return TimeScale().GetFirstVisibleDate();
        if (y == -1 && x == 1) return Time().GetLastVisibleDate();
        return CChartHits(Pane()).DateAt(PointInChart(x, y));
    });
}

STDMETHODIMP CChartTime::get_LevelFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, long* level) {
    return Read(level, [&] { return CChartHits(Pane()).UnitAt(PointInChart(x, y)).level; });
}

STDMETHODIMP CChartTime::AddNonworkingDate(VARIANT date) {
    // With Scale the time scale is told of the change before the refresh runs, which a plain
    // repaint would not do.
    return Change(Scale, [&] { EditNonworking().Add(date); });
}

STDMETHODIMP CChartTime::RemoveNonworkingDate(VARIANT date) {
    return Change(Scale, [&] { EditNonworking().Remove(date); });
}

STDMETHODIMP CChartTime::ClearNonworkingDates() {
    return Change(Scale, [&] { EditNonworking().Clear(); });
}

STDMETHODIMP CChartTime::get_IsNonworkingDate(VARIANT date, VARIANT item, VARIANT_BOOL* isNonworking) {
    return Read(isNonworking, [&] {
        const DATE asked = VariantToDateOrNow(date);
        const CWindowListItem* found = Pane().Host().Model().items.FindItem(VariantToLong(CHostValue(item)));
        EXPR::CBudget budget;
        const auto daysOff = found ? Pane().daysOff.Of(*found, budget) : nullptr;
        // The pointer is null both when no item was found and when the item has no days off of its
        // own. In either case the answer is that of the whole chart.
        return daysOff ? daysOff->IsNonworking(asked) : Time().IsNonworking(asked);
    });
}

STDMETHODIMP CChartTime::MarkTimeZone(VARIANT key, VARIANT start, VARIANT end, VARIANT color, VARIANT options) {
    return Change(Paint, [&] {
        const std::wstring name = VariantToText(CHostValue(key));
        // An empty key makes no zone and raises no error.
        if (name.empty()) return;
        // An existing zone is kept and edited, and arguments that are missing leave their values
        // alone. A second call with the same key and only a colour recolours the zone and keeps
        // its dates.
        const auto [found, isNew] = Pane().markedZones.try_emplace(name);
        MarkedZone& zone = found->second;
        // Set before the arguments are read, so a colour that the host gives replaces it.
        if (isNew) zone.color = Settings().backColor;
        if (!CHostValue(start).IsMissing()) zone.start = VariantToDateOrNow(start);
        if (!CHostValue(end).IsMissing()) zone.end = VariantToDateOrNow(end);
        if (!CHostValue(color).IsMissing()) zone.color = VariantToLong(CHostValue(color));
        if (!CHostValue(options).IsMissing()) zone.SetOptions(VariantToText(CHostValue(options)));
    });
}

STDMETHODIMP CChartTime::RemoveTimeZone(VARIANT key) {
    return Change(Paint, [&] { Pane().markedZones.erase(VariantToText(CHostValue(key))); });
}

STDMETHODIMP CChartTime::get_TimeZoneInfo(VARIANT key, VARIANT* information) {
    return Read(information, [&] {
        const auto found = Pane().markedZones.find(VariantToText(CHostValue(key)));
        if (found == Pane().markedZones.end()) return CVariant();
        const MarkedZone& zone = found->second;
        // Hosts read this array by position: key, first date, last date, colour, options. A new
        // value belongs at the end.
        return MakeArray({CVariant(found->first), CVariant::Date(zone.First()), CVariant::Date(zone.Last()),
                          CVariant(static_cast<long>(zone.color)), CVariant(zone.options)});
    });
}

STDMETHODIMP CChartTime::get_TimeZoneFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, VARIANT* key) {
    return Read(key, [&] {
        const POINT point = PointInChart(x, y);
        const RECT body = Pane().Areas().body;
        if (!PtInRect(&body, point)) return CVariant();
        // The layout counts x from the left edge of the body: with that edge at 40, a point at 100
        // is looked up at 60.
        const std::wstring* zone = FindZoneAt(Pane().markedZones, TimeScale().Layout(), point.x - body.left);
        return zone ? CVariant(*zone) : CVariant();
    });
}

void CChartTime::SelectDate(DATE date, bool select) {
    select ? Pane().selectedDates.Select(date) : Pane().selectedDates.Unselect(date);
}

STDMETHODIMP CChartTime::UnselectDates() {
    return Change(Paint, [&] { Pane().selectedDates.Clear(); });
}

CVariant CChartTime::GetSelectedDates() const {
    std::vector<CVariant> dates;
    for (const DATE date : Pane().selectedDates.Dates()) dates.push_back(CVariant::Date(date));
    return MakeArray(dates);
}

void CChartTime::SetSelectedDates(const VARIANT& dates) {
    CSelectedDates& selected = Pane().selectedDates;
    // The new dates replace the old ones. A value that cannot be read as an array therefore leaves
    // nothing selected.
    selected.Clear();
    for (const CVariant& date : ReadArray(dates).value_or(std::vector<CVariant>())) {
        selected.Select(VariantToDateOrNow(date));
    }
}

void CChartTime::SetAllowSelectDate(SelectDateEnum allow) {
    Settings().allowSelectDate = allow;
    // The selected dates keep this flag for themselves, so it must be set along with the setting,
    // or the two would disagree.
    Pane().selectedDates.coversUnits = allow & ovSelectZone;
}

// A date of 0 counts as not given, just like a value that is no date.
std::optional<DATE> CChartTime::GivenDate(const VARIANT& value) {
    const std::optional<DATE> date = VariantToDate(value);
    return date && *date != 0 ? date : std::nullopt;
}

// Each end is chosen by itself: the host's date first, then the plan in whole units, then NoDate
// if there is no plan. With only a start set by the host, the end still comes from the plan.
BarDates CChartTime::GetPrintDates() const {
    const BarDates plan = Pane().PlanDates().InWholeUnits().value_or(BarDates{NoDate, NoDate});
    return {Settings().startPrintDate.value_or(plan.start), Settings().endPrintDate.value_or(plan.end)};
}

}  // namespace COM
