/*
 * Turns painting, hovering and presses in the strip into work for the painter, the tooltip and the
 * drags. Areas and the plan's scale are worked out afresh on each call from the settings, the
 * calendar and the rows, so no layout is kept that could go stale. The one state held is m_pick,
 * which PickUnit sets for the length of its drag and Paint reads. AimAt only chooses what a press
 * will do; the aim it returns later calls SetUnit, PullBand, PickUnit or PickDates, and the last
 * three wait in Run until the drag is over.
 */
#include "chartpane/overview/overview.h"

#include <algorithm>

#include "bars/chart_changing.h"
#include "bars/chart_model.h"
#include "chartpane/accessibility/chart_tree.h"
#include "chartpane/chart_host.h"
#include "chartpane/chart_settings.h"
#include "chartpane/gestures/chart_drag.h"
#include "chartpane/overview/overview_drags.h"
#include "chartpane/overview/overview_painter.h"
#include "chartpane/overview/overview_settings.h"
#include "chartpane/plan_dates.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "platform/dpi.h"
#include "platform/tooltip/content.h"
#include "timescale/labels/date_caption.h"
#include "timescale/scale/time_scale.h"

long COverview::Height() const {
    const OverviewSettings& settings = m_chart.settings.overview;
    constexpr long Highest = 1 << 16;
    // The cap comes before the scaling, so that a huge height from the settings can't overflow it.
    // The default of 24 makes 48 pixels at 192 DPI.
    return settings.IsShown() ? DPIScaleY(static_cast<int>(std::min(settings.height, Highest))) : 0;
}

OverviewAreas COverview::Areas() const {
    const RECT strip = m_chart.Host().Surroundings().overview;
    return PlaceOverview(strip, m_chart.settings.overview, m_chart.time.scale.calendar);
}

PlanScale COverview::ScaleOf(const RECT& bars) {
    CPlanDates& plan = m_chart.PlanDates();
    // With rows in view, the scale changes whenever the rows scroll. That is why the drags work on
    // the copy they get at their start.
    return {bars, m_chart.settings.overview.CoversAllRows() ? plan.OfAllRows() : plan.OfRowsInView()};
}

void COverview::Paint(HDC dc, const RECT& strip) {
    const OverviewSettings& settings = m_chart.settings.overview;
    const CCalendar& calendar = m_chart.time.scale.calendar;
    const OverviewAreas areas = PlaceOverview(strip, settings, calendar);
    COverviewPainter painter(dc, m_chart);
    painter.PaintGround(strip);
    // The level lines are left out during a pick, as the units then lie over the bars.
    painter.PaintPlan(ScaleOf(areas.bars), !m_pick);
    if (m_pick) painter.PaintUnits(PlaceUnits(*m_pick, areas.bars, settings, calendar));
    if (areas.units) painter.PaintUnits(*areas.units);
}

std::shared_ptr<CElement> COverview::MakeElement() { return MakeOverviewElement(m_chart); }

void COverview::OnHover(POINT point) {
    const RECT bars = Areas().bars;
    const PlanScale plan = ScaleOf(bars);
    // Without a plan DateAt has only NoDate to offer, so the tip is taken away, just as it is
    // beside the bars.
    if (!PtInRect(&bars, point) || plan.IsEmpty()) return OnLeave();
    const DATE date = FloorToUnit(plan.DateAt(point.x), m_chart.time.scale);
    const std::wstring text = FillDateTags(m_chart.settings.overview.toolTip, date, m_chart.time.scale.calendar);
    const RECT strip = m_chart.Host().Surroundings().overview;
    // The rectangle is a column one pixel wide under the mouse and as high as the strip, so it
    // changes with x but not with y.
    m_chart.Host().ShowToolTip({.caption = text}, {point.x, strip.top, point.x + 1, strip.bottom});
}

void COverview::OnLeave() { m_chart.Host().ShowToolTip({}, {}); }

