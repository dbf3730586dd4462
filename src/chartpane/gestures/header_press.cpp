/*
 * Decides what a press on the time scale does: magnify a unit, zoom a level, scroll through time
 * or mark a date, tried in that order. AimAt looks up the unit and its edge as the button goes
 * down and hands them to an aim, which chooses between the actions when it is run. The first three
 * run a drag object through Drags().Run, and a pan that never started falls through to Mark.
 * CursorAt goes by the same edge and settings as the aim, so both have to change together.
 */
#include "chartpane/gestures/header_press.h"

#include <algorithm>
#include <cstdlib>

#include "bars/chart_changing.h"
#include "bars/chart_model.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_settings.h"
#include "chartpane/gestures/chart_drag.h"
#include "chartpane/gestures/magnify_unit.h"
#include "chartpane/gestures/zoom_time.h"
#include "chartpane/selected_dates.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "platform/drawing/shared_images.h"
#include "timescale/scale/time_scale.h"

namespace {

// By whole units: those under the mouse stay there.
class CPanTime final : public IChartDrag {
public:
    // m_first is read through m_time, so m_time has to stay declared before it.
    CPanTime(CWindowPane& chart, POINT press, int unitWidth)
        : m_time(chart.time), m_press(press), m_unitWidth(unitWidth), m_first(m_time.scale.GetFirstVisibleDate()) {}

    bool Step(POINT point) override {
        // The distance is taken from the press, not from the last step, so nothing adds up on the
        // way. The division drops the remainder: with units of 20 pixels, 39 pixels to the left
        // make one unit and 19 make none.
        m_time.SetFirstVisibleDate(m_time.scale.StepUnits(m_first, (m_press.x - point.x) / m_unitWidth));
        return true;
    }
    HCURSOR GetCursor() override { return GetSharedCursor(SharedCursor::Hand); }

private:
    CTimeAxis& m_time;
    const POINT m_press;
    const int m_unitWidth;
    const DATE m_first;
};

}  // namespace

DateClick ClickOnDate(SelectDateEnum allowed, bool isMarked, bool isCtrlHeld) {
    const long rules = allowed == ovSelectDefault ? 0 : allowed;
    // By default a click replaces the marks. The toggle rule or Ctrl makes it flip the one date
    // instead: a marked one loses its mark and the others stay, unless the single date rule clears
    // them.
    const bool replaces = !(rules & ovSelectToggle) && !isCtrlHeld;
    return {.marks = replaces || !isMarked, .clearsOthers = replaces || (rules & ovSelectSingleDate)};
}

std::optional<DATE> CHeaderPress::EdgeAt(POINT point) {
    CViewTimeScaleLevels& scale = m_chart.time.scale;
    // Units of the base level alone have an edge to pull; the other levels are sent away here.
    if (CChartHits(m_chart).UnitAt(point).level != scale.Layout().base) return {};
    const std::optional<size_t> unit = scale.UnitToResizeAt(point.x - m_chart.Areas().header.left);
    return unit ? std::optional(scale.Layout().Base()->units[*unit].start) : std::nullopt;
}

bool CHeaderPress::MayMagnify(DATE unit) const {
    // The unit itself is asked about last, once both general switches are on.
    return m_chart.settings.allowResizeInsideZoom && m_chart.time.scale.zooms.allowInsideZoom &&
           m_chart.settings.MayMagnify(unit);
}

HCURSOR CHeaderPress::CursorAt(POINT point) {
    if (!CChartHits(m_chart).UnitAt(point).place) return nullptr;
    const bool zooms = m_chart.settings.allowResizeChart & ovAllowResizeChartHeader;
    const std::optional<DATE> edge = EdgeAt(point);
    // With zooming allowed the whole header shows this cursor, otherwise just the edge of a unit
    // that may be magnified.
    return zooms || (edge && MayMagnify(*edge)) ? GetSharedCursor(SharedCursor::SplitColumns) : nullptr;
}

