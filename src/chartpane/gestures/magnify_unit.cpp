/*
 * Widens one unit of the time scale by an inside zoom that is kept for it in scale.zooms. The
 * constructor adds the zoom if there is none, Step sets its width from the whole way since the
 * press, and Finish drops it if it ended at the usual width. The zoom is looked up by its date
 * again at each step, because it may go during the drag.
 */
#include "chartpane/gestures/magnify_unit.h"

#include <algorithm>

#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "platform/dpi.h"
#include "platform/drawing/shared_images.h"
#include "timescale/scale/inside_zooms.h"
#include "timescale/scale/time_scale.h"

static std::optional<long> WidthOfZoom(const CZoomUnits& zooms, DATE unit) {
    const auto zoom = zooms.Find(unit);
    return zoom ? std::optional(zoom->width) : std::nullopt;
}

CMagnifyUnit::CMagnifyUnit(CWindowPane& chart, int pressX, DATE unit)
    : m_chart(chart), m_pressX(pressX), m_unit(unit), m_before(WidthOfZoom(chart.time.scale.zooms, unit)) {
    CViewTimeScaleLevels& scale = chart.time.scale;
    if (m_before) return;
    // A new zoom starts at the usual width, so nothing jumps. If none is added, the first Step
    // ends the drag.
    if (const auto zoom = scale.AddInsideZoom(unit)) {
        zoom->width = scale.settings.unitWidth;
        scale.Changed();
    }
}

bool CMagnifyUnit::Step(POINT point) {
    CViewTimeScaleLevels& scale = m_chart.time.scale;
    const auto zoom = scale.zooms.Find(m_unit);
    if (!zoom) return false;  // the host refused it, or took it away
    const long usual = scale.settings.unitWidth;
    // Widths are kept free of the screen's scaling: at a factor of 1.5, 30 pixels count as 20.
    const long moved = static_cast<long>((point.x - m_pressX) / DPIFactorX());
    // Never narrower than usual: from 40 pulled back by 30, with 18 as usual, it stays at 18.
    const long width = std::max(m_before.value_or(usual) + moved, usual);
    if (std::exchange(zoom->width, width) != width) scale.Changed();
    return true;
}

void CMagnifyUnit::Finish() {
    const CViewTimeScaleLevels& scale = m_chart.time.scale;
    // A zoom that has gone has no width, which equals nothing, so it isn't removed twice.
    if (WidthOfZoom(scale.zooms, m_unit) == scale.settings.unitWidth) Remove();
}

void CMagnifyUnit::Cancel() {
    if (!m_before) return Remove();
    if (const auto zoom = m_chart.time.scale.zooms.Find(m_unit)) {
        zoom->width = *m_before;
        m_chart.time.scale.Changed();
    }
}

void CMagnifyUnit::Remove() {
    m_chart.time.scale.zooms.Remove(m_unit);
    m_chart.time.scale.Changed();
}

HCURSOR CMagnifyUnit::GetCursor() { return GetSharedCursor(SharedCursor::SplitColumns); }
