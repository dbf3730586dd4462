/*
 * Applies the mouse's way through the overview to the chart's time axis. Each drag keeps a copy of
 * the plan's scale and what it needs for cancelling; Step turns x into a date or a unit and hands
 * it to the axis at once, so the chart follows during the drag. ScrollInPlan and SetUnit serve
 * simple presses too, and both centre a plan that is shorter than the dates shown.
 */
#include "chartpane/overview/overview_drags.h"

#include <algorithm>

#include "chartpane/chart_host.h"
#include "chartpane/chart_notifications.h"
#include "chartpane/chart_settings.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "model/list_model.h"
#include "platform/dpi.h"
#include "platform/drawing/shared_images.h"
#include "platform/refresh.h"
#include "timescale/scale/time_scale.h"

DATE FloorToUnit(DATE date, const CViewTimeScaleLevels& scale) {
    return FloorToUnit(date, WholeUnitOf(scale.GetBaseStep()), scale.calendar.weeks);
}

static bool CentrePlan(CTimeAxis& time, const BarDates& plan, double shownDays) {
    // False tells the caller that the plan fills the chart and that the first date is still its
    // own to set.
    if (plan.Length() >= shownDays) return false;
    time.ScrollTo(FloorToUnit(plan.start + plan.Length() / 2, time.scale), CTimeAxis::Place::Middle);
    return true;
}

// Without the last unit, which may be cut off.
static double ShownDays(CTimeAxis& time) {
    return time.scale.StepUnits(time.GetLastVisibleDate(), -1) - time.scale.GetFirstVisibleDate();
}

void ScrollInPlan(CWindowPane& chart, const PlanScale& plan, DATE firstDate) {
    const BarDates dates = {plan.layout.FirstDate(), plan.layout.LastDate()};
    const double days = ShownDays(chart.time);
    if (CentrePlan(chart.time, dates, days)) return;
    // std::clamp needs its bounds in order, which holds because CentrePlan has dealt with shorter
    // plans. In a plan of days 0 to 100 with 30 shown, the first date stops at 70.
    chart.time.SetFirstVisibleDate(std::clamp(firstDate, dates.start, dates.end - days));
}

void SetUnit(CWindowPane& chart, const PlanScale& plan, UnitEnum unit) {
    CTimeAxis& time = chart.time;
    // Moving the mouse within one cell ends here, so no notification is sent for it.
    if (time.scale.GetBaseStep().unit == unit) return;
    const CRefreshScope refresh(chart.Host().RefreshLock(), Refresh::Rows);
    const DATE first = time.scale.GetFirstVisibleDate();
    time.scale.SetUnitScale(unit);
    time.SetFirstVisibleDate(first);
    // The shown days are measured after the change, as they depend on the new unit.
    if (!plan.IsEmpty()) CentrePlan(time, {plan.layout.FirstDate(), plan.layout.LastDate()}, ShownDays(time));
    chart.Host().Notifications().OnOverviewZoom();
}

static std::optional<long> FirstRowInView(CWindowPane& chart) {
    const CRowGeometry rows = chart.Host().Rows(RowBand::Scrolled);
    if (!chart.settings.overview.ScrollsRows() || rows.Rows().empty()) return {};
    return chart.Host().Model().items.Rows().RowOf(*rows.Rows().front().item);
}

// m_daysToPress keeps the pressed date under the mouse: if the chart starts at day 10 and the
// press is on day 14, it is 4, and pulling to day 20 makes day 16 the first. It is taken after
// PullBand's jump, since the drag is made only in Run.
CPullBand::CPullBand(CWindowPane& chart, const PlanScale& plan, POINT press)
    : m_chart(chart),
      m_plan(plan),
      m_daysToPress(FloorToUnit(plan.DateAt(press.x), chart.time.scale) - chart.time.scale.GetFirstVisibleDate()),
      m_row(FirstRowInView(chart)) {}

bool CPullBand::Step(POINT point) {
    const CWindowWatch window(m_chart);
    ScrollInPlan(m_chart, m_plan, FloorToUnit(m_plan.DateAt(point.x), m_chart.time.scale) - m_daysToPress);
    if (m_row && !window.IsGone()) ScrollRows(point.y);
    return true;
}

// The further the mouse is above or below the strip.
void CPullBand::ScrollRows(long y) {
    constexpr int PixelsPerRow = 9;
    const RECT strip = m_chart.Host().Surroundings().overview;
    const long beside = y < strip.top ? y - strip.top : std::max(y - strip.bottom, 0L);
    // Counted from the row at the press, not from the last step, so a mouse back in the strip
    // brings the rows back. At 96 DPI, 27 pixels below the strip scroll three rows on, and fewer
    // than 9 scroll none.
    m_chart.Host().ScrollRows(ovScrollVTo, std::max(*m_row + beside / DPIScaleY(PixelsPerRow), 0L));
}

void CPullBand::Cancel() {
    // The dates are put back by COverview::PullBand, which knows the first date from before its
    // jump.
    if (m_row) m_chart.Host().ScrollRows(ovScrollVTo, *m_row);
}

HCURSOR CPullBand::GetCursor() { return GetSharedCursor(SharedCursor::Hand); }

CPickUnit::CPickUnit(CWindowPane& chart, const PlanScale& plan, const UnitCells& units)
    : m_chart(chart), m_plan(plan), m_units(units), m_before(chart.time.scale) {}

bool CPickUnit::Step(POINT point) {
    SetUnit(m_chart, m_plan, m_units.NearestTo(point.x));
    return true;
}

CPickDates::CPickDates(CWindowPane& chart, const PlanScale& plan, POINT press)
    : m_chart(chart), m_plan(plan), m_pressed(plan.DateAt(press.x)), m_before(chart.time.scale) {}

bool CPickDates::Step(POINT point) {
    const CRefreshScope refresh(m_chart.Host().RefreshLock());
    // Each step zooms anew from the pressed date to the mouse, so steps don't add up.
    m_chart.time.Zoom(m_pressed, m_plan.DateAt(point.x), true);
    m_chart.Host().Notifications().OnOverviewZoom();
    return true;
}