std::unique_ptr<IPressAim> COverview::AimAt(const MousePress& press) {
    const OverviewAreas areas = Areas();
    const bool isPrimary = press.button == MouseButton::Primary;
    if (m_chart.Drags().IsRunning()) return nullptr;
    // Another button on the units falls through to the test of the bars and gets no aim, because
    // the units begin where the bars end.
    if (areas.units && isPrimary && PtInRect(&areas.units->area, press.point)) {
        return MakeAim([this, unit = areas.units->NearestTo(press.point.x)](const MousePress&) {
            SetUnit(m_chart, ScaleOf(Areas().bars), unit);
        });
    }
    if (!PtInRect(&areas.bars, press.point)) return nullptr;
    if (isPrimary) {
        // The date is read at the press. When the aim runs, PullBand works out a scale of its own,
        // which may differ if other rows are in view by then.
        const DATE date = ScaleOf(areas.bars).DateAt(press.point.x);
        return MakeAim([=, this](const MousePress& press) { PullBand(press, date); });
    }
    return MakeAim([this](const MousePress& press) {
        if (press.button != MouseButton::Secondary) return;
        // At most one of the two is set: ZoomOf allows the picking of a unit only where it allows
        // no dates.
        const OverviewZoom zoom = ZoomOf(m_chart.settings.overview, m_chart.time.scale.calendar);
        if (zoom.picksUnit) PickUnit(press);
        if (zoom.picksDates) PickDates(press);
    });
}

// What the chart shows comes to the pressed date first, when that isn't in view.
void COverview::PullBand(const MousePress& press, DATE pressed) {
    const PlanScale plan = ScaleOf(Areas().bars);
    if (plan.IsEmpty()) return;
    const CWindowWatch window(m_chart);
    CTimeAxis& time = m_chart.time;
    const DATE first = time.scale.GetFirstVisibleDate(), last = time.GetLastVisibleDate();
    const auto band = plan.layout.RangeToX(first, last);
    const long x = plan.layout.DateToX(pressed).x;
    // Both x and the band count from the left edge of the bars, and the band's right edge is no
    // longer part of it.
    if (!band || x < band->left || x >= band->right) {
        // Half of the shown span goes before the pressed date: with 28 days in view, a press on
        // day 100 asks for day 86 as the first.
        ScrollInPlan(m_chart, plan, FloorToUnit(pressed - (last - first) / 2, time.scale));
    }
    const auto begin = [&](POINT) { return std::make_unique<CPullBand>(m_chart, plan, press.point); };
    const CChartDrags::End end = m_chart.Drags().Run(press, begin);
    // This date was read before the jump above, so cancelling undoes the jump as well as the drag.
    // CPullBand::Cancel puts back only the rows.
    if (end == CChartDrags::End::Cancelled && !window.IsGone()) time.SetFirstVisibleDate(first);
}

void COverview::PickUnit(const MousePress& press) {
    const RECT bars = Areas().bars;
    const CWindowWatch window(m_chart);
    const CChartChanging changing(m_chart.Model(), ovResizeLevel);
    const CViewTimeScaleLevels& scale = m_chart.time.scale;
    // Tested only now, since announcing the change may have closed the window or altered what the
    // settings allow.
    if (window.IsGone() || !ZoomOf(m_chart.settings.overview, scale.calendar).picksUnit) return;
    // Kept from the left edge of the bars, as PlaceUnits expects. Paint and the drag below both
    // place their cells from this pick, so the unit drawn under the mouse is the one chosen.
    m_pick = {press.point.x - bars.left, scale.GetBaseStep().unit};
    m_chart.Host().RepaintStrips();
    const UnitCells units = PlaceUnits(*m_pick, bars, m_chart.settings.overview, scale.calendar);
    const auto begin = [&](POINT) { return std::make_unique<CPickUnit>(m_chart, ScaleOf(bars), units); };
    m_chart.Drags().Run(press, begin);
    // Cleared before the repaint, or the strip would be drawn with the units still over the bars.
    m_pick.reset();
    if (!window.IsGone()) m_chart.Host().RepaintStrips();
}

void COverview::PickDates(const MousePress& press) {
    const PlanScale plan = ScaleOf(Areas().bars);
    // Left before any change is announced, as a pressed date can't be told without a plan.
    if (plan.IsEmpty()) return;
    const CChartChanging changing(m_chart.Model(), ovResizeSelect);
    m_chart.Drags().Run(press, [&](POINT) { return std::make_unique<CPickDates>(m_chart, plan, press.point); });
}
