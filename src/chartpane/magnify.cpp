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
bool CMagnifyGesture::IsOnUnit(const MousePress& press) const {
    if (press.button == MouseButton::Secondary) return true;
    const long base = m_chart.time.scale.Layout().base;
    return press.button == MouseButton::Primary && base >= 0 && CChartHits(m_chart).UnitAt(press.point).level == base;
}

bool CMagnifyGesture::Begin(const MousePress& press) {
    const ChartSettings& settings = m_chart.settings;
    CViewTimeScaleLevels& scale = m_chart.time.scale;
    if (!press.isSecond || !settings.insideZoomOnDblClick || !scale.zooms.allowInsideZoom) return false;
    if (!IsOnUnit(press)) return false;
    const auto unit = scale.Layout().UnitAt(press.point.x - m_chart.Areas().body.left);
    if (!unit || !settings.MayMagnify(unit->start)) return false;

    const CChartChanging changing(m_chart.Model(), ovBaseLevelDblClk);
    if (const auto zoom = scale.InsideZoomAt(unit->start)) {
        scale.zooms.Remove(zoom->start);
        scale.Changed();
    } else {
        scale.AddInsideZoom(unit->start);
    }
    return true;
}
