/*
 * Turns a double click into a change of the scale's inside zooms. The point is first mapped to the
 * start date of the base unit under it, or to nothing where the click does not count. That date
 * then either gets a new inside zoom or loses the one that InsideZoomAt finds for it.
 */
#include "chartpane/magnify.h"

#include "bars/chart_changing.h"
#include "bars/chart_model.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_hits.h"
#include "chartpane/chart_settings.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "timescale/scale/time_scale.h"

// The main button does it in the header, where the units stand; the other one everywhere.
static bool IsOnUnit(CWindowPane& chart, const MousePress& press) {
    if (press.button == MouseButton::Secondary) return true;
    // With a negative base level the main button finds no unit at all.
    const long base = chart.time.scale.Layout().base;
    return press.button == MouseButton::Primary && base >= 0 && CChartHits(chart).UnitAt(press.point).level == base;
}

std::optional<DATE> FindUnitToMagnify(CWindowPane& chart, const MousePress& press) {
    if (!IsOnUnit(chart, press)) return std::nullopt;
    const auto unit = chart.time.scale.Layout().UnitAt(press.point.x - chart.Areas().body.left);
    return unit ? std::optional(unit->start) : std::nullopt;
}

void Magnify(CWindowPane& chart, DATE unit) {
    const ChartSettings& settings = chart.settings;
    CViewTimeScaleLevels& scale = chart.time.scale;
    const bool isInView = scale.Layout().DateToX(unit).side == DateSide::Inside;
    if (!settings.insideZoomOnDblClick || !scale.zooms.allowInsideZoom || !isInView) return;
    if (!settings.MayMagnify(unit)) return;

    // It is made after all checks, so a refused click never gets this far, and it lives until
    // either change is complete.
    const CChartChanging changing(chart.Model(), ovBaseLevelDblClk);
    if (const auto zoom = scale.InsideZoomAt(unit)) {
        scale.zooms.Remove(zoom->start);
        scale.Changed();
    } else {
        scale.AddInsideZoom(unit);
    }
}