std::unique_ptr<IPressAim> CHeaderPress::AimAt(const ChartPress& press) {
    // The middle button goes first because it doesn't need a unit of the header under it.
    if (press.button == MouseButton::Middle) return AimToZoomFromRows(press);
    const CChartHits::Unit hit = CChartHits(m_chart).UnitAt(press.point);
    if (press.button != MouseButton::Primary || !hit.place) return nullptr;
    const std::optional<DATE> edge = EdgeAt(press.point);
    // How far into its unit the press lies: with the header at 40 and the unit at 100 within it, a
    // press at 165 gives 25.
    const int pulledPixels = press.point.x - m_chart.Areas().header.left - hit.place->left;
    // The values are copied, since the aim runs after AimAt has returned. The inner press is the
    // one that the aim is given then.
    return MakeAim([=, this](const MousePress& press) {
        if (press.isSecond) return;
        if (edge && MayMagnify(*edge)) return Magnify(press, *edge);
        if (m_chart.settings.allowResizeChart & ovAllowResizeChartHeader) return Zoom(press, hit.level, pulledPixels);
        // Ctrl goes straight to marking. Otherwise Pan has the first try, and its false means that
        // the press was a mere click.
        if (press.keys.ctrl || !m_chart.settings.scrollsByHeader || !Pan(press)) Mark(hit, press.keys.ctrl);
    });
}

std::unique_ptr<IPressAim> CHeaderPress::AimToZoomFromRows(const MousePress& press) {
    if (!CChartHits(m_chart).DateAt(press.point)) return nullptr;
    return MakeAim([this](const MousePress& press) {
        if (!(m_chart.settings.allowResizeChart & ovAllowResizeChartMiddle)) return;
        // No unit of the header was pressed here, so one usual unit of the base level stands in
        // for the pulled pixels.
        Zoom(press, m_chart.time.scale.Layout().base, PixelsOf(m_chart.time.scale.settings.unitWidth));
    });
}

void CHeaderPress::Zoom(const MousePress& press, long level, int pulledPixels) {
    const CChartChanging changing(m_chart.Model(), ovResizeLevel);
    m_chart.Drags().Run(
        press, [&](POINT) { return std::make_unique<CZoomTime>(m_chart, press.point.x, level, pulledPixels); });
}

void CHeaderPress::Magnify(const MousePress& press, DATE unit) {
    const CChartChanging changing(m_chart.Model(), ovResizeBaseLevel);
    m_chart.Drags().Run(press, [&](POINT) { return std::make_unique<CMagnifyUnit>(m_chart, press.point.x, unit); });
}

// It only is a click as long as the chart stays where it is.
bool CHeaderPress::Pan(const MousePress& press) {
    // The window may go while the drag runs. Pan then returns true, which keeps the caller from
    // marking a date on a pane that is gone.
    const CWindowWatch window(m_chart);
    // At least 1, because CPanTime divides by it.
    const int unitWidth = std::max(PixelsOf(m_chart.time.scale.settings.unitWidth), 1);
    bool hasMoved = false;
    const auto begin = [&](POINT reached) -> std::unique_ptr<IChartDrag> {
        // No drag begins before the mouse is a full unit away: with units of 20 pixels, 19 are
        // still a click.
        if (std::abs(reached.x - press.point.x) < unitWidth) return nullptr;
        hasMoved = true;
        return std::make_unique<CPanTime>(m_chart, press.point, unitWidth);
    };
    // Run has to come first, as it sets hasMoved. A pan that ends where it began is no click
    // either.
    return m_chart.Drags().Run(press, begin) == CChartDrags::End::Cancelled || hasMoved || window.IsGone();
}

void CHeaderPress::Mark(const CChartHits::Unit& hit, bool isCtrlHeld) {
    const ChartSettings& settings = m_chart.settings;
    // Marks in the colour of the background couldn't be seen, so none are made.
    if (settings.allowSelectDate == ovNoSelectDate || settings.markSelectDateColor == settings.backColor) return;
    const CChartChanging changing(m_chart.Model(), ovSelectDate);
    CSelectedDates& dates = m_chart.selectedDates;
    const DATE date = hit.place->start;
    // Asked before Clear, which would make a marked date look unmarked.
    const DateClick click = ClickOnDate(settings.allowSelectDate, dates.IsSelected(date, hit.level), isCtrlHeld);
    dates.level = hit.level;
    if (click.clearsOthers) dates.Clear();
    click.marks ? dates.Select(date, hit.level) : dates.Unselect(date, hit.level);
    m_chart.Host().RepaintChart();
}
