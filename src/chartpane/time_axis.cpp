/*
 * Keeps the time scale, the scroll range and the drag step in agreement. A new first date is
 * brought to the start of a shown base unit and into the scroll range before the scale gets it,
 * and a zoom asked for while the chart has no width waits until a layout gives it one. The scale
 * calls back through ITimeScaleHost: BeforeLayout fits it to the header, OnScaleChanged adapts the
 * drag step and has the chart repainted. Answers that depend on room come from scale.Layout() and
 * so hold for the present width only.
 */
#include "chartpane/time_axis.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <utility>

#include "chartpane/chart_areas.h"
#include "chartpane/chart_host.h"
#include "chartpane/chart_notifications.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"

namespace {

// From one date up to another. Hidden hours are looked for in one day only when there are many.
int64_t CountShownUnits(DATE from, DATE to, const UnitStep& step, const CShownTime& shown) {
    constexpr int kFewDays = 1000;
    const auto count = [&](DATE start, DATE end) { return CInsideUnits(start, end, step, shown).Count(); };
    // The whole days between both ends: from 10.25 to 2000.5 they run from 11 up to, but without,
    // 2000.
    const DATE firstDay = FloorToUnit(from, ovDay) + 1, lastDay = FloorToUnit(to, ovDay);
    if (step.unit <= ovDay || !shown.HidesTime() || lastDay - firstDay < kFewDays) return count(from, to);
    // One shown day stands for the others, which holds while hidden hours are the same on each of
    // them. With eight shown hours, 1500 shown days at a step of one hour give 12000 units, and
    // the cut days at both ends are counted by themselves.
    const DATE someDay = FloorToUnit(shown.NextShown(firstDay, ovDay), ovDay);
    const int64_t days = CInsideUnits(firstDay, lastDay, {ovDay, 1}, shown).Count();
    return count(from, firstDay) + days * count(someDay, someDay + 1) + count(lastDay, to);
}

}  // namespace

CTimeAxis::CTimeAxis(IChartHost& host, IClock& clock)
    : scale(*this),
      workingTime(scale.nonworking, clock),
      now(
          scale.calendar.weeks, [this] { NowMoved(); }, clock),
      m_host(host),
      m_clock(clock) {
    // Not among the initialisers: the scale may call back, and the callbacks use m_host and fields
    // that are set up after the scale.
    scale.SetLevelCount(1);
}

ILook& CTimeAxis::Look() { return m_host.Look(); }

// The header of the time scale has the height and the lines of the column header.
void CTimeAxis::BeforeLayout() {
    // What is done below may ask for the layout again and lead back here; the inner call then does
    // nothing. The guard clears the flag on leaving.
    if (m_isFitting) return;
    struct Fitting {
        explicit Fitting(bool& flag) : flag(flag) { flag = true; }
        ~Fitting() { flag = false; }
        bool& flag;
    } fitting(m_isFitting);

    const ChartSurroundings list = m_host.Surroundings();
    const RECT header = PlaceChart(list).header;
    scale.SetLevelCount(list.headerLevels);
    // Levels share the height in whole pixels: 50 among three gives 16 each. No levels give 0
    // instead of a division by zero.
    scale.SetSize(Width(header), list.headerLevels ? Height(header) / list.headerLevels : 0);
    // Taken out before it is applied, so that the zoom is applied once and SetFirstVisibleDate
    // finds none waiting.
    if (m_awaitedZoom && Width(header) > 0) ApplyZoom(*std::exchange(m_awaitedZoom, std::nullopt));
    // Another width lets another number of units fit, which moves the last date that may come
    // first. The exchange stands before the test of the range because Zoom needs m_width even
    // without one.
    if (std::exchange(m_width, Width(header)) != m_width && m_scrollDates.In(scale.shown).AreBoth()) {
        SetFirstVisibleDate(scale.GetFirstVisibleDate());
    }
}

