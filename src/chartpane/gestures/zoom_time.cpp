/*
 * Changes the width of the units as the mouse moves, and their unit too where the settings allow
 * it, then scrolls so that the pressed date lies under the mouse again. That leaves the first unit
 * cut off by a shift, which Finish takes away.
 */
#include "chartpane/gestures/zoom_time.h"

#include <algorithm>
#include <cmath>

#include "chartpane/chart_areas.h"
#include "chartpane/chart_scroller.h"
#include "chartpane/chart_settings.h"
#include "chartpane/selected_dates.h"
#include "chartpane/time_axis.h"
#include "chartpane/time_painter.h"
#include "chartpane/window_pane.h"
#include "platform/dpi.h"
#include "platform/drawing/shared_images.h"
#include "timescale/scale/scale_layout.h"
#include "timescale/scale/time_scale.h"

CZoomTime::CZoomTime(CWindowPane& chart, int pressX, long level, int pulledPixels)
    : m_chart(chart),
      m_level(level),
      m_date(chart.time.scale.Layout().XToExactDate(pressX - chart.Areas().body.left)),
      m_before(chart.time.scale),
      m_pressX(pressX),
      m_pulled(std::max(pulledPixels, 1)),
      m_unitsPulled(static_cast<double>(m_pulled) / std::max(PixelsOf(chart.time.scale.settings.unitWidth), 1)) {}

bool CZoomTime::Step(POINT point) {
    const int moved = point.x - m_pressX;
    if (!moved) return true;
    CViewTimeScaleLevels& scale = m_chart.time.scale;
    const ChartSettings& settings = m_chart.settings;
    const UnitSizeLimits limits = {
        .least = scale.settings.minUnitWidth,
        .most = settings.maxUnitWidth,
        .units = settings.allowResizeChart & ovAllowChangeUnitScale ? &scale.calendar : nullptr,
    };
    const UnitStep before = scale.GetBaseStep();
    // With 140 pixels pulled and units 20 wide, 7 units are pulled; 70 pixels further make 210 / 7
    // = 30 for each, at a DPI factor of 1.
    const double wanted = std::max(m_pulled + moved, 0) / m_unitsPulled / DPIFactorX();
    const UnitSize size = FitUnitSize(before, static_cast<long>(wanted), moved > 0, limits);
    scale.settings.unitWidth = size.width;
    if (size.unit == before.unit) {
        scale.Changed();
    } else {
        scale.SetUnitScale(size.unit);
        // The old count of units means nothing in the new unit. From here one unit is pulled, so 5
        // pixels more make it 5 pixels wider.
        m_pressX = point.x;
        m_pulled = PixelsOf(size.width);
        m_unitsPulled = 1;
    }
    PutDateAt(point.x);
    return true;
}

// The first unit may be cut off for that, unless the chart has a first one.
void CZoomTime::PutDateAt(int x) {
    CTimeAxis& time = m_chart.time;
    CViewTimeScaleLevels& scale = time.scale;
    const RECT body = m_chart.Areas().body;
    x = std::clamp<int>(x - body.left, 0, Width(body));
    scale.SetShift(0);

    const UnitStep step = scale.GetBaseStep();
    const DATE unit = FirstUnitFrom(FloorToStep(m_date, step), step, scale.calendar.weeks, scale.shown);
    const double length = DaysOf(NextUnit(unit, step, scale.shown)) - DaysOf(unit);
    const double passed = length > 0 ? std::clamp((DaysOf(m_date) - DaysOf(unit)) / length, 0.0, 1.0) : 0;
    const double width = std::max(PixelsOf(scale.settings.unitWidth), 1);
    // Rounded up, so that the date comes to lie at x or to the right of it. With x 105, width 20
    // and half of the unit passed, 5.25 - 0.5 gives 5 units before, which puts the date at 110.
    long before = static_cast<long>(std::ceil(x / width - passed));
    // Some units may have another width than the others.
    constexpr int MostTries = 4;
    for (int tries = 0; tries < MostTries; tries++) {
        time.SetFirstVisibleDate(scale.StepUnits(unit, -before));
        if (time.ScrollDates().In(scale.shown).AreBoth()) return;
        const int missing = x - scale.Layout().DateToX(m_date).x;
        const long units = static_cast<long>(std::ceil(missing / width));
        // In that example 105 - 110 = -5 is less than a unit, so the shift cuts 5 pixels off the
        // first one. A gap of a unit or more changes the count and tries again.
        if (!units) return scale.SetShift(missing);
        before += units;
    }
}

// A unit that was cut off is shown whole, or goes when most of it has gone.
void CZoomTime::Finish() {
    CViewTimeScaleLevels& scale = m_chart.time.scale;
    const ScaleLayout& layout = scale.Layout();
    // Asked before the shift is reset, since that shift is what cuts the unit. At x -12 a unit 20
    // wide is mostly gone (24 > 20), at -8 it is not (16).
    const bool isMostlyGone = layout.HasUnits() && -2 * layout.Base()->units.front().x > layout.Base()->WidthOf(0);
    scale.SetShift(0);
    if (isMostlyGone) m_chart.Scroller().ScrollBy(1);
}

void CZoomTime::Paint(HDC dc, const RECT& body) {
    CSelectedDates pulled(m_chart.time.scale);
    pulled.coversUnits = true;
    pulled.Select(m_date, m_level);
    CTimeAxis& time = m_chart.time;
    CTimePainter(time, time.scale, m_chart.settings, m_chart.Host().Look().Elements())
        .PaintSelectedDates(dc, body, pulled, time.scale.Layout());
}

HCURSOR CZoomTime::GetCursor() { return GetSharedCursor(SharedCursor::SplitColumns); }