void CTimeAxis::OnScaleChanged() {
    const UnitEnum unit = scale.GetBaseStep().unit;
    // Finer units have the greater values, so this drops a drag unit that is now coarser than the
    // base unit, and its count with it.
    if (m_dragUnit && *m_dragUnit < unit) {
        m_dragUnit.reset();
        m_dragCount.reset();
    }
    // Units coarser than an hour are taken as hours and the result ends at 3600: 15 minutes give
    // 900 seconds, two days give 3600. Without a count of its own it is 1, not that of the base
    // level.
    const int64_t step = SecondsOf(std::max(GetDragStep().unit, ovHour)) * m_dragCount.value_or(1);
    workingTime.SetOwnStep(static_cast<int>(std::clamp<int64_t>(step, 1, 3600)));
    m_host.RepaintChart();
}

// Most seconds leave it where it is.
void CTimeAxis::NowMoved() {
    const int x = scale.Layout().DateToX(now.GetStart()).x;
    if (std::exchange(m_nowX, x) != x) m_host.RepaintChart();
    // Keeps the control alive while the host handles the event, in which it may let go of it.
    const ComPtr<IUnknown> holder = m_host.Holder();
    m_host.Notifications().OnDateTimeChanged(now.GetStart());
}

void CTimeAxis::OnFirstDateChanged() { m_host.Notifications().OnDateChange(); }

void CTimeAxis::OnInsideZoom(DATE date) { m_host.Notifications().OnInsideZoom(date); }

void CTimeAxis::SetLevelCount(long count) {
    m_host.SetHeaderLevels(count);
    FollowHeader();
}

void CTimeAxis::FollowHeader() { scale.SetLevelCount(m_host.Surroundings().headerLevels); }

void CTimeAxis::SetFirstVisibleDate(DATE date) {
    if (date == NoDate) return;
    // A zoom that still waits keeps its range but will begin here, so the later call wins.
    if (m_awaitedZoom) m_awaitedZoom->first = date;
    const UnitStep step = scale.GetBaseStep();
    // Down to the start of the step first, then on to a unit that is shown, so the chart doesn't
    // begin in hidden time.
    date = FirstUnitFrom(FloorToStep(date, step), step, scale.calendar.weeks, scale.shown);
    scale.SetFirstVisibleDate(KeepInRange(date));
}

DATE CTimeAxis::KeepInRange(DATE date) {
    const CScrollDates::Dates range = m_scrollDates.In(scale.shown);
    if (!range.AreBoth()) return date;
    // The last unit of the range is the last one that the chart has room for.
    const UnitStep step = scale.GetBaseStep();
    // The end itself is outside the range; a second earlier lies in its last unit.
    const DATE lastUnit = FirstUnitFrom(AddUnits(range.end, ovSecond, -1), step, scale.calendar.weeks, scale.shown);
    // With ten units visible the first may be nine before the last. Without a width the count is
    // 0, taken as 1, and the last unit itself is the limit.
    const DATE last = scale.StepUnits(lastUnit, 1 - std::max(CountVisibleUnits(), 1L));
    // In a range shorter than the chart, last falls before the start; the start then wins, and
    // clamp gets its bounds in order as it must.
    return std::clamp(date, range.start, std::max(range.start, last));
}

bool CTimeAxis::IsVisible(DATE date) { return scale.GetFirstVisibleDate() <= date && date <= GetLastVisibleDate(); }

void CTimeAxis::ScrollTo(DATE date, Place place) {
    // With eleven units visible, Middle steps back five and Right ten; the scroll range may still
    // move the result.
    const long units = std::max(CountVisibleUnits() - 1, 0L);
    SetFirstVisibleDate(scale.StepUnits(date, place == Place::Left ? 0 : place == Place::Middle ? -units / 2 : -units));
}

void CTimeAxis::Zoom(DATE start, DATE end, bool changeUnitWidth) {
    const ZoomRange range = {start, end, changeUnitWidth, std::min(start, end)};
    // Brings m_width up to date before it decides whether the zoom can be applied now.
    BeforeLayout();
    if (m_width > 0) return ApplyZoom(range);
    SetFirstVisibleDate(range.first);
    m_awaitedZoom = range;
}

void CTimeAxis::ApplyZoom(const ZoomRange& range) {
    scale.Zoom(range.start, range.end, range.changesUnitWidth);
    SetFirstVisibleDate(range.first);
}

void CTimeAxis::SetScrollRange(ScrollRangeEnum limit, const VARIANT& date) {
    m_scrollDates.Set(limit, date);
    SetFirstVisibleDate(scale.GetFirstVisibleDate());
    OnScaleChanged();
}

std::optional<int> CTimeAxis::EndOfRange() {
    const CScrollDates::Dates range = m_scrollDates.In(scale.shown);
    if (!range.AreBoth()) return {};
    const DatePlace end = scale.Layout().DateToX(range.end);
    return end.side == DateSide::Inside ? std::optional(end.x) : std::nullopt;
}

long CTimeAxis::CountVisibleUnits() {
    const int width = scale.Layout().width, unit = DPIScaleX(static_cast<int>(scale.settings.unitWidth));
    // A unit wider than the chart still counts as one; 0 is left for a chart without width.
    return width && unit ? std::max(width / unit, 1) : 0;
}

long CTimeAxis::CountUnits(DATE start, DATE end) {
    if (start > end) std::swap(start, end);
    if (start == NoDate || start == end) return 0;
    const UnitStep step = scale.GetBaseStep();
    const DATE first = FirstUnitFrom(start, step, scale.calendar.weeks, scale.shown);
    // Units coarser than a week are counted by their indices, both ends included: January to May
    // in steps of two months is 4 / 2 + 1 = 3. For the others a second is added, so that an end
    // right on the start of a unit counts that unit too.
    const int64_t count = step.unit < ovWeek
                              ? (UnitIndex(end, step.unit) - UnitIndex(first, step.unit)) / step.count + 1
                              : CountShownUnits(first, AddUnits(end, ovSecond, 1), step, scale.shown);
    return static_cast<long>(std::min<int64_t>(count, LONG_MAX));
}

DATE CTimeAxis::Today() {
    constexpr DWORD Look = 2000;  // milliseconds: a machine may sleep over midnight, and its timers with it
    if (!m_nextDay.IsRunning()) m_nextDay.Start(Look);
    const DATE today = std::floor(m_clock.Now()), before = std::exchange(m_today, today);
    // The new day is stored before the repaint, so a painter that asks again finds no change. The
    // first call has no day before it and repaints nothing.
    if (before && before != today) m_host.RepaintChart();  // who asks first may paint a row alone, or paper
    return today;
}

bool CTimeAxis::IsNonworking(DATE date) const {
    // Within a magnified unit the finer step of that zoom decides, not the base unit.
    const auto zoom = scale.InsideZoomAt(date);
    const UnitStep step = zoom ? scale.zooms.FormatOf(*zoom).step : scale.GetBaseStep();
    return scale.shown.IsMarked(date, step.unit);
}

UnitStep CTimeAxis::GetDragStep() const {
    const UnitStep base = scale.GetBaseStep();
    return {m_dragUnit.value_or(base.unit), m_dragCount.value_or(base.count)};
}

void CTimeAxis::SetDragUnit(UnitEnum unit) {
    const UnitEnum base = scale.GetBaseStep().unit;
    // The base unit is stored as none, so that the drag step follows later changes of the scale; a
    // coarser unit becomes the base unit.
    m_dragUnit = unit == base ? std::nullopt : std::optional(std::max(unit, base));
    OnScaleChanged();
}

void CTimeAxis::SetDragCount(long count) {
    m_dragCount = count == scale.GetBaseStep().count ? std::nullopt : std::optional(std::max(count, 1L));
    OnScaleChanged();
}
